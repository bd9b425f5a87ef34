#pragma once
// What the event brings to who slays a boss, and to the ten best fighters.
#include "navigation/framed_screen.h"
#include "ui/held_sheet.h"

class TKillerReward : HeldSheet, public FramedScreen {
public:
  TKillerReward();
};

class TTopTenReward : HeldSheet, public FramedScreen {
public:
  TTopTenReward();
};
