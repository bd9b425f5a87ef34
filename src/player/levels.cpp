/*
 * Holds the player's level and experience totals and answers whether a configured feature is open
 * at that level. addExp() goes through setExp(), which stores all three totals before it tells the
 * listeners, so they read a consistent set.
 */
#include "player/levels.h"

#include "data/config.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::PlayerLevels, KExpLevelSystem::cleanKExpLevelSystem);

void KExpLevelSystem::setLevel(int level) {
  level_ = level;
  listeners_.tell(&KExpLevelSystemNotification::levelNotification);
}

void KExpLevelSystem::setExp(int total, int levelStart, int nextLevelStart) {
  CurrTotalExp_ = total;
  CurrLevelTotalExp_ = levelStart;
  NextLevelTotalExp_ = nextLevelStart;
  listeners_.tell(&KExpLevelSystemNotification::expPercentNotification);
}

void KExpLevelSystem::addExp(int amount) {
  // With a total of 950, a next level at 1000 and an amount of 80, the total stops at 1000.
  setExp(std::min(CurrTotalExp_ + amount, NextLevelTotalExp_), CurrLevelTotalExp_, NextLevelTotalExp_);
}

// Must not be negative: getCurrExp() uses it as the upper bound of a clamp from 0.
int KExpLevelSystem::getCurrExpMaxLimit() const { return std::max(0, NextLevelTotalExp_ - CurrLevelTotalExp_); }
int KExpLevelSystem::getCurrExp() const {
  return std::clamp(CurrTotalExp_ - CurrLevelTotalExp_, 0, getCurrExpMaxLimit());
}

int levelOpenClass(std::string_view key) {
  const auto value = KBaseConfigInfoList::shareKBaseConfigInfoList()->getDataByKey(key);
  return value.dict() ? value.dict()->get("limit_grade").number() : value.number();
}

bool isOpenForPlayer(std::string_view key) {
  const int opening = levelOpenClass(key);
  // A negative level means shut, and the comparison alone would let everybody in.
  return opening >= 0 && KExpLevelSystem::shareKExpLevelSystem()->getLevel() >= opening;
}
