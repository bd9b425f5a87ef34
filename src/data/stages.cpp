#include "data/stages.h"

KStageInfoList::KStageInfoList() : Table("stage_info") {}
LBossInfoList::LBossInfoList() : Table("boss_info") {}

// From column 2 on come pairs: what kind of thing is dropped, and its serial number.
void LBossInfoList::setData(int row, int column, std::string_view cell) {
  Table::setData(row, column, cell);
  int number = eng::toInt(cell);
  if (column < 2 || number == 0) return;
  auto& boss = *rows().back();
  if (column % 2 == 0) {
    dropType_ = number;
    boss.DropType_.push_back(number);
  } else if (dropType_ == 4) boss.HeroSerialNum_.push_back(number);
  else if (dropType_ == 5) boss.EquipSerialNum_.push_back(number);
  else if (dropType_ == 6) boss.FragmentSerialNum_.push_back(number);
}
