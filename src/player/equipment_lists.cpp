// Lists of equipment and props for the screens: sorted, filtered, and piled up.
#include "player/equipment_system.h"
#include "support/text.h"

#include <algorithm>
#include <optional>

// What an entry is compared by; none for a type that it does not have. Reals hold every whole number exactly.
using Key = std::optional<double>;

// Yes-or-no attributes become 1 or 0. A piece without a row has no key, and an absent key equals
// no number, so it fails the strainers' comparisons whatever value is asked for.
static Key keyOf(const KEquipInfoModel& equip, tEquipAttributeType type) {
  const auto info = equip.getEquipInfo();
  if (!info) return {};
  switch (type) {
  case EquipSerial: return info->getEquipSerialNum();
  case EquipType: return info->getEquipType();
  case EquipQuality: return info->getEquipQuality();
  case EquipUnloadPay: return info->getEquipUnladePay();
  case EquipPrice: return info->getEquipPrice();
  case EquipIntegrated: return info->getEquipIntegratedSub();
  case EquipQualityNeed: return info->getEquipQualityNeed();
  case EquipWorn: return equip.isWorn();
  case EquipProtect: return equip.getEquipIsProtect();
  case EquipPackTab: return info->getPackTabTag();
  case EquipFray: return info->getIsFray();
  case EquipChangeSerial: return info->getChangeSerialNum();
  case EquipFixCost: return info->getFixCost();
  case EquipMaterialSerial: return info->getMaterialSerialNum();
  case EquipMaterialNum: return info->getMaterialNum();
  case EquipStrengthen: return equip.getStrengthenLevel();
  case EquipCommendCard: return eng::toInt(info->getCommendCard());
  }
  return {};
}

// Differs from the key for filtering in two cases. A piece of table price 100 that strengthening
// has raised to 400 is sorted as 400, but a strainer finds it under "100". By recommended card
// there is no order, so no entry has a key.
static Key sortKeyOf(const KEquipInfoModel& equip, tEquipAttributeType type) {
  if (type == EquipPrice) return equip.getFinalEquipPrice(); // what the player would get for it
  if (type == EquipCommendCard) return {};
  return keyOf(equip, type);
}

static Key keyOf(const KRewardItemInfoModel& prop, tRewardItemAttributeType type) {
  const auto info = prop.getRewardItemInfo();
  if (!info) return {};
  switch (type) {
  case PropSerial: return info->getRewardItemSerialNum();
  case PropType: return info->getRewardItemType();
  case PropQuality: return info->getQuality();
  case PropNeedLevel: return info->getNeedLev();
  case PropDeadline: return prop.getRewardItemDeadLine();
  case PropCount: return prop.getStackCount();
  }
  return {};
}

EquipList KEquipSystem::sortEquipInfoModelList(const EquipList& list, tEquipAttributeType type, tSortOrder order) {
  return sorted(
      list, [&](auto& entry) { return sortKeyOf(entry, type); }, order);
}
PropList KEquipSystem::sortRewardItemInfoList(const PropList& list, tRewardItemAttributeType type, tSortOrder order) {
  return sorted(
      list, [&](auto& entry) { return keyOf(entry, type); }, order);
}

// The integrated value can have a fraction, which toInt() would lose; the other types are whole
// numbers.
static double number(tEquipAttributeType type, const std::string& value) {
  if (type == EquipIntegrated) return eng::toReal(value);
  return eng::toInt(value);
}

EquipList KEquipSystem::getEquipInfoModelListByStrainer(const EquipList& list, tEquipAttributeType type,
                                                        const std::string& value, tStrainerMode mode) {
  return kept(list, mode, [&](auto& equip) {
    // For this type the value is a card's id, not yes or no: "0" finds the pieces that nobody
    // wears, another id those on that card.
    return type == EquipWorn ? equip.getEquipAdscriptionCardId() == value : keyOf(equip, type) == number(type, value);
  });
}
EquipList KEquipSystem::getEquipInfoModelListByStrainer(const EquipList& list, tEquipAttributeType type,
                                                        const std::string& low, const std::string& high,
                                                        tStrainerMode mode) {
  return kept(list, mode, [&](auto& equip) {
    const auto key = keyOf(equip, type);
    // Both ends belong to the range: "2" to "4" finds 2, 3 and 4. Card ids have no range, so a
    // search by wearer matches nothing here. The key is tested before it is read.
    return type != EquipWorn && key && *key >= number(type, low) && *key <= number(type, high);
  });
}
PropList KEquipSystem::getRewardItemInfoListByStrainer(const PropList& list, tRewardItemAttributeType type,
                                                       const std::string& value, tStrainerMode mode) {
  return kept(list, mode, [&](auto& prop) { return keyOf(prop, type) == eng::toInt(value); });
}

EquipList KEquipSystem::pileWithMaterial(const EquipList& list) {
  static constexpr size_t pileSize = 20;
  // Everything that is not material comes first, in the order given; the piles follow.
  EquipList result = getEquipInfoModelListByStrainer(list, EquipType, "2", KeepOthers);
  std::vector<EquipList> open; // a pile for each kind of material
  auto pile = [](EquipList units) {
    // A single unit stays as it is and keeps its own id, so callers must expect both units and
    // piles.
    if (units.size() == 1) return units[0];
    auto made = eng::make<KEquipInfoModel>(KEquipInfoModel::materialPileId, units[0]->getEquipInfo());
    made->setRestoreSmelt(units[0]->getRestoreSmelt()); // for each
    // Comes last because it empties units, from which the lines above still read.
    made->setMaterialArr(std::move(units));
    return made;
  };
  // Units of one kind fill a pile until it has 20: 45 of them make piles of 20, 20 and 5, and 21
  // make a pile and a single unit. The filter has let through only units with a row, so it can be
  // read here without a test.
  for (auto& unit : getEquipInfoModelListByStrainer(list, EquipType, "2")) {
    auto place = std::ranges::find_if(open, [&](auto& units) {
      return units[0]->getEquipInfo()->getEquipSerialNum() == unit->getEquipInfo()->getEquipSerialNum();
    });
    // Takes the place that insert() returns, as the old one may no longer be valid once the vector
    // has grown.
    if (place == open.end()) place = open.insert(open.end(), EquipList());
    place->push_back(unit);
    if (place->size() < pileSize) continue;
    result.push_back(pile(std::move(*place))); // full ones go first
    // The next unit of this kind then finds no open pile and starts a new one.
    open.erase(place);
  }
  // What is left is not full, and follows in the order in which these piles were begun.
  for (auto& units : open) result.push_back(pile(std::move(units)));
  return result;
}

PropList KEquipSystem::pileWithRewardItem(const PropList& list) {
  PropList result;
  for (auto& prop : list) {
    auto place = result.end();
    // Props that expire are never piled, since each has its own deadline. For them the place stays
    // at the end, and they are added singly below.
    if (prop->getRewardItemDeadLine() <= 0)
      place = std::ranges::find_if(result, [&](auto& entry) {
        return entry->getRewardItemDeadLine() <= 0 && entry->getRewardItemInfo() == prop->getRewardItemInfo();
      });
    if (place == result.end()) {
      result.push_back(prop);
      continue;
    }
    // The entry found is either a pile, whose members are taken over, or a lone prop, which
    // becomes the first member. So A, B, A, A gives a pile of three A in the first place, then B.
    PropList members =
        (*place)->getRewardItemId() == KRewardItemInfoModel::pileId ? (*place)->getRewardItemsArr() : PropList{*place};
    members.push_back(prop);
    // A new pile is made each time instead of changing the entry, because a lone entry is the very
    // object from the caller's list.
    auto pile = eng::make<KRewardItemInfoModel>();
    pile->setRewardItemId(KRewardItemInfoModel::pileId);
    pile->setRewardItemInfo(prop->getRewardItemInfo());
    pile->setRewardItemDeadLine(members[0]->getRewardItemDeadLine());
    pile->setRewardItemsArr(std::move(members));
    *place = std::move(pile);
  }
  return result;
}

int KEquipSystem::getEquipNum() const {
  // Worn pieces take no room in the bag, and neither does type 3. Material counts by piles: three
  // swords and 45 units of one material make 3 + 3 = 6.
  auto inBag = getEquipInfoModelListByStrainer(equips_.list(), EquipWorn, "0");
  return int(pileWithMaterial(getEquipInfoModelListByStrainer(inBag, EquipType, "3", KeepOthers)).size());
}
