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
  CELL(7, int, PeckType) // a PackType, among others
  CELL(11, int, PeckPriceType)
  CELL(12, int, PeckPrice)
  CELL(23, int, LimitVIPlevel)
  CELL(24, bool, IsNew)
  CELL(25, int, OtherNumber)
};
enum PackType { ThingsPack = 1, ExpPack, CoinPack }; // the latter two run for a time

class LPeckGiftsInfoList : public Table<LPeckGiftsInfo> {
public:
  LPeckGiftsInfoList() : Table("card_info") {}
};
