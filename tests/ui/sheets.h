#pragma once
// The sheets that the game holds while the player is in it.
#include "engine/draw/sheet.h"

inline void keepSheets() {
  for (auto sheet : {"usually_1_default.plist", "usually_2_default.plist", "usually_3_default.plist",
                     "usually_4_default.plist", "words_default.plist", "words_default2.plist"})
    eng::Sheet::keep(sheet);
}
