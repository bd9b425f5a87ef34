#pragma once
// What the shop sells: gift packs, times in which battles give more, room for heroes and others.
#include "data/table.h"

class LPeckGiftsInfo : public eng::Object {
  CELL(0, int, PeckSerialNum)
  CELL(1, std::string, PeckName)
  CELL(2, std::string, PeckIntr_1)
  CELL(3, std::string, PeckIntr_2)
  CELL(4, std::string, PeckIntr_3)
  CELL(5, int, PeckDrop_id)
  CELL(6, std::string, PeckIcon)
  CELL(7, int, PeckType)       // a PackType
  CELL(11, int, PeckPriceType) // a PackCurrency
  CELL(12, int, PeckPrice)
  CELL(23, int, LimitVIPlevel)
  CELL(24, bool, IsNew)
  CELL(25, int, OtherNumber) // the prop that it sells
};
enum PackType {
  RebateCardPack,
  ThingsPack,
  ExpPack, // this and the next run for a time
  CoinPack,
  HornPack = 6,
  BigHornPack,
  HeroRoomPack,
  BagRoomPack,
  VigourPack,
  EnergyPack,
};
enum PackCurrency { ForMoney, ForCoins, ForDiamonds, ForVigour };

class LPeckGiftsInfoList : public Table<LPeckGiftsInfo> {
public:
  LPeckGiftsInfoList() : Table("card_info") {}
};
