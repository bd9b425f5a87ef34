#pragma once
// The skills of a hero as screens show them.
#include "player/cards.h"

// What a hero has learnt in one of his four places, else what he could learn there.
struct HeroSkill {
  int serial = 0; // 0: nothing; its last digit is the level
  bool learnt = false;
  int level() const { return learnt ? serial % 10 : 0; }
  int next() const { return learnt ? serial + 1 : serial; } // what a lesson teaches
};
HeroSkill skillOf(const KCardInfoModel& card, int place);
bool isHighestSkill(int serial, int place); // the last place has fewer levels

// What a skill of this hero does to an enemy, and the mana that it takes.
int skillDamage(const KCardInfoModel& card, const KSkillInfo& skill);
int skillManaCost(const KCardInfoModel& card, const KSkillInfo& skill);
