/*
 * Keeps the player's equipment and props next to the tables that describe them, and works out from
 * both what can be made, what expires soon and what a strengthening adds. requestList asks for the
 * two lists; their answers come back through KEquipConnectionServer, which fills this system and
 * then calls the analyze methods. The recipe lists are a snapshot: whoever changes the bag has to
 * call analyzeSynthesizeInfoFromList afterwards, as adding and removing pieces do not.
 */
#include "player/equipment_system.h"

#include "data/config.h"
#include "player/card_system.h"
#include "player/equipment_records.h"
#include "player/equipment_requests.h"
#include "player/user.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Equipment, KEquipSystem::cleanKEquipSystem);
static const systems::Hook load(systems::Load::Equipment, [] { KEquipSystem::shareKEquipSystem()->requestList(); });

bool KEquipSystem::init() {
  equipTable_ = eng::make<KEquipInfoList>();
  recipes_ = eng::make<KEquipSynthesizeInfoList>();
  propTable_ = eng::make<KRewardItemInfoList>();
  strengthenCosts_ = eng::make<TStrengthenCostLevelModel>();
  extraAttributes_ = eng::make<TStrengthenExtAttModel>();
  YGameDataManager::shareGameDataManager()->initDataByPfile("equip.plist", *this, true);
  return true;
}

// The list itself always comes from the server.
void KEquipSystem::encodeWithArray(eng::List& saved) const {
  // Three fields for each piece: its id, serial and wearer. Values and props are not saved.
  for (auto& equip : equips_.list()) {
    saved.add(equip->getEquipId());
    saved.add(std::to_string(equip->getEquipInfo()->getEquipSerialNum()));
    saved.add(equip->getEquipAdscriptionCardId());
  }
}

// The two lists come in separate answers, so neither may be taken as present because the other is.
void KEquipSystem::requestList() {
  equips_.awaitAll();
  auto* requests = KEquipConnectionServer::shareKEquipConnectionServer();
  requests->protocol_12_equipList();
  requests->protocol_227_rewardItemList();
}

void KEquipSystem::addArrayToList(const Fields& answer, int from) {
  setIsInited(true);
  auto told = records::equips(answer, from);
  // Pieces that the answer no longer names go first; then the named ones are added.
  for (auto& equip : equips_.missingIn(told)) equips_.remove(equip->getEquipId());
  for (auto& equip : told) addEquipInfoModelToList(equip);
}

void KEquipSystem::addEquipInfoModelToList(eng::Ref<KEquipInfoModel> equip) {
  // A piece without a table row is kept out, as the loops over the bag use the row without a test.
  if (!equip || !equip->getEquipInfo()) return;
  // The card system may not be there yet, hence the peek. The wearer has to take the piece before
  // the move below empties the reference.
  if (auto* cards = KCardSystem::peekKCardSystem())
    if (auto* wearer = cards->getCardInfoModelFromListByCardId(equip->getEquipAdscriptionCardId()))
      wearer->takeEquip(*equip);
  equips_.add(std::move(equip));
}

EquipList KEquipSystem::getArrOfEquipBySerialNum(int serial) const {
  EquipList result;
  for (auto& equip : equips_.list())
    if (!equip->isWorn() && equip->getEquipInfo()->getEquipSerialNum() == serial) result.push_back(equip);
  return result;
}

KRewardItemInfoModel* KEquipSystem::getRewardItemInfoModelFromListById(const std::string& id) const {
  for (auto& prop : RewardItemInfoModelList_)
    if (prop->getRewardItemId() == id) return prop.get();
  return nullptr;
}

// Counts ends from one second to exactly 12 hours ahead: 43200 seconds from now counts, 43201 does
// not. Props already expired and those with -1, which never expire, are left out. Listeners are
// told even when the count is 0.
int KEquipSystem::analyzeRewardItemInfoTimeOut() {
  static constexpr int soon = 12 * 3600;
  const int64_t now = KUserInformationModel::deviceTime();
  const int count = int(std::ranges::count_if(RewardItemInfoModelList_, [&](auto& prop) {
    const int end = prop->getRewardItemDeadLine();
    return end >= 0 && end > now && end - now <= soon;
  }));
  listeners_.tell(&KEquipSystemNotification::timeOutRewardItemInfoNotification, count);
  return count;
}

KEquipInfo* KEquipSystem::getEquipInfoFromListByEquipSerialNum(int serial) const {
  return equipTable_->getEquipInfoByEquipSerialNum(serial);
}
KEquipSynthesizeInfo* KEquipSystem::getEquipSynthesizeInfoByEquipSerialNum(int serial) const {
  return recipes_->getEquipSynthesizeInfoByEquipSerialNum(serial);
}

// Counts the unworn pieces by serial and holds each recipe against that count. Nothing is set
// aside, so two recipes that need the same 3 units are both listed when the bag holds just 3.
void KEquipSystem::analyzeSynthesizeInfoFromList() {
  static constexpr int materialTab = 4;
  std::unordered_map<int, int> bag;
  for (auto& equip : equips_.list())
    if (!equip->isWorn()) bag[equip->getEquipInfo()->getEquipSerialNum()]++;
  auto canBeMade = [&](const KEquipSynthesizeInfo& recipe) {
    // A material serial of 0 is an empty place in the recipe and asks for nothing.
    for (size_t i = 0; i < recipe.materialSerialNums.size(); i++)
      if (recipe.materialSerialNums[i] && bag[recipe.materialSerialNums[i]] < recipe.materialNums[i]) return false;
    return true;
  };
  canMakeEquips_.clear();
  canMakeMaterials_.clear();
  for (auto& recipe : recipes_->rows())
    if (recipe->getIsSynthesized() == 1 && canBeMade(*recipe))
      (recipe->getMainMenuTab() == materialTab ? canMakeMaterials_ : canMakeEquips_).push_back(recipe);
  listeners_.tell(&KEquipSystemNotification::canSynthesizedNotification);
}

// Answers from the lists of the last look through the bag; a kind other than 0 or 1 gives false.
bool KEquipSystem::analyzeCanSynthesized(int serial, int kind) const {
  if (kind != 0 && kind != 1) return false;
  return std::ranges::any_of(kind ? canMakeMaterials_ : canMakeEquips_,
                             [&](auto& recipe) { return recipe->getEquipSerialNum() == serial; });
}

// Needs the row set in the result beforehand, and without one leaves it untouched. Critical and
// perfect steps are taken out of the new level, so the normal share covers only the rest.
void KEquipSystem::calculateEquipAttribute(int levelAfter, int critSteps, int perfectSteps, TEquipStrenAttInfo& result,
                                           int levelBefore) const {
  const auto info = result.getEquipInfo();
  if (!info) return;
  const int normal = config::num("ItemQuality_Radio", 1, 1), crit = config::num("ItemQuality_Radio", 2, 1),
            perfect = config::num("ItemQuality_Radio", 3, 1);
  // Each product loses its fraction by itself, as the server reckons.
  auto grown = [](int steps, float growth, int factor) { return int(float(steps) * growth * float(factor)); };
  // The order must be that of result.gains, as both are read by the same index.
  const float growths[] = {info->getStrGrowVal(), info->getAgiGrowVal(), info->getIntGrowVal(),
                           info->getAPGrowVal(),  info->getHPGrowVal(),  info->getMPGrowVal()};
  for (size_t i = 0; i < result.gains.size(); i++) {
    const float growth = growths[i];
    // The normal gain is a difference of two cut totals, not a cut difference. With growth 1.5 and
    // factor 1, level 10 to 11 gives 16 - 15 = 1, and 11 to 12 gives 18 - 16 = 2.
    result.gains[i] = {.normal = grown(levelAfter - critSteps - perfectSteps, growth, normal) -
                                 grown(levelBefore, growth, normal),
                       .crit = grown(critSteps, growth, normal),
                       .critMore = grown(critSteps, growth, crit - normal),
                       .perfect = grown(perfectSteps, growth, normal),
                       .perfectMore = grown(perfectSteps, growth, perfect - normal)};
  }
}
