/*
 * Turns the flat field lists that the server sends into pieces of equipment and props, and carries
 * pushed changes into the bag. Records with a varying number of extra attributes are walked by
 * eachRecord, which measures each one before readValues fills a piece from it; short records of
 * fixed width are cut by groups. equips and props build new lists for answers, while takePush
 * edits what KEquipSystem already holds and then has it look again at the recipes or deadlines
 * that the change may touch.
 */
#include "player/equipment_records.h"

#include "player/fragments.h"
#include "player/user.h"

namespace records {

// The values of a piece stand behind its id and what else the record begins with: the level and the strokes, six values
// with their extras, the number of extra attributes with three fields for each, and what the piece gives back.
enum { ExtraCount = 15, ValuesWidth = 21 };

// Here from is the place of the level, after the head. With 2 extras the triples fill fields 16 to
// 21 and the returns 22 to 26, so 27 fields are used, which is ValuesWidth plus 3 for each extra.
// Bounds are not tested here: eachRecord has done that.
static void readValues(KEquipInfoModel& equip, const Fields& record, int from) {
  auto num = [&](int field) { return record.num(from + field); };
  equip.setStrengthenLevel(num(0));
  equip.setCritCount(num(1));
  equip.setPerfectCritCount(num(2));
  equip.setStrVal(num(3));
  equip.setStrCritVal(num(4));
  equip.setAgiVal(num(5));
  equip.setAgiCritVal(num(6));
  equip.setIntVal(num(7));
  equip.setIntCritVal(num(8));
  equip.setAPVal(num(9));
  equip.setAPCritVal(num(10));
  equip.setHPVal(num(11));
  equip.setHPCritVal(num(12));
  equip.setMPVal(num(13));
  equip.setMPCritVal(num(14));
  int at = ExtraCount + 1;
  std::vector<std::string> ids, values, active;
  for (int i = num(ExtraCount); i > 0; i--, at += 3) {
    ids.push_back(record.text(from + at));
    values.push_back(record.text(from + at + 1));
    active.push_back(record.text(from + at + 2));
  }
  equip.setArrExtAttribute(std::move(ids));
  equip.setArrExtAttValue(std::move(values));
  equip.setArrExtAttIsAct(std::move(active));
  equip.setRestoreSmelt(num(at));
  equip.setPurgeRestoreCoin(num(at + 1));
  equip.setPurgeRestoreSmelt(num(at + 2));
  equip.setPurgeRestoreRareSmelt(num(at + 3));
  equip.setPurgeRestorePrepaid(num(at + 4));
}

// Gives the place of each whole record. Its values begin after so many other fields.
template <class F> static void eachRecord(const Fields& answer, int from, int head, F take) {
  for (int at = from; at + head + ValuesWidth <= answer.count();) {
    const int extras = answer.num(at + head + ExtraCount), room = answer.count() - at - head - ValuesWidth;
    // The start of the next record follows from this count, so a count that cannot fit ends the
    // walk; records already taken stay. Dividing the room rather than multiplying the count keeps
    // a huge count from overflowing.
    if (extras < 0 || extras > room / 3) return; // cut off
    take(at);
    at += head + ValuesWidth + 3 * extras;
  }
}

EquipList equips(const Fields& answer, int from) {
  static constexpr int head = 3;
  EquipList equips;
  eachRecord(answer, from, head, [&](int at) {
    const std::string& card = answer.text(at + 2);
    // The head is the id, the serial and the wearer's card, where an empty card is stored as "0".
    equips.push_back(eng::make<KEquipInfoModel>(answer.text(at), answer.num(at + 1), card.empty() ? "0" : card));
    readValues(*equips.back(), answer, at + head);
    equips.back()->setExtAttLevelByQuality();
  });
  return equips;
}

PropList props(const Fields& answer, int from) {
  PropList props;
  for (auto& fields : answer.groups(from, 3)) {
    auto* row = KEquipSystem::shareKEquipSystem()->getRewardItemList()->getRewardItemInfoBySerialNum(fields.num(1));
    // A prop whose serial has no row in the table is left out, and the others are still read.
    if (!row) continue;
    const int64_t end = fields.num64(2);
    auto prop = eng::make<KRewardItemInfoModel>();
    prop->setRewardItemId(fields.text(0));
    prop->setRewardItemInfo(row);
    // Ends are moved to the device's clock because analyzeRewardItemInfoTimeOut compares them with
    // it; an end of 0 or less becomes -1, for a prop that never expires.
    prop->setRewardItemDeadLine(end < 1 ? -1 : int(KUserInformationModel::shareKUserInformationModel()->toDevice(end)));
    props.push_back(std::move(prop));
  }
  return props;
}

// A new piece comes in eight fields without level or extras, so what smelting returns is taken
// from its table row.
static eng::Ref<KEquipInfoModel> fresh(const Fields& record) {
  auto equip = eng::make<KEquipInfoModel>(record.text(0), record.num(1));
  equip->setStrCritVal(record.num(2));
  equip->setAgiCritVal(record.num(3));
  equip->setIntCritVal(record.num(4));
  equip->setAPCritVal(record.num(5));
  equip->setHPCritVal(record.num(6));
  equip->setMPCritVal(record.num(7));
  equip->setRestoreSmelt(equip->getEquipInfo()->getSmeltCount());
  equip->setExtAttLevelByQuality();
  return equip;
}

void takePush(const Fields& push) {
  enum { EquipsGone, NewEquips, Wearers, ChangedEquips, ChangedValues, Fragments, Props, PropsGone };
  static constexpr int from = 2, newWidth = 8;
  auto* bag = KEquipSystem::shareKEquipSystem();
  const int kind = push.num(0);
  auto known = [&](int at) { return bag->getEquipInfoModelFromListByEquipId(push.text(at)); };
  switch (kind) {
  case EquipsGone:
    for (int i = from; i < push.count(); i++) bag->removeEquipInfoModelFromListByEquipId(push.text(i));
    break;
  case NewEquips:
    for (auto& record : push.groups(from, newWidth)) bag->addEquipInfoModelToList(fresh(record));
    break;
  case Wearers:
    // An id left at the end without its card is passed over.
    for (int i = from; i + 1 < push.count(); i += 2)
      if (auto* equip = known(i)) equip->setEquipAdscriptionCardId(push.text(i + 1));
    break;
  case ChangedEquips:
    eachRecord(push, from, 2, [&](int at) {
      auto* equip = known(at);
      // Leaving here skips just this piece, as eachRecord moves on by itself.
      if (!equip) return;
      equip->setEquipInfo(bag->getEquipInfoFromListByEquipSerialNum(push.num(at + 1)));
      equip->setExtAttLevelByQuality();
      readValues(*equip, push, at + 2);
    });
    break;
  case ChangedValues:
    eachRecord(push, from, 1, [&](int at) {
      if (auto* equip = known(at)) readValues(*equip, push, at + 1);
    });
    break;
  case Fragments:
    for (auto& record : push.groups(from, 2))
      KFragmentSystem::shareKFragmentSystem()->updataFragmentFromList(record.num(0), record.num(1));
    break;
  case Props: {
    PropList all = bag->getRewardItemInfoModelList();
    // A prop with a known id replaces the old one in its place, so the order of the list holds;
    // others go to the end.
    for (auto& prop : props(push, from)) {
      auto place = std::ranges::find(all, prop->getRewardItemId(), [](auto& own) { return own->getRewardItemId(); });
      if (place == all.end()) all.push_back(std::move(prop));
      else *place = std::move(prop);
    }
    bag->setRewardItemInfoModelList(std::move(all));
    break;
  }
  case PropsGone: {
    PropList all = bag->getRewardItemInfoModelList();
    std::erase_if(all, [&](auto& prop) {
      // The min keeps the start of the search inside a push that has fewer than two fields.
      return std::find(push.texts().begin() + std::min(from, push.count()), push.texts().end(),
                       prop->getRewardItemId()) != push.texts().end();
    });
    bag->setRewardItemInfoModelList(std::move(all));
    break;
  }
  }
  // ChangedValues is left out since recipes depend on serials and wearers, which it does not
  // alter.
  if (kind >= EquipsGone && kind <= ChangedEquips) bag->analyzeSynthesizeInfoFromList();
  if (kind == Props || kind == PropsGone) bag->analyzeRewardItemInfoTimeOut();
}

} // namespace records
