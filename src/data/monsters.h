/*
 * Describes one row of monster_info and the table that holds them. Loading a row also looks up its
 * skills, so it draws on KSkillSystem.
 */
#pragma once
// The enemies of stages and bosses.
#include "data/skills.h"

class KMonsterInfo : public eng::Object {
  // Column 0 is also the key of the table. Columns 9 to 12 fill monsterSkills[0] to [3]; an empty
  // cell leaves its reference null.
  CELL(0, int, MonsterSerialNum)
  CELL(1, int, MonsterCardPicSerialNum) // the hero whose pictures it uses
  CELL(2, std::string, MonsterName)
  CELL(3, int, MonsterQuality)
  CELL(4, int, MonsterStarLevel)
  CELL(5, int, MonsterModeOfAttack)
  CELL(6, int, MonsterLevel)
  CELL(7, int, MonsterTypeOfAttack)
  CELL(8, int, MonsterTypeOfArmor)
  CELLS(9, 4, 1, eng::Ref<KSkillInfo>, monsterSkills)
  CELL(13, float, MonsterBlood)
  CELL(14, float, MonsterMana)
  CELL(15, float, MonsterDamage)
  CELL(16, float, MonsterImmunity)
  CELL(17, float, MonsterStrength)
  CELL(18, float, MonsterAgility)
  CELL(19, float, MonsterIntelligence)
  CELL(20, float, MonsterDiploidProbability)
  CELL(21, float, MonsterDuckingProbability)
  CELL(22, float, MonsterSpeed)
  CELL(23, float, MonsterDiabolismAntibody)
};

class KMonsterSystem : public Table<KMonsterInfo> {
public:
  SINGLETON(KMonsterSystem)
  KMonsterSystem();
  // Each call for a missing serial makes another object.
  KMonsterInfo* getMonsterInfoFromListByMonsterSerialNum(int serial) const; // never none
};
