/*
 * Builds the parts that describe a piece of equipment: rows with an attribute's picture and
 * numbers, the panel that arranges them, and the slots for extra attributes. The kind of an
 * attribute is the index into the tables of pictures and names. extraSlots and extraAttributes
 * read the piece itself, the first to count opened slots, the second to gather values; the other
 * functions work on plain numbers.
 */
#include "equipment/attributes.h"

#include "data/texts.h"
#include "engine/draw/sprite.h"
#include "engine/text/label.h"
#include "player/equipment_system.h"

#include <algorithm>
#include <array>

using namespace eng;

// Sizes both tables below; the one of names has an entry more, for kind 0. A new kind needs its
// place in both.
static constexpr int kinds = 15;

Ref<TEquipAttributeNode> TEquipAttributeNode::createWithInfo(int kind, int value, int added, Color color) {
  static constexpr std::array<const char*, kinds> pictures = {
      "stren_str_words.png",     "stren_agi_words.png",  "stren_int_words.png",  "stren_hp_words.png",
      "stren_ad_words.png",      "stren_mp_words.png",   "equip_crit_attr.png",  "equip_crit_hurt_attr.png",
      "equip_tenacity_attr.png", "equip_hit_attr.png",   "equip_dodge_attr.png", "equip_resis_attr.png",
      "equip_pierce_attr.png",   "equip_armor_attr.png", "equip_damage_attr.png"};
  if (value < 1) return nullptr;
  auto row = make<TEquipAttributeNode>();
  row->setSize(DS(125, 15));
  const float middle = row->size().h / 2;
  // An unknown kind loses its picture but still shows its numbers. Kinds start at 1, the table at
  // 0.
  if (kind >= 1 && kind <= kinds)
    put(row.get(), picture(pictures[size_t(kind - 1)]), {.at = {D(5), middle}, .anchor = {0, .5f}, .scale = .8f});
  auto* number = put(row.get(), text(fmt("%d", value), D(9)), {.at = {D(60), middle}, .anchor = {0, .5f}});
  // The addition starts at 87 units, so that it lines up from row to row, unless the value is too
  // wide. A value 40 wide ends at 100 and moves it to 102.
  const float behind = std::max(D(87), D(62) + number->size().w);
  if (added > 0)
    put(row.get(), text(fmt("+%d", added), D(9)), {.at = {behind, middle}, .anchor = {0, .5f}, .color = color});
  return row;
}

std::string attributeName(int kind) {
  static constexpr std::array<const char*, kinds + 1> keys = {"B-562", "T-001", "T-002", "T-003", "Z-530", "B-525",
                                                              "B-527", "B-651", "B-652", "B-653", "B-654", "B-655",
                                                              "B-656", "B-657", "B-658", "B-659"};
  // Kinds outside the table take the name of kind 0.
  return words(keys[size_t(kind >= 0 && kind <= kinds ? kind : 0)]);
}

Ref<Node> attributePanel(const std::vector<Ref<TEquipAttributeNode>>& rows, std::string_view none,
                         std::string_view ground, Size size, Vec first) {
  auto panel = slice(ground, size);
  if (rows.empty()) put(panel.get(), text(words(none), D(10)), {.at = panel->middle()});
  // Even indexes go left, odd ones right, and each pair lies 24 units lower. From the default
  // start of 5, 55 the fourth row (index 3) lands at 125, 31. Rows after the sixth are left out.
  for (size_t i = 0; i < std::min<size_t>(rows.size(), 6); i++)
    put(panel.get(), rows[i], {.at = first + DP(120 * float(i % 2), -24 * float(i / 2)), .anchor = {0, 0}});
  return panel;
}

Ref<TExtAttributeNode> TExtAttributeNode::createWithInfo(int slots, int gems) {
  static constexpr float gap = 3;
  auto row = make<TExtAttributeNode>();
  const float side = D(21);
  // Gaps lie only between slots: three slots take three sides and two gaps.
  row->setSize({float(slots) * side + float(slots - 1) * gap, side});
  for (int i = 0; i < slots; i++) {
    auto* slot = put(row.get(), picture("equip_ext_att_slot_2.png"),
                     {.at = {float(i) * (side + gap), side / 2}, .anchor = {0, .5f}, .tag = i});
    if (i < gems) put(slot, picture("equip_ext_att_gem.png"), {.at = slot->middle()});
  }
  return row;
}

Ref<TExtAttributeNode> extraSlots(const KEquipInfoModel& equip) {
  const auto& levels = equip.getExtAttLevel();
  // A slot opens as soon as the piece reaches its level. With slots at 10, 20 and 30, a piece of
  // level 20 has two gems.
  const auto opened =
      std::ranges::count_if(levels, [&](auto& level) { return equip.getStrengthenLevel() >= toInt(level); });
  return levels.empty() ? nullptr : TExtAttributeNode::createWithInfo(int(levels.size()), int(opened));
}

std::vector<ExtraAttribute> extraAttributes(const KEquipInfoModel& equip) {
  std::vector<ExtraAttribute> attributes;
  const auto* table = KEquipSystem::shareKEquipSystem()->getStrengthenExtAttModel();
  const auto &ids = equip.getArrExtAttribute(), &values = equip.getArrExtAttValue(),
             &active = equip.getArrExtAttIsAct();
  // The three lists run side by side, one entry for each attribute; the shortest sets the end, so
  // none is read past its last entry.
  for (size_t i = 0; i < std::min({ids.size(), values.size(), active.size()}); i++) {
    const auto* row = table->getStrengthenExtAttInfoByID(toInt(ids[i]));
    // The row gives the kind, so an id that the table doesn't know is passed over.
    if (!row) continue;
    const ExtraAttribute one{row->gettype(), toInt(values[i]), toInt(active[i]) != 0};
    // Both must be active to be added up. Active values of 5 and 7 of one kind become a single 12,
    // while an inactive 3 of that kind keeps its own entry.
    auto same = std::ranges::find_if(attributes,
                                     [&](auto& other) { return other.active && one.active && other.kind == one.kind; });
    if (same == attributes.end()) attributes.push_back(one);
    else same->value += one.value;
  }
  return attributes;
}
