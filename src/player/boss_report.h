#pragma once
#include "player/rewards.h"

// What the player has done to a world boss, and what it has brought him.
class ZWorldbossResultInfo : public eng::Object {
  PROP(int, StartState)
  PROP(int, CountDown)
  PROP(bool, IsKiller)
  PROP(std::string, BossName)
  PROP(int, CurrentRank)
  PROP(int, AttackTimes)
  PROP(int, Glod)
  PROP(int, TotalDamage)
  PROP(std::vector<eng::Ref<YDropNode>>, DropArray)
};
