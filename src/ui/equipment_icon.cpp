/*
 * Builds an icon from an equipment serial, looking up its quality and whether it is worn out. With
 * a rim, the rim is the sprite's own picture and the item lies behind it as a child. Cracks, level
 * tag and ray are further children; cracks and tag are held weakly, so that they can be taken off
 * or replaced.
 */
#include "ui/equipment_icon.h"

#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "player/equipment_system.h"
#include "support/layout.h"
#include "ui/pictures.h"

#include <cmath>

using namespace eng;

Ref<LEquipShow> LEquipShow::create(int serial, bool withRim) {
  if (!serial) return nullptr;
  auto icon = make<LEquipShow>();
  icon->cascade(true, true);
  auto& row = *KEquipSystem::shareKEquipSystem()->getEquipInfoFromListByEquipSerialNum(serial);
  // The row may belong to another serial than the one asked for; then its data are not used, and
  // the icon keeps quality 1 and the given number.
  const bool known = row.getEquipSerialNum() == serial, broken = known && row.getIsFray() == 1;
  icon->number_ = broken ? row.getChangeSerialNum() : serial;
  if (known) icon->quality_ = row.getEquipQuality();

  const std::string name = fmt("icon_equip/item_%d.jpg", icon->number_);
  auto frame = findPicture(withRim ? fmt("card_hero/smallRim%d.png", icon->quality_) : name);
  // Only the sprite's own picture decides this: behind a rim, a missing item picture is replaced
  // by a stock one.
  if (!frame) return nullptr;
  icon->setFrame(frame);
  if (withRim) put(icon.get(), pictureOr(name, "icon_equip/item_130019.jpg"), {.at = icon->middle(), .z = -1});
  // Comes after setFrame(), as the cracks are placed by the icon's size.
  icon->setGap(broken);
  return icon;
}

Ref<LEquipShow> LEquipShow::create(const KEquipInfoModel& piece) {
  // A piece without equipment data gives no icon, and level 0 gets no tag.
  auto icon = piece.getEquipInfo() ? create(piece.getEquipInfo()->getEquipSerialNum()) : nullptr;
  if (icon && piece.getStrengthenLevel() > 0) icon->addStrengthenLv(piece.getStrengthenLevel());
  return icon;
}

void LEquipShow::setGap(bool broken) {
  // A repeated call changes nothing, so there is never a second set of cracks, nor a removal
  // without any.
  if (broken == bool(cracks_)) return;
  if (broken) cracks_ = put(this, picture("card_hero/equip_lie.png"), {.at = middle(), .z = 2});
  else cracks_->remove();
}

void LEquipShow::addStrengthenLv(int level) {
  if (level_) level_->remove();
  auto number =
      digits(std::to_string(level), "other/strengthen_level_number.png", {std::floor(D(7)), std::floor(D(10))});
  // Grows with the digits, and its colour picture goes by quality_, which create() has to have set
  // before.
  auto* tag = put(this, slice(fmt("other/equip_stren_lev_bg_%d.png", quality_), {number->size().w + D(12), D(21)}),
                  {.at = {size().w - D(2), size().h - D(2.5f)}, .anchor = {1, 1}, .z = 2});
  tag->cascade(true, true);
  put(tag, number, {.at = {tag->size().w / 2 + D(1), tag->size().h / 2 + D(1)}, .anchor = {.5f, .5f}});
  level_ = tag;
}

void LEquipShow::makeGetMeRay() {
  if (quality_ == 3) put(this, picture("card_hero/smallRim3_ray.png"), {.at = middle()})->run(pulse(.8f, .8f));
}

void LEquipShow::addTurn() { run(turnIn()); }
