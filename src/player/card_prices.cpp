// What a card costs and yields, and its combat rating.
#include "data/config.h"
#include "player/cards.h"
#include "support/text.h"

#include <algorithm>

int KCardInfoModel::getCardFactorOfQuality(int quality) { return config::num("Factor_of_HeroQuality", quality); }
int KCardInfoModel::getCardModelTotalLickExpResistance() { return config::num("Factor_of_HeroUpgrade"); }
int KCardInfoModel::getCardBasePriceResistance() { return config::num("Factor_of_HeroPrice"); }

int KCardInfoModel::getCardEatCostByLevel(int level, int count) const {
  return getCardFactorOfQuality(CardInfo_->getCardQuality()) * level * count;
}

// What the card is worth when another devours it, with its equipment and skills.
int KCardInfoModel::getCardModelTotalLickExpByLevel(int level) const {
  int exp = CardInfo_->getCardLickExp();
  // A fixed amount in the hero's row replaces the reckoning by level; only 0 leads here.
  if (!exp) exp = level * CardInfo_->getCardQuality() * getCardModelTotalLickExpResistance();
  for (auto& piece : cardEquips)
    if (auto row = piece ? piece->getEquipInfo() : nullptr)
      exp += int(row->getEquipIntegratedSub()) * row->getEquipQuality() * 10;
  for (auto& skill : cardSkills)
    if (skill) exp = int(float(exp) + skill->getSkillIntegratedSub() * 10);
  return exp;
}

int KCardInfoModel::getCardModelTotalPriceByLevel(int level) const {
  int price = CardInfo_->getCardPrice();
  if (!price)
    price = int(float(level * CardInfo_->getCardQuality() * getCardBasePriceResistance()) *
                (config::real("Config_of_Card_Sale_Breakup", CardStrengthLev_) + 1));
  for (auto& piece : cardEquips)
    if (piece) price += piece->getFinalEquipPrice();
  for (auto& skill : cardSkills)
    if (skill) price += skill->getSkillPrice();
  return price;
}

// Rates the hero by level and quality, then adds breakthrough, talents, equipment and skills.
float KCardInfoModel::getCardModelTotalIntegratedSubByLevel(int level) const {
  const float rating = CardInfo_->getCardIntegratedSub();
  const int quality = CardInfo_->getCardQuality();
  float total = rating * float(level) * float(quality);
  if (auto* bonus = breakthrough()) {
    // The mean of three percentages as a fraction: 15, 25 and 35 give 75 / 300 = 0.25. It applies
    // to the rating at the level limit, not at the current level.
    const float share = (float(bonus->blood) + float(bonus->damage) + float(bonus->mana)) / 300;
    total += float(int(float(CardInfo_->getCardLevelLimit() * quality) * rating * share));
  }
  for (int serial : talentSkills())
    total += KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(serial)->getSkillIntegratedSub();
  for (auto& piece : cardEquips) {
    auto row = piece ? piece->getEquipInfo() : nullptr;
    if (!row) continue;
    const int lucky = piece->getCritCount(), perfect = piece->getPerfectCritCount();
    // Lucky and perfect steps are part of the strengthening level, so they are deducted before the
    // plain rate applies. Level 10 with 2 lucky and 1 perfect gives 0.21 + 1 + 0.12 + 0.09 = 1.42,
    // before the last term.
    const float growth = float(piece->getStrengthenLevel() - lucky - perfect) * 0.03f + 1 + float(lucky) * 0.06f +
                         float(perfect) * 0.09f + float(piece->getEquipTotalParaBase()) * 0.01f;
    total += row->getEquipIntegratedSub() * float(row->getEquipQuality()) * growth;
  }
  for (auto& skill : cardSkills)
    if (skill) total += skill->getSkillIntegratedSub();
  return total;
}

// Gives 0 for a card without a hero, unlike the methods above, which need one.
int KCardInfoModel::getCardModelImperiumNeed() const {
  return CardInfo_ ? CardInfo_->getCardImperiumNeed() + config::num("Breakup_Add_Imperium", CardStrengthLev_) : 0;
}

int KCardInfoModel::getCardCore() const {
  if (CardInfo_->getCardLevelLimit() == 1) return 1;
  // An entry for this very hero goes before the one for his quality.
  std::string souls = config::text("Hero_Soul_Output_Special", CardInfo_->getCardSerialNum());
  if (souls.empty()) souls = config::text("Hero_Soul_Output_Reg", CardInfo_->getCardQuality());
  auto parts = KCommonFunction::getArrformStringBySymbol(souls, "/"); // at once, for each level and each breakthrough
  // Guards the three reads below against a text with fewer parts. With "10/2/5", level 20 and
  // breakthrough 3 the result is 10 + 40 + 15 = 65.
  parts.resize(3);
  return eng::toInt(parts[0]) + eng::toInt(parts[1]) * CardLevel_ + eng::toInt(parts[2]) * CardStrengthLev_;
}

int KCardInfoModel::getEquipNumFromCardModel() const {
  return int(std::ranges::count_if(cardEquips, [](auto& piece) {
    return piece && piece->getEquipInfo() && piece->getEquipInfo()->getEquipSerialNum();
  }));
}

// Types other than 2 and 3 fall back to "str".
static const char* typeKey(const KCardInfo& hero) {
  return hero.getCardType() == 2 ? "agi" : hero.getCardType() == 3 ? "int" : "str";
}

// The mana that a hero of this level has without breakthroughs and equipment.
static float plainMana(const KCardInfoModel& card) {
  return card.getCardModelBaseManaWithoutStrength() + card.getCardModelBaseIntelligence() / 0.1f;
}

float KCardInfoModel::getManaCost1BySkillIndex() const {
  return plainMana(*this) * config::real("Config_of_ManaCost_CardType", typeKey(*CardInfo_));
}
float KCardInfoModel::getManaCost2BySkillIndex() const {
  static constexpr const char* colours[] = {"green", "blue", "purple", "orange"}; // from 2 on
  // Quality values 2 to 5 become indexes 0 to 3, so 4 means "purple". Outside that range there is
  // no second cost.
  const int colour = CardInfo_->getCardQualityValue() - 2;
  if (colour < 0 || colour >= int(std::size(colours))) return 0;
  return plainMana(*this) * config::real("Config_of_ManaCost_CardQuality", colours[colour]) *
         config::real("Config_of_ManaCost_CardQuality_Type", typeKey(*CardInfo_));
}
