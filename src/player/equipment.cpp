/*
 * Holds the state of one owned piece and derives from it the texts, prices and strengthening costs
 * that screens need. The constructors lead to a single one, which copies the six base values out
 * of the table's row; later changes to them stay with the piece. The formulas take their factors
 * from the configuration. Costs concern the level after the present one, which nextLevel() finds
 * for a track. A piece without a row is allowed, and the methods that read the row test for it.
 */
#include "player/equipment.h"

#include "data/config.h"
#include "player/equipment_system.h"
#include "player/levels.h"
#include "support/text.h"

static KEquipInfo* rowOf(int serial) {
  return KEquipSystem::shareKEquipSystem()->getEquipInfoFromListByEquipSerialNum(serial);
}

KEquipInfoModel::KEquipInfoModel() : KEquipInfoModel("0", 0) {}
KEquipInfoModel::KEquipInfoModel(std::string id, int serial, std::string cardId, int isProtect)
    : KEquipInfoModel(std::move(id), rowOf(serial), std::move(cardId), isProtect) {}
KEquipInfoModel::KEquipInfoModel(std::string id, eng::Ref<KEquipInfo> info, std::string cardId, int isProtect)
    : EquipId_(std::move(id)), EquipInfo_(std::move(info)), EquipAdscriptionCardId_(std::move(cardId)),
      EquipIsProtect_(isProtect) {
  // Without a row the six values keep their defaults.
  if (!EquipInfo_) return;
  StrVal_ = EquipInfo_->getStrVal();
  AgiVal_ = EquipInfo_->getAgiVal();
  IntVal_ = EquipInfo_->getIntVal();
  APVal_ = EquipInfo_->getAPVal();
  HPVal_ = EquipInfo_->getHPVal();
  MPVal_ = EquipInfo_->getMPVal();
}

eng::Ref<KEquipInfoModel> KEquipInfoModel::copyWithZone() const {
  auto copy = eng::make<KEquipInfoModel>(*this);
  // The copy would otherwise share the members of a pile with the original.
  copy->setMaterialArr({});
  copy->setChooseNum(0);
  return copy;
}

void KEquipInfoModel::setExtAttLevelByQuality() {
  const std::string levels = config::text("ItemQuality_add", EquipInfo_ ? EquipInfo_->getEquipQuality() : 0);
  // A text such as "5/10" becomes the levels "5" and "10". If the configuration has none, the
  // former levels stay.
  if (!levels.empty()) ExtAttLevel_ = KCommonFunction::getArrformStringBySymbol(levels, "/");
}

std::string KEquipInfoModel::getEquipDescription() const {
  if (!EquipInfo_) return {};
  eng::Dict values;
  values.set("STR", std::to_string(StrVal_ + StrCritVal_));
  values.set("AGI", std::to_string(AgiVal_ + AgiCritVal_));
  values.set("INT", std::to_string(IntVal_ + IntCritVal_));
  values.set("AP", std::to_string(APVal_ + APCritVal_));
  values.set("HP", std::to_string(HPVal_ + HPCritVal_));
  values.set("MP", std::to_string(MPVal_ + MPCritVal_));
  return KCommonFunction::replaceEx(EquipInfo_->getEquipDescription(), values);
}

int KEquipInfoModel::getFinalEquipPrice() const {
  if (!EquipInfo_) return 0;
  // A piece of price 100, quality 3 and strengthening level 5, at a rate of 20, brings 100 + 3 *
  // 20 * 5 = 400.
  return EquipInfo_->getEquipPrice() +
         EquipInfo_->getEquipQuality() * config::num("Config_of_Equipment_Sale") * StrengthenLevel_;
}

eng::Color KEquipInfoModel::getStrengthenLevelColor() const {
  // The three tracks count together: levels 10, 10 and 5 make 25, which gets the colour of 21 to
  // 30.
  const int level = getTotalStrengthenLevel();
  if (level <= 10 || level > 50) return eng::white;
  if (level <= 20) return {255, 202, 10};
  if (level <= 30) return {255, 131, 32};
  if (level <= 40) return {255, 76, 25};
  return {255, 35, 70};
}

static int rule(const char* name) { return config::num("Config_of_ItemStrength", name); }

int KEquipInfoModel::getGradeLine() const { return rule("grade_line"); }
int KEquipInfoModel::getStrengthenLimitMax() const { return rule("grade_top"); }
int KEquipInfoModel::getStrengthenLimit() const {
  return KExpLevelSystem::shareKExpLevelSystem()->getLevel() + rule("greater_grade");
}

int KEquipInfoModel::getStrengthenValueByLevel(tEquipTypeTag, int level) const {
  // Level 0 is a track not yet strengthened, so the base is not added either.
  if (level < 1) return 0;
  const bool coins = level <= getGradeLine();
  // Grows in a straight line, alike for all tracks: with 2 for each level and a base of 5, level 3
  // is worth 2 * 3 + 5 = 11.
  return config::num("Config_of_StrengthPoint", coins ? "coin_up" : "money_up") * level +
         config::num("Config_of_StrengthPoint", coins ? "coin_base" : "money_base");
}

int KEquipInfoModel::getTotalStrengthenValue(tEquipTypeTag track, int level) const {
  int total = 0;
  // Adds up what the single levels are worth. With the same numbers, level 3 totals 7 + 9 + 11 =
  // 27, and level 0 totals 0.
  for (int i = 1; i <= level; i++) total += getStrengthenValueByLevel(track, i);
  return total;
}

int KEquipInfoModel::nextLevel(tEquipTypeTag track) const {
  switch (track) {
  case StrengthTrack: return LevelOfStrength_ + 1;
  case AgilityTrack: return LevelOfAgility_ + 1;
  case IntelligenceTrack: return LevelOfIntelligence_ + 1;
  }
  return 0;
}

int KEquipInfoModel::getStrengthenCost(int kind, tEquipTypeTag track) const {
  const int level = nextLevel(track);
  // Past the top there is no next level, hence no cost. The top level itself still has one.
  if (level > getStrengthenLimitMax()) return 0;
  if (kind == 0) return rule("smelt_factor") * level;
  return rule(level < getGradeLine() ? "coin_factor" : "money_factor") * level;
}

// Draws the line where getStrengthenCost() does. With a grade line of 30, going from 28 to 29
// gives 0 and from 29 to 30 gives 1.
int KEquipInfoModel::getStrengthenCostType(tEquipTypeTag track) const { return nextLevel(track) >= getGradeLine(); }

int KEquipInfoModel::getEquipStrengthenMaxLevel() const {
  return EquipInfo_ ? config::num("ItemQuality_Max_Times", EquipInfo_->getEquipQuality(), -1) : -1;
}

bool KEquipInfoModel::getEquipCanStrengthen() const {
  // The row is tested first, since the rest reads it.
  if (!EquipInfo_ || EquipInfo_->getIsFray() || getEquipStrengthenMaxLevel() < 1) return false;
  // Asks the row, not the piece: what strengthening has added does not matter, but at least one
  // base value must differ from 0.
  return EquipInfo_->getStrVal() || EquipInfo_->getAgiVal() || EquipInfo_->getIntVal() || EquipInfo_->getAPVal() ||
         EquipInfo_->getHPVal() || EquipInfo_->getMPVal();
}

int KEquipInfoModel::getEquipTotalParaBase() const {
  const auto* table = KEquipSystem::shareKEquipSystem()->getStrengthenExtAttModel();
  int total = 0;
  // Counts attributes whether they are active or not, and passes over ids that the table does not
  // know.
  for (auto& id : ArrExtAttribute_)
    if (auto* row = table->getStrengthenExtAttInfoByID(eng::toInt(id))) total += row->getPara_base();
  return total;
}
