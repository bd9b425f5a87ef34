// The page that repairs a damaged piece: what it is, what it becomes, and what that costs.
#include "data/texts.h"
#include "engine/text/label.h"
#include "equipment/content.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "support/layout.h"
#include "ui/equipment_icon.h"
#include "ui/labels.h"

using namespace eng;

// Pieces are tested before coins, so a player short of both gets Pieces, and addRepair() can
// compare with that one value. With 3 pieces needed and 2 free the answer is Pieces. With 3 free,
// a cost of 500 and 499 coins it is Coins, and 500 coins are enough.
KEquipContent::Lack KEquipContent::lackToRepair() const {
  const auto free = KEquipSystem::shareKEquipSystem()->getArrOfEquipBySerialNum(row().getMaterialSerialNum());
  if (int(free.size()) < row().getMaterialNum()) return Pieces;
  return KCoinSystem::shareKCoinSystem()->getCoin() < row().getFixCost() ? Coins : Nothing;
}

// With a repair, all that a piece gives its hero is doubled.
static Ref<KEquipInfoModel> repaired(const KEquipInfoModel& equip) {
  // The result is a preview built under the id "0", from the serial that the damaged row names as
  // its successor. The piece passed in is left unchanged.
  auto whole = make<KEquipInfoModel>("0", equip.getEquipInfo()->getChangeSerialNum());
// The name is pasted into setters and getters, so DOUBLES(Str) fills both the Str value and its
// Crit value. 40 and 5 become 80 and 10.
#define DOUBLES(Name)                                                                                                  \
  whole->set##Name##Val(2 * equip.get##Name##Val());                                                                   \
  whole->set##Name##CritVal(2 * equip.get##Name##CritVal());
  DOUBLES(Str)
  DOUBLES(Agi)
  DOUBLES(Int)
  DOUBLES(AP)
  DOUBLES(HP)
  DOUBLES(MP)
#undef DOUBLES
  return whole;
}

void KEquipContent::addDescription(const std::string& words, const char* caption, float y) {
  auto* box = put(face_.get(), slice("bg_words.png", DS(232, 64)), {.at = DP(160, y)});
  put(box, picture(caption), {.at = DP(116, 74)});
  const Style style{.box = DS(222, 0), .align = Align::Left};
  put(box, fitted(words, D(9.5f), DS(222, 56), style), {.at = box->middle()});
}

void KEquipContent::addRepair() {
  auto* face = face_.get();
  const bool done = row().getIsFray() != 1;
  const Ref<KEquipInfoModel> whole = done ? equip_ : repaired(*equip_);
  // After the repair equip_ is the whole piece, so the look and words of the damaged one must be
  // kept while it is still there. The second test fills broken_ when the page starts with an
  // undamaged piece; both sides then show the same one.
  if (!done || !broken_.serial) broken_ = {row().getEquipSerialNum(), equip_->getEquipDescription()};
  auto slot = [&](int serial, Vec at) {
    put(face, picture("skill_equipment_slot.png"), {.at = at});
    return put(face, LEquipShow::create(serial), {.at = at - DP(1, 0)});
  };
  auto* before = slot(broken_.serial, DP(85, 370));
  auto* after = slot(whole->getEquipInfo()->getEquipSerialNum(), DP(235, 370));
  // The state that the player does not have is greyed: the repaired piece before the repair, the
  // damaged one after it.
  if (auto* missing = done ? before : after) missing->setColor({100, 100, 100});
  put(face, picture("fix_arrow.png"), {.at = DP(160, 370)});
  addDescription(broken_.description, "unfix_words.png", 275);
  addDescription(whole->getEquipDescription(), "fixed_words.png", 175);
  if (done) return;

  put(face, picture("other_consume_materials.png"), {.at = DP(85, 125)});
  auto* material = slot(row().getMaterialSerialNum(), DP(85, 85));
  const int have =
      int(KEquipSystem::shareKEquipSystem()->getArrOfEquipBySerialNum(row().getMaterialSerialNum()).size());
  // Pieces come first in lackToRepair(), so this is true exactly when have is below the number
  // needed. Missing coins do not turn the count red.
  const bool lacks = lackToRepair() == Pieces;
  put(face, text(fmt("%d/%d", have, row().getMaterialNum()), D(12), {.font = "Helvetica-Bold"}),
      {.at = DP(107, 69), .anchor = {1, .5f}, .z = 3, .color = lacks ? Color{255, 0, 0} : Color{85, 250, 25}});
  if (lacks && material) {
    material->setColor({100, 100, 100});
    put(material, fitted(words("K-013"), D(13), DS(46, 16)), {.at = material->middle(), .z = 4});
  }
  auto* button = addButton("btn_equipment_repair_normal.png", 55, &KEquipContent::fix);
  button->setAt(DP(215, 100));
  addPrice(DP(215, 70), row().getFixCost());
}
