#pragma once
// The level that a hero's total experience gives.
#include "data/table.h"

class KCardLevelUpInfo : public eng::Object {
  CELL(0, int, CardLevel)
  CELLS_PACKED(1, 15, 1, int, CardExp) // total experience that reaches the level, for each curve
};

class KCardLevelSystem : public Table<KCardLevelUpInfo> {
public:
  SINGLETON(KCardLevelSystem)
  KCardLevelSystem();

  // Levels and curves count from 1; beyond the table its last level or curve counts.
  int getTotalExpByLevel(int level, int curve) const;
  int getExpLimitByLevel(int level, int curve) const; // from one level to the next

  struct Reached {
    int level = 0, exp = 0; // exp within the level
  };
  Reached getCurrLevelAndCurrExpByTotalExp(int64_t total, int levelLimit, int curve) const;
};
