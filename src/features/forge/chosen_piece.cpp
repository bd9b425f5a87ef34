/*
 * Keeps one slot and fills it again for each piece. Slot, badge and level plate are made once;
 * show replaces the name, icon and attribute places, and uncovers the plate, which is hidden until
 * the first piece comes.
 */
#include "forge/chosen_piece.h"

#include "data/texts.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/equipment_icon.h"
#include "ui/labels.h"

using namespace eng;

Ref<LButton> blinkingSlot(Call<void()> tapped) {
  auto slot = LButton::create("skill_equipment_slot.png");
  slot->setTarget(std::move(tapped));
  put(slot.get(), picture("skill_equipment_slot2.png"), {.at = slot->middle()})
      ->run(KCommonFunction::glint(.7f, 255, 0, .7f, 50));
  return slot;
}

ChosenPiece::ChosenPiece(Vec name, Call<void()> tapped) {
  slot_ = put(this, blinkingSlot(std::move(tapped)));
  badge_ = put(this, slice("bandge_base.png"), {.at = name});
  plate_ = put(this, picture("reward_progress_base.png"), {.at = name - DP(0, 35), .hidden = true});
  level_ = put(plate_, text("", D(10)), {.at = plate_->middle(), .color = Color{255, 255, 0}});
}

void ChosenPiece::show(const KEquipInfoModel& equip, Ref<TExtAttributeNode> places) {
  const int level = equip.getStrengthenLevel(), most = equip.getEquipStrengthenMaxLevel();
  badge_->clear();
  auto* name = put(badge_, fitted(equip.getEquipInfo()->getEquipName(), D(13), DS(132, 20)),
                   {.at = badge_->middle(), .color = Color{228, 202, 201}});
  outline(name, D(1.5f));
  plate_->setVisible(true);
  // At the highest level a text without numbers is used; at 9 of 10 both numbers are shown.
  level_->setText(level == most ? words("Z-642") : words("Z-641", level, most));
  // Old icon and places go first, or they would pile up under the new ones. The pointers are weak,
  // so one that has vanished by itself reads as null.
  if (icon_) icon_->remove();
  icon_ = put(slot_, LEquipShow::create(equip), {.at = slot_->middle() - DP(1, 0)});
  if (places_) places_->remove();
  places_ = put(this, places, {.at = plate_->at() + DP(0, 15), .anchor = {.5f, .5f}});
}

Node* ChosenPiece::slot() const { return slot_; }
