/*
 * Builds a skill's icon as a rim with its picture behind it, then swaps the rim and the level mark
 * as the level changes.
 */
#include "ui/skill_icon.h"

#include "engine/core/text.h"
#include "support/layout.h"

using namespace eng;

Ref<LSkillShow> LSkillShow::create(int skill, bool shifted) {
  auto icon = make<LSkillShow>();
  // Serial 1234 gives number 123 and so the file skill_123.jpg.
  icon->number_ = skill / 10;
  icon->cascade(true, true);
  icon->setPicture("card_hero/smallRim1.png");
  auto shown = tryPicture(fmt("skill_icon/skill_%d.jpg", icon->number_));
  if (!shown) {
    icon->setTag(unknownTag);
    shown = picture("skill_icon/skill_0000.jpg");
  }
  const float shift = shifted ? D(1) : 0;
  put(icon.get(), shown, {.at = {icon->size().w / 2 - shift, icon->size().h / 2 + shift}, .z = -1});
  return icon;
}

void LSkillShow::setLevel(int level, int highest) {
  // A level out of range leaves the icon as it is.
  if (level < 0 || level > highest) return;
  setPicture(level ? "card_hero/skill_rim.png" : "card_hero/smallRim1.png");
  if (level_) level_->remove();
  level_ = level ? put(this, picture(fmt("card_hero/skill_l_%d.png", level)), {.at = {size().w - D(12), D(12.5f)}})
                 : nullptr;
}
