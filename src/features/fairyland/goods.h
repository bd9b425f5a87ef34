#pragma once
// What the fairyland sells, in its mystery shop and with its trader.
#include "data/table.h"
#include "player/rewards.h"

class PFairylandShpInfo : public eng::Object {
  CELL(0, int, GoodsId)
  CELL(1, int, ShopType) // 1: the mystery shop
  CELL(2, std::string, GoodsDis)
  CELL(3, int, IconId)    // serial of the thing
  CELL(6, int, PriceType) // of the trader: 1 coins, 2 diamonds
  CELL(7, int, GoodsPrice)
  CELL(8, int, ShowNum)
  CELL(9, int, GoodsType) // as rewards are numbered
  CELL(10, int, Color)
  CELL(12, int, BefPrice) // before a discount; 0: there is none

public:
  eng::Ref<YDropNode> reward() const { return eng::make<YDropNode>(GoodsType_, IconId_, Color_, ShowNum_); }
};
