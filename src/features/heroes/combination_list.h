#pragma once
// All combinations of heroes, those that the main team makes up first. Their heroes can be looked at, and each
// combination can be raised.
#include "navigation/framed_screen.h"

class MCardCombView : public FramedScreen {
public:
  MCardCombView();
};
