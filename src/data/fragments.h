#pragma once
// Fragments of heroes, and how many of which make one.
#include "data/table.h"

class KFragmentInfo : public eng::Object {
  CELL(0, int, FragmentSerialNum)
  CELL(1, int, PartId) // the place of the piece in the hero's picture
  CELL(2, std::string, FragmentName)
  CELL(3, std::string, FragmentDescription)
  CELL(4, std::string, HowToGet)
  CELL(5, int, CardSerialNum) // the hero; 0: none
  CELL(6, int, CardCore)      // hero souls for one piece
};

class KFragmentInfoList : public Table<KFragmentInfo> {
public:
  KFragmentInfoList();
  KFragmentInfo* getFragmentInfoByFragmentSerialNum(int serial) const; // never none
};

struct FragmentNeed {
  int serial = 0, count = 0;
};
template <> struct Cell<std::vector<FragmentNeed>> {
  static std::vector<FragmentNeed> read(std::string_view cell); // 7*10+8*20
};

// What it takes to make a hero.
class ZCompoundFragmentInfo : public eng::Object {
  CELL(0, int, HeroId)
  CELL(1, int, ItemId) // a piece of equipment that goes with them; 0: none
  CELL(2, std::vector<FragmentNeed>, FragmentArr)
  CELL(3, int, Cost)
};

class ZCompoundFragmentInfoList : public Table<ZCompoundFragmentInfo> {
public:
  ZCompoundFragmentInfoList();
  ZCompoundFragmentInfo* getCompoundFragmentInfoByHeroId(int hero) const { return find(hero); }
};
