#pragma once
// The list from which the player sees a guide again.
#include "navigation/framed_screen.h"

class KGuideMenu : public FramedScreen {
public:
  KGuideMenu();
};
