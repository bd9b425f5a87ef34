#pragma once
// The boxes of the bag: a piece of equipment, a recipe or a prop in each.
#include "engine/text/label.h"
#include "equipment/equip_choice.h"
#include "ui/buttons.h"

class EquipCell : public LButton {
public:
  EquipCell(const KEquipInfoModel& equip, const EquipChoice& about);
  LButton* icon;          // takes taps of its own
  void mark(bool chosen); // of a pile, also how many are

private:
  void addBelowName(std::string_view coin, int worth);
  const eng::Ref<const KEquipInfoModel> equip_;
  eng::Weak<eng::Node> best_, tick_;
  eng::Weak<eng::Label> count_;
};

eng::Ref<LButton> propCell(const KRewardItemInfoModel& prop);
