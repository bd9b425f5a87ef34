/*
 * Finds heroes and their bonuses by serial, and dresses a monster as a hero. A hero's row holds
 * only the serials of his skills, so comparing skills goes through the shared skill system. Lookup
 * of a hero changes the row it returns, which is the table's own when the serial is known.
 */
#include "data/heroes.h"

#include "data/monsters.h"
#include "support/text.h"

KCardInfoList::KCardInfoList() : Table("hero_info") {}
KCardEvolutionInfoList::KCardEvolutionInfoList() : Table("hero_evolve") {}
KCardStrengthInfoList::KCardStrengthInfoList() : Table("hero_breakup", Doubles::FindFirst) {}
KCardActivityInfoList::KCardActivityInfoList() : Table("hero_pro", Doubles::FindFirst) {}
YCardValueModelList::YCardValueModelList() : Table("") {}

KCardInfo* KCardInfoList::getCardInfoByCardSerialNum(int serial) const {
  auto* hero = findOrNamed(serial, &KCardInfo::setCardName);
  // A row made for an unknown serial gets its number here, so callers can still tell which hero
  // was meant.
  hero->setCardSerialNum(serial);
  return hero;
}

int KCardInfo::getSkillIndexBySkillInfo(const KSkillInfo* skill) const {
  for (int i = 0; i < int(cardSkillSerialNums.size()); i++) {
    auto* own = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(cardSkillSerialNums[i]);
    // Serials differ between levels of one skill, so the type is compared; the first match wins.
    if (own->getSkillTypeId() == skill->getSkillTypeId()) return i;
  }
  return -1;
}

void KCardInfo::setMonsterInfo(const KMonsterInfo& monster) {
  // The monster's picture number becomes the serial, so the card is looked up and drawn as that
  // hero.
  setCardSerialNum(monster.getMonsterCardPicSerialNum());
  setCardName(monster.getMonsterName());
  setCardQuality(monster.getMonsterQuality());
  setCardStarLevel(monster.getMonsterStarLevel());
  setCardModeOfAttack(monster.getMonsterModeOfAttack());
  setCardTypeOfAttack(monster.getMonsterTypeOfAttack());
  setCardTypeOfArmor(monster.getMonsterTypeOfArmor());
  setCardBlood(monster.getMonsterBlood());
  setCardMana(monster.getMonsterMana());
  setCardDamage(monster.getMonsterDamage());
  setCardImmunity(monster.getMonsterImmunity());
  setCardStrength(monster.getMonsterStrength());
  setCardAgility(monster.getMonsterAgility());
  setCardIntelligence(monster.getMonsterIntelligence());
  setCardDiploidProbability(monster.getMonsterDiploidProbability());
  setCardDuckingProbability(monster.getMonsterDuckingProbability());
  setCardSpeed(monster.getMonsterSpeed());
  // Growth values, skills and the other fields not set above keep what the card had before.
  setCardDiabolismAntibody(monster.getMonsterDiabolismAntibody());
}

BreakupBonus Cell<BreakupBonus>::read(std::string_view cell) {
  auto parts = KCommonFunction::getArrformStringBySymbol(cell, ":");
  // Keeps the three reads below within bounds when a cell has fewer parts; surplus parts are
  // dropped.
  parts.resize(3);
  // The order is blood, damage, mana: 10:5:8 gives 10 blood, 5 damage and 8 mana.
  return {eng::toInt(parts[0]), eng::toInt(parts[1]), eng::toInt(parts[2])};
}
