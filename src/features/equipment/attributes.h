#pragma once
// What a piece of equipment does for its hero, in words, rows and slots.
#include "engine/scene/node.h"
#include "player/equipment.h"
#include "support/layout.h"

// An attribute in a row of 125 x 15 units, with its value and what a lucky hammer has added to it.
class TEquipAttributeNode : public eng::Node {
public:
  static constexpr eng::Color extra{0, 255, 18}, lucky{255, 0, 252};
  // Kinds are 1 to 15. None for a value below 1.
  static eng::Ref<TEquipAttributeNode> createWithInfo(int kind, int value, int added = 0, eng::Color color = extra);
};
std::string attributeName(int kind); // "Strength"

// Up to six rows in two columns on their ground, or a text when there are none.
eng::Ref<eng::Node> attributePanel(const std::vector<eng::Ref<TEquipAttributeNode>>& rows, std::string_view none,
                                   std::string_view ground = "bg_words.png", eng::Size size = DS(250, 75),
                                   eng::Vec first = DP(5, 55));

// Slots for extra attributes in a row, the first ones with a gem.
class TExtAttributeNode : public eng::Node {
public:
  static eng::Ref<TExtAttributeNode> createWithInfo(int slots, int gems);
  eng::Node* getItemByIndex(int index) const { return child(index); }
};
// Those that the quality of a piece gives it, with gems in those that its level has opened. None without any.
eng::Ref<TExtAttributeNode> extraSlots(const KEquipInfoModel& equip);

struct ExtraAttribute {
  int kind, value;
  bool active;
};
std::vector<ExtraAttribute> extraAttributes(const KEquipInfoModel& equip); // active ones of a kind as one
