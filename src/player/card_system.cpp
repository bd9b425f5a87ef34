/*
 * Keeps the player's cards, the cards of battle records, and the tables in which heroes,
 * evolutions, activities and breakthroughs are looked up. requestList asks the server, and the
 * flat fields of the answers are cut into records of fixed width, from which addArrayToList and
 * addBattleArray build card models. The player's cards and those of battles lie in separate
 * stores, so a battle card does not displace an owned one with the same id. Cards that a complete
 * answer no longer names leave through removeCardInfoModelFromListByCardId, which ends their skill
 * links as well.
 */
#include "player/card_system.h"

#include "data/hero_book.h"
#include "player/card_requests.h"
#include "player/equipment_system.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Cards, KCardSystem::cleanKCardSystem);
static const systems::Hook load(systems::Load::Cards, [] { KCardSystem::shareKCardSystem()->requestList(); });

static KSkillInfo* skillOf(int serial) {
  return KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(serial);
}

bool KCardSystem::init() {
  heroes_ = eng::make<KCardInfoList>();
  evolutions_ = eng::make<KCardEvolutionInfoList>();
  activities_ = eng::make<KCardActivityInfoList>();
  breakthroughs_ = eng::make<KCardStrengthInfoList>();
  YGameDataManager::shareGameDataManager()->initDataByPfile("card.plist", *this, true);
  return true;
}

// The list itself always comes from the server.
void KCardSystem::encodeWithArray(eng::List& saved) const {
  // Each card gives 15 entries in a row: its id, 4 numbers, 4 skills and 6 pieces of equipment.
  // Empty places are written as -1 instead of being left out, so the entries of the next card keep
  // their positions.
  for (auto& card : cards_.list()) {
    saved.add(card->getCardId());
    for (int number : {card->getCardInfo() ? card->getCardInfo()->getCardSerialNum() : 0, card->getCardTotalExp(),
                       card->getCardIsProtect(), card->getCardSkillPoint()})
      saved.add(std::to_string(number));
    for (auto& skill : card->cardSkills) saved.add(std::to_string(skill ? skill->getSkillSerialNum() : -1));
    for (auto& equip : card->cardEquips) saved.add(equip ? equip->getEquipId() : "-1");
  }
}

void KCardSystem::requestList() {
  // The store is told to await its cards before the list is asked for; addArrayToList then learns
  // from missingIn which of them the answer has not named.
  cards_.awaitAll();
  auto* requests = KCardConnectionServer::shareKCardConnectionServer();
  // Running activities are asked for only until an answer has come; later calls renew just cards
  // and pets.
  if (!getIsCardActivityInited()) requests->protocol_122_cardActivityList();
  requests->protocol_14_cardList();
  requests->protocol_196_petList();
}

// Fields 7 to 10 are the skills and 11 to 16 the equipment, which makes up the 17 of recordWidth.
// A record needs at least 11 fields, or the ranges below would reach past its end.
eng::Ref<KCardInfoModel> KCardSystem::readRecord(const Fields& record) {
  auto& texts = record.texts();
  auto card = eng::make<KCardInfoModel>(record.text(0), record.num(1), record.num(4), record.num(5), record.num(6),
                                        KCardInfoModel::Texts(texts.begin() + 7, texts.begin() + 11),
                                        KCardInfoModel::Texts(texts.begin() + 11, texts.end()));
  card->setAdscriptionCardId(record.text(2));
  card->setCardStrengthLev(record.num(3));
  return card;
}

void KCardSystem::addArrayToList(const Fields& answer, int from) {
  setIsInited(true);
  CardList told;
  for (auto& record : answer.groups(from, recordWidth)) told.push_back(readRecord(record));
  // Cards are dropped only if the answer divides evenly into records. With from = 1, a count of 35
  // leaves 34 fields, two whole records; a count of 30 leaves 29, so the last record is cut short
  // and a card absent from the answer proves nothing.
  const bool whole = (answer.count() - from) % recordWidth == 0;
  for (auto& card : whole ? cards_.missingIn(told) : CardList()) removeCardInfoModelFromListByCardId(card->getCardId());
  for (auto& card : told) {
    addCardInfoModelToList(card);
    YHeroillustrationSystem::shareYHeroillustrationSystem()->getHeroCard(card->getCardInfo()->getCardSerialNum());
  }
}

void KCardSystem::addCardInfoModelToList(eng::Ref<KCardInfoModel> card) {
  if (card) cards_.add(std::move(card));
}

eng::Ref<KCardInfoModel> KCardSystem::removeCardInfoModelFromListByCardId(const std::string& id) {
  auto card = cards_.remove(id);
  if (!card) return nullptr;
  // A card in another card's link and a card that heads its own need different calls. The state is
  // read from the removed card, which the local reference keeps alive.
  if (card->getLinkedState() == KCardInfoModel::LinkedToOther)
    KSkillSystem::shareKSkillSystem()->delLinkedByCardId(card->getCardId());
  judgeDelLinkInfoByCardInfoModel(*card);
  return card;
}

void KCardSystem::judgeDelLinkInfoByCardInfoModel(const KCardInfoModel& card) {
  if (card.getLinkedState() == KCardInfoModel::OwnLink)
    KSkillSystem::shareKSkillSystem()->delLinkByCardId(card.getCardId());
}

// Empty places are skipped, so what follows them moves up and the copy may hold skills and pieces
// in other places than the card. Worn pieces come first, then those of more until 6 are reached: 4
// worn and 3 more leave out the last one. The skill link is not copied.
eng::Ref<KCardInfoModel> KCardSystem::copyCardInfoModel(const KCardInfoModel& card, const EquipList& more) {
  KCardInfoModel::Texts skills, equips;
  for (auto& skill : card.cardSkills)
    if (skill && skill->getSkillSerialNum()) skills.push_back(std::to_string(skill->getSkillSerialNum()));
  auto wear = [&](auto& pieces) {
    for (auto& piece : pieces)
      if (piece && piece->getEquipId() != "0" && equips.size() < card.cardEquips.size())
        equips.push_back(piece->getEquipId());
  };
  wear(card.cardEquips);
  wear(more);
  auto copy = eng::make<KCardInfoModel>(card.getCardId(), card.getCardInfo(), card.getCardTotalExp(),
                                        card.getCardIsProtect(), card.getCardSkillPoint(), skills, equips);
  copy->setCardStrengthLev(card.getCardStrengthLev());
  return copy;
}

// The serial serves both as the pet's id and as the number of its hero. The skills come from the
// hero's table entry, since the constructor is given none.
eng::Ref<KCardInfoModel> KCardSystem::createPetInfoModel(const std::string& serial) const {
  auto pet = eng::make<KCardInfoModel>(serial, eng::toInt(serial));
  for (size_t i = 0; i < pet->cardSkills.size(); i++)
    pet->cardSkills[i] = skillOf(pet->getCardInfo()->cardSkillSerialNums[i]);
  return pet;
}

KCardInfoModel* KCardSystem::getPetInfoModelFromListByPetId(const std::string& id) const {
  for (auto& pet : PetInfoModelList_)
    if (pet->getCardId() == id) return pet.get();
  return nullptr;
}

// A record has 8 fields for the card and 6 blocks of 22 for its equipment, 140 in all. The block
// of place 2, counted from 0, starts at 8 + 2 * 22 = 52. Only the first 7 fields of a block are
// read, and each of the 6 places gets a piece, whatever its serial.
std::vector<std::string> KCardSystem::addBattleArray(const Fields& fields) {
  static constexpr int equipAt = 8, equipWidth = 22, width = equipAt + 6 * equipWidth;
  std::vector<std::string> ids;
  for (auto& record : fields.groups(0, width)) {
    auto& texts = record.texts();
    auto card = eng::make<KCardInfoModel>(record.text(0), record.num(1), record.num(3), 0, 0,
                                          KCardInfoModel::Texts(texts.begin() + 4, texts.begin() + equipAt));
    card->setCardStrengthLev(record.num(2));
    for (int place = 0; place < int(card->cardEquips.size()); place++) {
      auto num = [&](int field) { return record.num(equipAt + place * equipWidth + field); };
      auto equip = eng::make<KEquipInfoModel>(KEquipInfoModel::foreignId, num(0), card->getCardId());
      equip->setLevelOfStrength(num(1));
      equip->setValueOfStrength(num(2));
      equip->setLevelOfAgility(num(3));
      equip->setValueOfAgility(num(4));
      equip->setLevelOfIntelligence(num(5));
      equip->setValueOfIntelligence(num(6));
      card->cardEquips[place] = std::move(equip);
    }
    ids.push_back(card->getCardId());
    // A card already stored under this id is replaced. The others stay until removeBattleArray, so
    // the returned ids tell which cards belong to this call.
    battleCards_[ids.back()] = std::move(card);
  }
  return ids;
}

// The pointer does not own the card: removeBattleArray, or a later record with the same id, makes
// the map let go of it.
KCardInfoModel* KCardSystem::getCardInfoModelFromBattleDicByCardId(const std::string& id) const {
  auto found = battleCards_.find(id);
  return found == battleCards_.end() ? nullptr : found->second.get();
}

KCardInfo* KCardSystem::getCardInfoFromListByCardSerialNum(int serial) const {
  return heroes_->getCardInfoByCardSerialNum(serial);
}
KCardEvolutionInfo* KCardSystem::getEvolutionInfoByCardSerialNum(int serial) const {
  return evolutions_->getCardEvolutionInfoByCardSerialNum(serial);
}
KCardStrengthInfo* KCardSystem::getCardStrengthInfoByCardSerialNum(int serial) const {
  return breakthroughs_->getCardStrengthInfoByCardSerialNum(serial);
}

void KCardSystem::initCurrCardActivityInfoArray(const Fields& answer, int from) {
  // Set even if no activity is running, as an empty list is an answer, too; otherwise
  // getCardActivityInfoFromArr would go on asking.
  setIsCardActivityInited(true);
  running_.clear();
  // Serials without a row in the table are passed over, so running_ holds no null pointers and the
  // search by hero can read every entry. The rows belong to activities_.
  for (int i = from; i < answer.count(); i++)
    if (auto* row = activities_->getCardActivityInfoByActivitySerialNum(answer.num(i))) running_.push_back(row);
}

KCardActivityInfo* KCardSystem::getCardActivityInfoFromArr(int hero) {
  auto* requests = KCardConnectionServer::shareKCardConnectionServer();
  // Without the check for a request under way, each lookup made before the answer arrives would
  // send another one. Until then the result is null, just as for a hero without an activity.
  if (!getIsCardActivityInited() && !requests->getIsRequsting()) requests->protocol_122_cardActivityList();
  auto found = std::ranges::find(running_, hero, &KCardActivityInfo::getCardSerialNum);
  return found == running_.end() ? nullptr : *found;
}
