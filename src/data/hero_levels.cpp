/*
 * Turns total experience into a level and back, using rows in ascending order of level.
 */
#include "data/hero_levels.h"

#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::CardLevels, KCardLevelSystem::cleanKCardLevelSystem);

KCardLevelSystem::KCardLevelSystem() : Table("hero_upgrade") {}

int KCardLevelSystem::getTotalExpByLevel(int level, int curve) const {
  if (rows().empty()) return 0;
  auto& exp = rows()[std::clamp(level - 1, 0, int(rows().size()) - 1)]->getCardExp();
  return exp.empty() ? 0 : exp[std::clamp(curve - 1, 0, int(exp.size()) - 1)];
}

int KCardLevelSystem::getExpLimitByLevel(int level, int curve) const {
  // At the last level both totals come from the same row, so the result is 0.
  return getTotalExpByLevel(level + 1, curve) - getTotalExpByLevel(level, curve);
}

KCardLevelSystem::Reached KCardLevelSystem::getCurrLevelAndCurrExpByTotalExp(int64_t total, int levelLimit,
                                                                             int curve) const {
  int limit = int(rows().size());
  // A negative limit means that only the table's length counts.
  if (levelLimit >= 0) limit = std::min(limit, levelLimit);
  // With totals 0, 100 and 300 for levels 1 to 3, 150 gives level 2 and 50 within it.
  for (int level = 0; level < limit; level++)
    if (getTotalExpByLevel(level + 1, curve) > total)
      return {level, static_cast<int>(total - getTotalExpByLevel(level, curve))};
  // At the limit, experience beyond it is not reported.
  return {limit, 0};
}
