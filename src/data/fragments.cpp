/*
 * Finds fragments by serial and reads the cells that tell how many of which make a hero.
 */
#include "data/fragments.h"

#include "support/text.h"

KFragmentInfoList::KFragmentInfoList() : Table("chip_info", Doubles::FindFirst) {}
ZCompoundFragmentInfoList::ZCompoundFragmentInfoList() : Table("hero_chip", Doubles::FindFirst) {}

KFragmentInfo* KFragmentInfoList::getFragmentInfoByFragmentSerialNum(int serial) const {
  auto* fragment = findOrNamed(serial, &KFragmentInfo::setFragmentName, "Z-731");
  // Gives the number to a row that was made for an unknown serial.
  fragment->setFragmentSerialNum(serial);
  return fragment;
}

std::vector<FragmentNeed> Cell<std::vector<FragmentNeed>>::read(std::string_view cell) {
  std::vector<FragmentNeed> needs;
  for (auto& piece : KCommonFunction::getArrformStringBySymbol(cell, "+")) {
    auto parts = KCommonFunction::getArrformStringBySymbol(piece, "*");
    // 7*10+8*20 gives {7, 10} and {8, 20}; a piece without "*" is skipped.
    if (parts.size() > 1) needs.push_back({eng::toInt(parts[0]), eng::toInt(parts[1])});
  }
  return needs;
}
