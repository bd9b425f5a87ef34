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

// A prop that the player owns, or a pile of them made for display.
class KRewardItemInfoModel : public eng::Object {
public:
  static constexpr char pileId[] = "Reward_item_stack_id";

  PROP(std::string, RewardItemId)
  PROP(eng::Ref<KRewardItemInfo>, RewardItemInfo)
  PROP(int, RewardItemDeadLine) // by this device's clock, in seconds; -1: never. In previews minutes from now
  PROP(int, RewardItemTimeType) // 1: a preview
  PROP(std::vector<eng::Ref<KRewardItemInfoModel>>, RewardItemsArr) // members of a pile
  PROP(int, RewardItemNum, -1)

  int getStackCount() const {
    return RewardItemNum_ > 0 ? RewardItemNum_ : RewardItemId_ == pileId ? int(RewardItemsArr_.size()) : 1;
  }
};
