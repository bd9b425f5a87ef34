#pragma once
// Pages that show widgets in their main states. A file of this folder adds one by a line:
//   static Page page("lists", [](eng::Scene* scene) { … });
#include "engine/draw/sprite.h"
#include "support/layout.h"
#include "ui/labels.h"

#include <string>
#include <vector>

struct Page {
  Page(std::string name, void (*build)(eng::Scene*), double seconds = .5)
      : name(std::move(name)), build(build), seconds(seconds) {
    all().push_back(this);
  }
  static std::vector<Page*>& all() {
    static std::vector<Page*> pages;
    return pages;
  }
  const std::string name;
  void (*const build)(eng::Scene*);
  const double seconds; // until its picture is taken
};

// The sheets that the game holds while the player is in it.
inline void keepSheets() {
  for (auto sheet : {"usually_1_default.plist", "usually_2_default.plist", "usually_3_default.plist",
                     "usually_4_default.plist", "words_default.plist", "words_default2.plist"})
    eng::Sheet::keep(sheet);
}
