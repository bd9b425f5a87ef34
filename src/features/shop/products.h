#pragma once
// What the publisher sells for money, and what each VIP level brings that is reached by it.
#include "data/table.h"
#include "support/text.h"

class WRechargeInfo : public eng::Object {
  CELL(0, int, ProductId)
  CELL(1, std::string, ProductName)
  CELL(2, std::string, ProductDescrition) // "0", or "extra#15" for 15 diamonds more
  CELL(3, float, ProductPrice)
  CELL(4, std::string, PIDPayChannels)

public:
  eng::Ref<eng::Dict> settings = eng::make<eng::Dict>();
  int getProductValue() const { return settings->get("money").number(); } // diamonds
  void fill(Column<5>, std::string_view cell) { settings = KCommonFunction::getDictionaryByString(cell); }
};

class WRechargeDataModel : public Table<WRechargeInfo> {
public:
  WRechargeDataModel() : Table("recharge_ios", Doubles::FindFirst) {}
};
enum Products { FirstDiamonds = 100, LastDiamonds = 199, RebateCard = 201 };

class WRechargeAwardInfo : public eng::Object {
  CELL(0, int, RechargeLevel)
  CELL(1, int, RechargeNum) // diamonds that have to be bought for it, in all
  CELL(2, int, BattleSpeed)
  CELL(3, int, BuyVigorCount)
  CELL(4, int, VigorLimit)
  CELL(5, int, EquipPackLimit)
  CELL(6, int, CardPackLimit)
  CELL(7, int, BattleScoreAdd)
  CELL(9, std::string, EquipInfo)
};

class WRechargeAwardDataModel : public Table<WRechargeAwardInfo> {
public:
  WRechargeAwardDataModel() : Table("vip_info", Doubles::FindFirst) {}
};
