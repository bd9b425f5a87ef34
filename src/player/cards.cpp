/*
 * Builds hero cards from their several sources and keeps their skills, equipment and level in
 * step. The constructors end in one common constructor, which derives the level from the
 * experience and looks equipment up among the player's pieces. Cards of others get pieces made for
 * them instead. A piece that the player's equipment does not hold yet is remembered by its id, and
 * takeEquip puts it in its place later. Installing and uninstalling also record on the piece which
 * card wears it.
 */
#include "player/cards.h"

#include "data/hero_levels.h"
#include "data/monsters.h"
#include "player/card_system.h"
#include "player/equipment_system.h"

#include <algorithm>

static KCardInfo* heroOf(int serial) {
  return KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(serial);
}
static KEquipInfoModel* owned(const std::string& id) {
  return KEquipSystem::shareKEquipSystem()->getEquipInfoModelFromListByEquipId(id);
}

KCardInfoModel::KCardInfoModel(std::string id, eng::Ref<KCardInfo> hero, int totalExp, int isProtect, int skillPoint,
                               const Texts& skillSerials, const Texts& equipIds)
    : CardId_(std::move(id)), CardInfo_(std::move(hero)), CardIsProtect_(isProtect), CardSkillPoint_(skillPoint) {
  // Filled with notTold because 0 could be a real value from the server.
  serverValues.fill(notTold);
  setCardTotalExp(totalExp);
  fillSkills(skillSerials);
  // A piece that is not found leaves its place empty and its id in awaitedEquips at the same
  // index, where takeEquip looks for it. Ids beyond the sixth are ignored.
  for (size_t i = 0; i < std::min(equipIds.size(), cardEquips.size()); i++)
    if (!(cardEquips[i] = owned(equipIds[i]))) awaitedEquips[i] = equipIds[i];
}

KCardInfoModel::KCardInfoModel(std::string id, int hero, int totalExp, int isProtect, int skillPoint,
                               const Texts& skillSerials, const Texts& equipIds)
    : KCardInfoModel(std::move(id), heroOf(hero), totalExp, isProtect, skillPoint, skillSerials, equipIds) {}

static constexpr char foreignCard[] = "employee_card_id";

KCardInfoModel::KCardInfoModel(int hero, int totalExp, const Texts& skillSerials, const Texts& equipSerials)
    : KCardInfoModel(foreignCard, heroOf(hero), totalExp, 0, 0, skillSerials) {
  // These pieces are made on the spot, not looked up, because they are not the player's. A serial
  // of 0 leaves its place empty without moving the others: "0", "15" fills only the second place.
  for (size_t i = 0; i < std::min(equipSerials.size(), cardEquips.size()); i++)
    if (const int serial = eng::toInt(equipSerials[i]))
      cardEquips[i] = eng::make<KEquipInfoModel>(KEquipInfoModel::foreignId, serial, CardId_);
}

KCardInfoModel::KCardInfoModel(const KMonsterInfo& monster) : KCardInfoModel(foreignCard, eng::make<KCardInfo>()) {
  CardInfo_->setMonsterInfo(monster);
  Texts skills;
  for (auto& skill : monster.monsterSkills)
    if (skill) skills.push_back(std::to_string(skill->getSkillSerialNum()));
  fillSkills(skills);
  // Set last, because the common constructor has already worked out a level from an experience of
  // 0, and a monster brings its own.
  CardLevel_ = monster.getMonsterLevel();
}

eng::Ref<KCardInfoModel> KCardInfoModel::createStrengthen(int hero, int totalExp, const Texts& skillSerials,
                                                          const Texts& equips) {
  Texts serials;
  // Splits the pairs: "15", "3", "0", "0", "27", "5" gives the serials 15, 0 and 27. The third
  // piece, i = 2, then finds its level 5 at index 2 * 2 + 1 = 5. A last serial without a level is
  // dropped.
  for (size_t i = 0; i + 1 < equips.size(); i += 2) serials.push_back(equips[i]);
  auto card = eng::make<KCardInfoModel>(hero, totalExp, skillSerials, serials);
  for (size_t i = 0; i < std::min(serials.size(), card->cardEquips.size()); i++)
    if (auto& piece = card->cardEquips[i]) piece->setStrengthenLevel(eng::toInt(equips[2 * i + 1]));
  return card;
}

eng::Ref<KCardInfoModel> KCardInfoModel::createEvole(std::string id, eng::Ref<KCardInfo> hero, int totalExp,
                                                     int isProtect, int skillPoint, const Texts& skillSerials,
                                                     const Texts& equipIds) {
  auto card = eng::make<KCardInfoModel>(std::move(id), std::move(hero), totalExp, isProtect, skillPoint, skillSerials,
                                        equipIds);
  // Each piece is replaced by a new model with the same id and the serial it changes into, so the
  // player's own piece stays as it is. Places whose piece was not found remain empty.
  for (auto& equip : card->cardEquips)
    if (equip)
      equip = eng::make<KEquipInfoModel>(equip->getEquipId(), equip->getEquipInfo()->getChangeSerialNum(),
                                         card->getCardId());
  return card;
}

void KCardInfoModel::fillSkills(const Texts& serials) {
  for (size_t i = 0; i < std::min(serials.size(), cardSkills.size()); i++)
    cardSkills[i] = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(eng::toInt(serials[i]));
}

KCardInfoModel::Texts KCardInfoModel::skillSerials() const {
  Texts serials;
  // Empty places become "0" so that the skills after them keep their index when fillSkills reads
  // the list.
  for (auto& skill : cardSkills) serials.push_back(skill ? std::to_string(skill->getSkillSerialNum()) : "0");
  return serials;
}

eng::Ref<KCardInfoModel> KCardInfoModel::copyWithZone() const {
  Texts equipIds;
  for (auto& equip : cardEquips) equipIds.push_back(equip ? equip->getEquipId() : "0");
  auto copy = eng::make<KCardInfoModel>(CardId_, CardInfo_, totalExp_, CardIsProtect_, CardSkillPoint_, skillSerials(),
                                        equipIds);
  copy->setCardStrengthLev(CardStrengthLev_);
  // The constructor derives the level from the experience; setting it again keeps a level that was
  // given directly, as for a monster.
  copy->setCardLevel(CardLevel_);
  return copy;
}

eng::Ref<KCardInfoModel> KCardInfoModel::copyCardInfoModelWithoutEquip() const {
  auto copy = getCardInfoModelWithoutEquip();
  copy->serverValues.fill(notTold);
  return copy;
}
eng::Ref<KCardInfoModel> KCardInfoModel::getCardInfoModelWithoutEquip() const {
  // Copies all members, so the link, the switches and the server's values go along. Only the
  // copy's places are emptied; the pieces themselves still name the card that wears them.
  auto copy = eng::make<KCardInfoModel>(*this);
  copy->cardEquips = {};
  return copy;
}

void KCardInfoModel::setCardTotalExp(int total) {
  totalExp_ = total;
  // The level limit and the experience table belong to the hero, so without one the level stays as
  // it was.
  if (CardInfo_)
    CardLevel_ =
        KCardLevelSystem::shareKCardLevelSystem()
            ->getCurrLevelAndCurrExpByTotalExp(total, CardInfo_->getCardLevelLimit(), CardInfo_->getCardExpSerialNum())
            .level;
}

KCardInfoModel::Linked KCardInfoModel::getLinkedState() const {
  // Has to come before the comparison: a card made by default has the id "0" and would otherwise
  // count as the head of its own link.
  if (AdscriptionCardId_ == "0") return NotLinked;
  return AdscriptionCardId_ == CardId_ ? OwnLink : LinkedToOther;
}

// Gives the first matching index, counted from 0, and skips empty places so that matches never
// gets a null entry.
template <class Places, class F> static int indexOf(const Places& places, F matches) {
  auto found = std::ranges::find_if(places, [&](auto& entry) { return entry && matches(*entry); });
  return found == places.end() ? -1 : int(found - places.begin());
}
int KCardInfoModel::getIndexBySkillInfo(const KSkillInfo* skill) const {
  return indexOf(cardSkills, [&](auto& own) { return skill && own.getSkillSerialNum() == skill->getSkillSerialNum(); });
}
int KCardInfoModel::getIndexByEquipInfoModel(const KEquipInfoModel* equip) const {
  return indexOf(cardEquips, [&](auto& own) { return equip && own.getEquipId() == equip->getEquipId(); });
}

// An occupied place is compared by the id of its piece, an empty one by the id it waits for. If
// place 3 is empty and awaits "812", piece 812 goes there; if it already wears 812, the new object
// replaces the old one.
void KCardInfoModel::takeEquip(KEquipInfoModel& equip) {
  for (size_t i = 0; i < cardEquips.size(); i++)
    if (equip.getEquipId() == (cardEquips[i] ? cardEquips[i]->getEquipId() : awaitedEquips[i])) cardEquips[i] = &equip;
}

bool KCardInfoModel::uninstallEquip(const KEquipInfoModel* equip) {
  const int index = getIndexByEquipInfoModel(equip);
  if (index < 0) return false;
  // The worn piece is changed, not the one passed in, which may be another object with the same
  // id. This comes before the place is emptied, while the piece can still be reached.
  cardEquips[index]->setEquipAdscriptionCardId("0");
  cardEquips[index] = nullptr;
  return true;
}

// Places count from 1 here but from 0 in getIndexByEquipInfoModel, so place 1 is index 0.
bool KCardInfoModel::installEquipByIndex(eng::Ref<KEquipInfoModel> equip, int place) {
  if (!equip || place < 1 || place > int(cardEquips.size())) return false;
  auto& worn = cardEquips[place - 1];
  // The old piece is released before the new one is assigned. If both are the same object, it thus
  // ends up with this card's id and not with "0".
  if (worn) worn->setEquipAdscriptionCardId("0");
  equip->setEquipAdscriptionCardId(CardId_);
  worn = std::move(equip);
  return true;
}
