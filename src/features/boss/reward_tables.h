#pragma once
// What the event brings to who slays a boss, and to the ten best fighters.
#include "boss/held_sheet.h"
#include "navigation/framed_screen.h"

class TKillerReward : HeldSheet, public FramedScreen {
public:
  TKillerReward();
};

class TTopTenReward : HeldSheet, public FramedScreen {
public:
  TTopTenReward();
};
