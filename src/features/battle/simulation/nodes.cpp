// How cards and skills come from the game's tables, and the order in which a settlement tells of them.
#include "battle/simulation/set_up.h"

#include <algorithm>

using namespace eng;

// Type 0 would throw all skills without a kind together, so such a skill takes its own serial:
// skill 1203 with type 0 gets type 1203.
YSkillNode::YSkillNode(const KSkillInfo& row, int equip) : KSkillInfo(row), EquipSerialNum_(equip) {
  if (getSkillTypeId() == 0) setSkillTypeId(getSkillSerialNum());
}

// Gives the change, not the new value. With a base of 50, "*1.2" gives 60 - 50 = 10 and "*0.8"
// gives -10, while a plain "15" is 15 whatever the base.
float YSkillNode::getProcessValue(float base, std::string_view text) {
  return text.starts_with('*') ? toReal(text.substr(1)) * base - base : toReal(text);
}

// A slot without a skill is set to -1, so nothing stays from an earlier filling. The list must not
// be longer than the node's five slots, as the index is not checked.
template <class Skills> static void fillSkills(YCardNode& node, const Skills& skills) {
  for (size_t i = 0; i < skills.size(); i++)
    node.cardSkillSerialNums[i] = skills[i] ? skills[i]->getSkillSerialNum() : -1;
}

// Blood and mana start full, as limit and current value take the same number. Equipment is
// appended, so the node must be a fresh one: a second call would list each piece twice.
void YCardNode::setDataByModel(const KCardInfoModel& card) {
  const auto& hero = *card.getCardInfo();
  CardSerialNum_ = hero.getCardSerialNum();
  CardModeOfAttack_ = hero.getCardModeOfAttack();
  CardTypeOfAttack_ = hero.getCardTypeOfAttack();
  CardTypeOfArmor_ = hero.getCardTypeOfArmor();
  CardType_ = hero.getCardType();
  CurrCardBlood_ = CardBlood_ = card.getCardModelBaseBlood();
  CurrCardMana_ = CardMana_ = card.getCardModelBaseMana();
  CardImmunity_ = card.getCardModelBaseImmunity();
  CardStrength_ = card.getCardModelBaseStrength();
  CardAgility_ = card.getCardModelBaseAgility();
  CardIntelligence_ = card.getCardModelBaseIntelligence();
  CardDiploidProbability_ = card.getCardModelBaseDiploidProbability();
  CardDuckingProbability_ = card.getCardModelBaseDuckingProbability();
  CardSpeed_ = float(card.getCardModelBaseSpeed());
  CardDiabolismAntibody_ = card.getCardModelBaseDiabolismAntibody();
  CardDamage_ = card.getCardModelBaseDamage();
  CardTotalExp_ = card.getCardTotalExp();
  fillSkills(*this, card.cardSkills);
  for (auto& piece : card.cardEquips) {
    if (!piece) continue;
    auto& node = equipNodes.emplace_back();
    node.EquipSerialNum = piece->getEquipInfo()->getEquipSerialNum();
    for (size_t i = 0; i < node.equipSkillSerialNums.size(); i++)
      if (auto& skill = piece->getEquipInfo()->equipSkills[i])
        node.equipSkillSerialNums[i] = skill->getSkillSerialNum();
  }
  IsMonster_ = 0;
}

// Leaves CardType_ and equipNodes alone, so a fresh node stays at type 0, which is none of the
// heroes' three, and has no equipment.
void YCardNode::setDataByModel(const KMonsterInfo& monster) {
  MonsterSerialNum_ = monster.getMonsterSerialNum();
  CardSerialNum_ = monster.getMonsterCardPicSerialNum();
  CardModeOfAttack_ = monster.getMonsterModeOfAttack();
  CardTypeOfAttack_ = monster.getMonsterTypeOfAttack();
  CardTypeOfArmor_ = monster.getMonsterTypeOfArmor();
  CurrCardBlood_ = CardBlood_ = monster.getMonsterBlood();
  CurrCardMana_ = CardMana_ = monster.getMonsterMana();
  CardImmunity_ = monster.getMonsterImmunity();
  CardStrength_ = monster.getMonsterStrength();
  CardAgility_ = monster.getMonsterAgility();
  CardIntelligence_ = monster.getMonsterIntelligence();
  CardDiploidProbability_ = monster.getMonsterDiploidProbability();
  CardDuckingProbability_ = monster.getMonsterDuckingProbability();
  CardSpeed_ = monster.getMonsterSpeed();
  CardDiabolismAntibody_ = monster.getMonsterDiabolismAntibody();
  CardDamage_ = monster.getMonsterDamage();
  CardTotalExp_ = 99999;
  fillSkills(*this, monster.monsterSkills);
  IsMonster_ = 1;
}

// The order in which a settlement tells of a side

YArraySystemNode::Cards YArraySystemNode::getTeamArr() const {
  Cards team;
  for (int place = 0; place <= friendPlace; place++)
    if (auto* card = cardAt(place)) team.push_back(card);
  return team;
}

// The friend's place is the last one. With three cards and more, gaps move behind the others.
YArraySystemNode::Cards YArraySystemNode::getTeamArrWithSeq() const {
  Cards team;
  for (int place = 0; place < friendPlace; place++) team.push_back(cardAt(place));
  // Five less the gaps is the number of cards. A - B - C has three and becomes A B C - -, while A
  // - - B - has two and keeps its gaps. The friend is added afterwards, so that his index is 5 in
  // both cases.
  if (friendPlace - std::ranges::count(team, nullptr) > 2)
    std::ranges::stable_partition(team, [](auto* card) { return card != nullptr; });
  team.push_back(cardAt(friendPlace));
  return team;
}

YArraySystemNode::Cards YArraySystemNode::getTeamAndReliefArrWithSeq() const {
  Cards team = getTeamArr();
  for (auto& place : ArrRelief)
    if (auto* card = place.first()) team.push_back(card);
  // Fills up with null to ten entries but cuts nothing; settlementOf does the cutting.
  team.resize(std::max<size_t>(team.size(), 10));
  return team;
}

int YArraySystemNode::getPosSysCount() const {
  return int(
      std::count_if(positionNodes.begin(), positionNodes.end() - 1, [](auto& place) { return place.has_value(); }));
}

YSkillNode* YGameInitDataNode::getSkillNodeBySkillNum(int key) const {
  const auto found = skillNodeDic.find(key);
  return found == skillNodeDic.end() ? nullptr : found->second.get();
}

// Reaches the cards that wait behind the first of a place, too. A whole new record also brings
// back `none`; otherwise the old highest and lowest values would go on being compared.
void YGameInitDataNode::forgetRecords() {
  const auto forget = [](const YArrayPositionNode& place) {
    for (auto& card : place.cardNodes) card->record = {};
  };
  const auto forgetSide = [&](const YArraySystemNode& side) {
    for (auto& place : side.positionNodes)
      if (place) forget(*place);
    std::ranges::for_each(side.ArrRelief, forget);
    std::ranges::for_each(side.ArrPet, forget);
  };
  forgetSide(selfArrayNode);
  for (auto& wave : enemyArrayNodes) forgetSide(wave);
}
