#pragma once
// Heroes who are stronger together, and the pets that the shop offers.
#include "data/table.h"

#include <vector>

class MCardsCombInfo : public eng::Object {
  CELL(0, int, MCardsCombInfoID)
  CELL(1, std::string, CardCombName)

public:
  std::vector<int> heroes; // serials, ascending

  int getSkillIdByLevel(int level) const; // the last one that the table knows holds for all levels above it
  int getLevelCost(int level) const;      // of rising from there; 0 when the table knows none
  int getMaxLevel() const { return int(skills_.size()); }
  bool isContainheroID(int hero) const;
  bool isActiveComb(std::vector<int> team) const; // each of its heroes has one of his own there

  void fill(Column<3>, std::string_view cell);                            // [1002115,1028125]
  void fill(Column<5>, std::string_view cell) { skills_ = listIn(cell); } // {'1':'710101-710102'}
  void fill(Column<7>, std::string_view cell) { costs_ = listIn(cell); }

private:
  static std::vector<int> listIn(std::string_view cell);
  std::vector<int> skills_, costs_;
};

class MCardsCombInfoList : public Table<MCardsCombInfo> {
public:
  MCardsCombInfoList() : Table("combine", Doubles::FindFirst) {}
};

class YPetInfo : public eng::Object {
  CELL(0, int, PetSerialNum, -1)
  CELL(1, int, PetPriceType, -1) // 1 coins, 2 diamonds
  CELL(2, int, PetPrice, -1)
};

class YPetInfoList : public Table<YPetInfo> {
public:
  YPetInfoList() : Table("pet_info") {}
};
