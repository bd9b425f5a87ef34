#pragma once
// Props: chests, keys, potions and whatever else rewards consist of.
#include "data/table.h"

class KRewardItemInfo : public eng::Object {
  CELL(0, int, RewardItemSerialNum)
  CELL(1, std::string, RewardItemName)
  CELL(2, int, RewardItemType)
  CELL(3, int, DropSerialNum)
  CELL(4, int, Quality)
  CELL(5, int, NeedLev, 1)
  CELL(6, int, Life)                 // seconds; 0: for ever
  CELL(7, std::string, IconFileName) // in icon_item/
  CELL(8, std::string, Description)
  CELL(9, float, RewardItemGrade)
  PROP(int, UseType)      // 0: cannot be used, 2: also all at once
  PROP(int, UseTypeConst) // the same, never changed after loading
  void fill(Column<10>, std::string_view cell) { UseType_ = UseTypeConst_ = eng::toInt(cell); }
  CELL(11, int, CostItemSerialNum)
  CELL(12, std::string, ViewNum, "0")
};

class KRewardItemInfoList : public Table<KRewardItemInfo> {
public:
  KRewardItemInfoList();
  KRewardItemInfo* getRewardItemInfoBySerialNum(int serial) const { return find(serial); }
};
