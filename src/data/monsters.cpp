#include "data/monsters.h"

KMonsterSystem::KMonsterSystem() : Table("monster_info") {}

KMonsterInfo* KMonsterSystem::getMonsterInfoFromListByMonsterSerialNum(int serial) const {
  auto* monster = findOrNamed(serial, &KMonsterInfo::setMonsterName);
  monster->setMonsterSerialNum(serial);
  return monster;
}
