/*
 * Finds rows about equipment and adds up what strengthening costs. The cost methods clear both
 * sums first, so callers get zeros, not old values, when nothing is added.
 */
#include "data/equipment.h"

KEquipInfoList::KEquipInfoList() : Table("item_info") {}
KEquipSynthesizeInfoList::KEquipSynthesizeInfoList() : Table("item_combine") {}
KStrengthenInfoList::KStrengthenInfoList() : Table("item_strengthen") {}
TStrengthenCostLevelModel::TStrengthenCostLevelModel() : Table("strengthen_cost", Doubles::FindFirst) {}
TStrengthenExtAttModel::TStrengthenExtAttModel() : Table("strengthen_adds", Doubles::FindFirst) {}

KEquipInfo* KEquipInfoList::getEquipInfoByEquipSerialNum(int serial) const {
  return findOrNamed(serial, &KEquipInfo::setEquipName);
}

KStrengthenInfo* KStrengthenInfoList::getStrengthenInfoByLevel(int level) const {
  if (auto* row = find(level)) return row;
  auto zeros = eng::make<KStrengthenInfo>();
  // The local reference ends on return, so the parked one has to keep the object alive for the
  // caller.
  eng::park(zeros);
  return zeros.get();
}

static bool add(const TStrengthenCostLevelInfo& row, int costLevel, int& coin, int& smelt) {
  // Cost levels count from 1; one outside the row leaves both sums as they were.
  if (costLevel < 1 || costLevel > int(row.coins.size())) return false;
  coin += row.coins[costLevel - 1];
  smelt += row.smelts[costLevel - 1];
  return true;
}

bool TStrengthenCostLevelModel::getStrengthenCostByLevel(int level, int costLevel, int& coin, int& smelt) const {
  coin = smelt = 0;
  auto* row = find(level);
  // Level 0 costs nothing and succeeds without a row.
  return level == 0 || (row && add(*row, costLevel, coin, smelt));
}

bool TStrengthenCostLevelModel::getStrengthenTotalCostByLevel(int level, int costLevel, int& coin, int& smelt) const {
  coin = smelt = 0;
  if (level == 0) return true;
  // Level 3 sums the rows up to and including 3, in whatever order they stand.
  for (auto& row : rows())
    if (row->getStrengthenLevel() <= level) add(*row, costLevel, coin, smelt);
  return find(level) != nullptr;
}
