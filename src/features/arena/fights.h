#pragma once
// What lasts from one screen of the arena to the next.
#include "support/property.h"
#include "support/single.h"

class RCCPvpBattleManager : public eng::Object {
public:
  SINGLETON(RCCPvpBattleManager)
  PROP(int, BuffSkill) // of the bonus for the next fight; 0 without one
  PROP(int, BuffType)  // the wheel that it comes from
  PROP(int, KillCount) // victories in a row
};
