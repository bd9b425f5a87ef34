/*
 * Reads a hero's skills and works out their cost and damage. skillDamage() builds on
 * skillManaCost(), so a change to the cost also changes the damage shown.
 */
#include "heroes/hero_skills.h"

#include "data/config.h"

using namespace eng;

HeroSkill skillOf(const KCardInfoModel& card, int place) {
  const auto& skill = card.cardSkills[place];
  if (skill && skill->getSkillSerialNum() != 0) return {skill->getSkillSerialNum(), true};
  return {card.getCardInfo()->cardSkillSerialNums[place], false};
}

bool isHighestSkill(int serial, int place) {
  const auto* next = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(serial + 1);
  // Level 4 is the highest, or 3 in the last place; a skill also ends where the table does not
  // give back the very serial asked for.
  return serial % 10 >= (place == 3 ? 3 : 4) || next->getSkillSerialNum() != serial + 1;
}

int skillManaCost(const KCardInfoModel& card, const KSkillInfo& skill) {
  const int own = int(card.getManaCost1BySkillIndex()), grown = int(card.getManaCost2BySkillIndex());
  return int(float(own) + float(grown) * skill.getSkillManaCostRatio());
}

int skillDamage(const KCardInfoModel& card, const KSkillInfo& skill) {
  const std::string& text = skill.getSkillDamage();
  const bool factor = text.starts_with('*');
  // With an attack of 200, "*1.5" gives 300 and "50" gives 250. Mana adds its cost divided by
  // perPoint: 40 / 20 adds 2. A value of 0 gives 0, whatever the mana.
  const float value = toReal(std::string_view(text).substr(factor)),
              perPoint = config::real("Factor_of_Coefficient_Mp");
  if (value == 0) return 0;
  const float attack = card.getCardModelBaseDamage() + card.getCardModelAddDamage();
  const float fromMana = perPoint > 0 ? float(skillManaCost(card, skill)) / perPoint : 0;
  return int(fromMana + (factor ? value * attack : value + attack));
}
