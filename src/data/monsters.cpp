/*
 * Finds monsters by serial number, with a named substitute for missing ones.
 */
#include "data/monsters.h"

#include "support/systems.h"

static const systems::Hook clean(systems::Clean::Monsters, KMonsterSystem::cleanKMonsterSystem);

KMonsterSystem::KMonsterSystem() : Table("monster_info") {}

KMonsterInfo* KMonsterSystem::getMonsterInfoFromListByMonsterSerialNum(int serial) const {
  auto* monster = findOrNamed(serial, &KMonsterInfo::setMonsterName);
  // Needed for the substitute, which findOrNamed() gives only a name.
  monster->setMonsterSerialNum(serial);
  return monster;
}
