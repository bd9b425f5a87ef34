/*
 * Works out what a chooser of equipment lists, in which order, under which tabs and how many
 * entries may be taken, according to its kind. tabs() sends recipe kinds to recipes(), which goes
 * through the synthesis table; for other kinds listed() filters the bag, materials are piled,
 * ordered() sorts and the result is split into tabs. Ignored pieces must go before the piling, so
 * that a pile holds just what is left. idsOf() leads back from chosen entries to the ids of single
 * pieces. props() follows a path of its own, for reward items.
 */
#include "equipment/equip_choice.h"

#include <algorithm>
#include <set>

using Kind = EquipChoice::Kind;

static auto* bag() { return KEquipSystem::shareKEquipSystem(); }
static constexpr int material = 2, fragment = 3; // types of equipment
enum PackTab { Basic = 1, Advanced, Materials = 4 };
static constexpr int forEverybody = 4; // recommended for all types of heroes

bool isPile(const KEquipInfoModel& equip) { return equip.getEquipId() == KEquipInfoModel::materialPileId; }
int countOf(const KEquipInfoModel& equip) { return isPile(equip) ? int(equip.getMaterialArr().size()) : 1; }

std::vector<std::string> idsOf(const EquipList& chosen) {
  std::vector<std::string> ids;
  for (auto& equip : chosen) {
    // A pile's own id is a marker shared by piles, so the ids of its pieces are given, from the
    // front. The smaller number guards the index: 5 chosen from a pile of 3 give 3 ids.
    if (!isPile(*equip)) ids.push_back(equip->getEquipId());
    else
      for (int i = 0; i < std::min(equip->getChooseNum(), countOf(*equip)); i++)
        ids.push_back(equip->getMaterialArr()[size_t(i)]->getEquipId());
  }
  return ids;
}

bool suits(const KEquipInfoModel& equip, const KCardInfoModel& hero) {
  static constexpr int lastCamp = 3; // of ordinary heroes
  const int type = eng::toInt(equip.getEquipInfo()->getCommendCard());
  const KCardInfo& info = *hero.getCardInfo();
  // The camp is tested first, so nothing suits a hero beyond camp 3. In an ordinary camp, a hero
  // of type 2 is suited by pieces recommended for 2 and for 4.
  return info.getCardIngroup() <= lastCamp && (type == forEverybody || type == info.getCardType());
}

// This needs the recipe kinds to stand together in the enum, and recipes() calculates with their
// distance too.
bool EquipChoice::isRecipes() const { return (kind >= BasicRecipes && kind <= MaterialRecipes) || kind == Synthesize; }

int EquipChoice::limit() const {
  if (kind == Sell || kind == Fuse || kind == Contribute) return 30;
  // One piece for each slot that is to be filled.
  if (kind == Dress) return int(slots.size());
  return kind == Browse || isRecipes() ? 0 : 1;
}

// What is listed

static bool hasMaterials(const KEquipInfo& row) {
  const auto* recipe = bag()->getEquipSynthesizeInfoByEquipSerialNum(row.getEquipSerialNum());
  // A recipe may consist of empty places, so its mere existence is not enough: one serial must
  // differ from zero.
  return recipe && std::ranges::any_of(recipe->materialSerialNums, [](int serial) { return serial != 0; });
}

static bool lists(Kind kind, const KEquipInfoModel& equip) {
  const KEquipInfo& row = *equip.getEquipInfo();
  // Neither damaged nor a material; strengthening, baptizing and purging build on this.
  const bool whole = row.getIsFray() != 1 && row.getEquipType() != material;
  const int level = equip.getStrengthenLevel();
  static constexpr int firstForBaptism = 10, firstToDisassemble = 4;
  if (row.getEquipType() == fragment) return false;
  // Repair, Strengthen, Baptize and Purge do not ask whether a piece is worn, so a hero's
  // equipment is listed there too. The other kinds leave it out. For Baptize level 10 is in and
  // level 9 is not.
  switch (kind) {
  case Kind::Repair: return row.getIsFray() == 1;
  case Kind::Strengthen: return whole && level < equip.getEquipStrengthenMaxLevel();
  case Kind::Baptize: return whole && level >= firstForBaptism;
  case Kind::Purge: return whole && level > 0;
  case Kind::Disassemble:
    return row.getEquipType() != material && row.getEquipQuality() >= firstToDisassemble && !equip.isWorn() &&
           row.getIfDisassembly() && hasMaterials(row);
  case Kind::Fuse: return row.getIfSmelt() && !equip.isWorn();
  default: return !equip.isWorn();
  }
}

static EquipList listed(const EquipChoice& about) {
  std::set<std::string> ignored;
  // idsOf() opens up the piles: if 4 pieces of a pile of 10 are ignored, the other 6 are still
  // listed and piled again.
  for (auto& id : idsOf(about.ignored)) ignored.insert(id);
  return kept(bag()->getEquipInfoModelList(), KeepMatching, [&](auto& equip) {
    // The row is checked first because lists() dereferences it.
    return equip.getEquipInfo() && lists(about.kind, equip) && !ignored.contains(equip.getEquipId());
  });
}

// In what order

static EquipList moveAhead(const EquipList& list, auto first) {
  EquipList ordered = list;
  // A stable partition keeps the earlier order within both groups, so it can follow a sort without
  // undoing it.
  std::ranges::stable_partition(ordered, [&](auto& equip) { return first(*equip); });
  return ordered;
}

// The last key counts most.
static EquipList ordered(const EquipChoice& about, EquipList list) {
  struct Key {
    tEquipAttributeType type;
    tSortOrder order;
  };
  auto sort = [&](std::initializer_list<Key> keys) {
    // The whole list is sorted anew for each key. Earlier keys survive as tie-breakers only as
    // long as the sort keeps equal entries in their order.
    for (auto [type, order] : keys) list = KEquipSystem::sortEquipInfoModelList(list, type, order);
  };
  auto makeable = [&](auto& equip) {
    return bag()->analyzeCanSynthesized(equip.getEquipInfo()->getEquipSerialNum(), about.kind == Kind::MaterialRecipes);
  };
  switch (about.kind) {
  case Kind::Browse:
    sort({{EquipSerial, Descending},
          {EquipFray, Ascending},
          {EquipQuality, Descending},
          {EquipType, Ascending},
          {EquipWorn, Ascending}});
    return list;
  case Kind::Sell:
  case Kind::Contribute:
    sort({{EquipSerial, Descending},
          {EquipIntegrated, Descending},
          {EquipQuality, Ascending},
          {EquipPrice, Descending},
          {EquipWorn, Ascending}});
    return list;
  case Kind::Dress: {
    sort({{EquipSerial, Descending}, {EquipFray, Ascending}});
    auto* hero = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(about.card);
    const int type = hero ? hero->getCardInfo()->getCardType() : 0;
    auto isFor = [](int type) {
      return [=](auto& equip) { return eng::toInt(equip.getEquipInfo()->getCommendCard()) == type; };
    };
    // The inner call brings forward what suits everybody, then the outer one puts the hero's own
    // type before that. Quality and type are sorted afterwards and count more, so this decides
    // among pieces equal in both.
    list = moveAhead(moveAhead(list, isFor(forEverybody)), isFor(type));
    sort({{EquipQuality, Descending}, {EquipType, Ascending}});
    return list;
  }
  case Kind::Repair:
    sort({{EquipSerial, Descending}, {EquipIntegrated, Descending}, {EquipWorn, Ascending}});
    return list;
  case Kind::Strengthen:
  case Kind::Baptize:
  case Kind::Disassemble:
  case Kind::Purge:
    sort({{EquipSerial, Descending},
          {EquipIntegrated, Descending},
          {EquipStrengthen, Descending},
          {EquipQuality, Descending},
          {EquipFray, Ascending}});
    return list;
  case Kind::Fuse:
    sort({{EquipSerial, Ascending},
          {EquipIntegrated, Ascending},
          {EquipStrengthen, Ascending},
          {EquipFray, Ascending},
          {EquipQuality, Ascending}});
    return list;
  case Kind::MaterialRecipes:
  case Kind::Synthesize:
    sort({{EquipIntegrated, Ascending}, {EquipQuality, Ascending}});
    // What can be made now comes first; within both groups the order by quality stays.
    return moveAhead(list, makeable);
  default: sort({{EquipSerial, Ascending}, {EquipIntegrated, Ascending}, {EquipQuality, Ascending}}); return list;
  }
}

// Under which tabs

static std::vector<EquipList> recipes(const EquipChoice& about) {
  static constexpr int materialTab = 4;
  std::vector<EquipList> tabs(about.kind == Kind::MaterialRecipes ? 1 : 3);
  for (auto& recipe : bag()->getEquipSynthesizeInfoList()->rows()) {
    // Outside the library, recipes not marked as synthesized are left out.
    if (!about.library && recipe->getIsSynthesized() != 1) continue;
    const int main = recipe->getMainMenuTab();
    // Synthesize spreads recipes by main tab and turns the material tab into 0, which the range
    // test below drops. The other kinds go by sub tab.
    const int tab = about.kind == Kind::Synthesize ? (main == materialTab ? 0 : main) : recipe->getSubMenuTab();
    // The distance in the enum gives the main tab: BasicRecipes takes 1 and the kind after it 2.
    if (about.kind != Kind::Synthesize && main != about.kind - Kind::BasicRecipes + 1) continue;
    if (tab >= 1 && tab <= int(tabs.size()))
      tabs[size_t(tab - 1)].push_back(eng::make<KEquipInfoModel>("0", recipe->getEquipSerialNum()));
  }
  for (auto& tab : tabs) tab = ordered(about, std::move(tab));
  return tabs;
}

std::vector<EquipList> EquipChoice::tabs() const {
  if (isRecipes()) return recipes(*this);
  // Sorted once, before the split, and the tabs are filtered from this list.
  const EquipList all = ordered(*this, KEquipSystem::pileWithMaterial(listed(*this)));
  auto of = [&](PackTab tab, tStrainerMode mode = KeepMatching) {
    return kept(all, mode, [=](auto& equip) { return equip.getEquipInfo()->getPackTabTag() == tab; });
  };
  // These kinds have two tabs, everything but materials and then materials. The rest have three,
  // and the first of them leaves out materials for Contribute alone.
  if (kind == Browse || kind == Sell) return {of(Materials, KeepOthers), of(Materials)};
  return {kind == Contribute ? of(Materials, KeepOthers) : all, of(Basic), of(Advanced)};
}

// Those that expire come first, the next one before all.
PropList EquipChoice::props() {
  PropList props = KEquipSystem::pileWithRewardItem(bag()->getRewardItemInfoModelList());
  props = KEquipSystem::sortRewardItemInfoList(props, PropSerial, Descending);
  props = KEquipSystem::sortRewardItemInfoList(props, PropQuality, Descending);
  // As an unsigned number a negative deadline becomes huge, -1 turning into 4294967295, and so
  // goes to the end. The sort is stable, so items with the same deadline stay ordered by quality
  // and then by serial.
  std::ranges::stable_sort(props, {}, [](auto& prop) { return unsigned(prop->getRewardItemDeadLine()); });
  return props;
}
