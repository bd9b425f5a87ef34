/*
 * Builds a table row with two sides and turns it over. Both sides hang in sides_, the back one a
 * row's height below the front, and a turn slides sides_ by that height while the two tilt and
 * fade. showHero() fills the front at once, but the back only when it is to be seen. A derived row
 * calls showHero() before addAmount(), because it clears both sides and sets the spacing that
 * addAmount() reads.
 */
#include "heroes/hero_row.h"

#include "engine/core/text.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/equipment_icon.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/skill_icon.h"

using namespace eng;

HeroRow::HeroRow(Ref<KCardInfoModel> card) : card_(std::move(card)) {
  setPicture("table_cell_bg_base.png");
  const auto side = [this](Node* parent, const Place& place) {
    auto* node = put(parent, make<Sprite>(), place);
    node->setSize(size());
    node->cascade(true, false);
    return node;
  };
  sides_ = side(this, {.anchor = {0, 0}, .z = 1});
  front_ = side(sides_, {.at = middle()});
  // With sides_ moved up by size().h the back comes to lie exactly at the middle of the row.
  back_ = side(sides_, {.at = middle() - Vec{0, size().h}, .opacity = 0});
  back_->setTiltX(135);
  auto* turn = put(this, LButton::create(DS(45, 40)), {.at = {size().w - D(20), D(50)}, .z = 3});
  turn->setSprite(Normal, picture("employHero_swith_Btn.png"));
  turn->setTouchDispatcher(true, -129); // before the row
  turn->setTarget(this, &HeroRow::changeViewType);
}

// What lies on the boxes of a side, too.
static void fadeTogether(Node* part) {
  // Opacity reaches a part only if everything above it passes it on. This is repeated for each
  // turn, since parts may have been added in the meantime.
  part->cascade(true, part->cascadesColor());
  for (int i = 0; i < part->count(); i++) fadeTogether(part->childAt(i));
}

void HeroRow::changeViewType() {
  if (sides_->actions()) return; // it still turns
  constexpr float time = .3f;
  turned_ = !turned_;
  // The back has to be filled before fadeTogether(), or its new parts would not fade with it.
  if (turned_ && back_->count() == 0) fillBack();
  // The side that the last turn hid has to be seen again while it comes in.
  for (auto* side : {front_, back_}) side->setVisible(true);
  fadeTogether(sides_);
  // Front and back tilt the same way, 0 to -135 and 135 to 0, and turning back reverses both.
  front_->run(all(tiltXTo(time, turned_ ? -135.f : 0), fadeTo(time, turned_ ? 0 : 255)));
  back_->run(all(tiltXTo(time, turned_ ? 0.f : 135), fadeTo(time, turned_ ? 255 : 0)));
  // The side that has gone is hidden at the end. turned_ still has the value of this turn then, as
  // no new one starts while sides_ is moving.
  sides_->run(seq(moveTo(time, {0, turned_ ? size().h : 0}),
                  Call<void()>{this, [this] { (turned_ ? front_ : back_)->setVisible(false); }}));
}

void HeroRow::addName(Node* side, std::string_view name) {
  put(side, namePlate(name, D(10.5f), D(63)), {.at = DP(60, 47.5f), .anchor = {0, .5f}});
}

void HeroRow::showHero(std::string_view name, bool spread) {
  spread_ = spread;
  front_->clear();
  back_->clear();
  const auto& hero = *card_->getCardInfo();
  // Without a head the row is still built, only with no picture.
  if (auto head = LHearCard::createHead(hero.getCardSerialNum(), card_->getCardStrengthLev())) {
    head->setLevel(card_->getCardLevel(), true);
    setImageView(head);
    head->setAt(head->at() + DP(3, 0));
  }
  addName(front_, name);
  const struct {
    const char* picture;
    int value;
  } values[] = {{"table_cell_blood.png", card_->getCardModelBlood()},
                {"table_cell_mana.png", card_->getCardModelMana()},
                {"table_cell_attack.png", card_->getCardModelDamage()},
                {"table_cell_speed.png", card_->getCardModelSpeed()}};
  // The boxes stand at x = 89, 141, 193 and 245, and three lower when room for gains is wanted
  // above them.
  for (float x = 89; auto& [icon, value] : values) {
    auto* box = put(front_, picture(icon), {.at = DP(x, spread ? 19.5f : 22.5f)});
    const auto number = fitted(fmt("%d", value), D(11), DS(36, 14), {.font = "Helvetica-Bold"});
    put(box, number, {.at = {box->size().w / 2 + D(6), box->size().h / 2}});
    x += 52;
  }
  // A row that shows its back needs it now, since changeViewType() fills it only on turning to it.
  if (turned_) fillBack();
}

void HeroRow::addAmount(std::string_view title, int column, int amount, Color color) {
  // Column 0 lies 15 to the right of the middle, column 1 at 65.
  const Vec at{size().w / 2 + D(15 + 50 * float(column)), size().h - D(spread_ ? 28 : 30)};
  put(front_, picture(title), {.at = at + DP(0, 15)});
  auto* box = put(front_, slice("parameter_yellow_min.png", DS(45, 15)), {.at = at});
  const auto number = fitted(fmt("%d", amount), D(12), DS(41, 14), {.font = "Helvetica-Bold"});
  put(box, number, {.at = box->middle(), .color = color});
}

void HeroRow::fillBack() {
  // The back bears the hero's own name, even if showHero() was given that of his owner.
  addName(back_, card_->getCardInfo()->getCardName());
  for (float x = 137.5f; auto& skill : card_->cardSkills) {
    auto* slot = put(back_, picture("employHero_skill_info.png"), {.at = DP(x, 50), .scale = .83f});
    // x moves on for an empty place too, so each skill stays in its own slot.
    x += 30;
    const int serial = skill ? skill->getSkillSerialNum() : 0;
    // A missing skill counts as serial 0 and leaves the slot empty. The last digit is the level: a
    // serial ending in 3 shows level 3.
    if (auto* icon =
            serial ? put(slot, LSkillShow::create(serial, true), {.at = slot->middle(), .scale = .6f}) : nullptr)
      icon->setSkillLevel(serial % 10);
  }
  put(back_, picture("employHero_equipment_title.png"), {.at = DP(96, 24)});
  auto* places = put(back_, picture("employHero_equip_info.png"), {.at = DP(193, 23), .scale = .8f});
  for (float x = 25.5f; auto& piece : card_->cardEquips) {
    if (piece && piece->getEquipInfo())
      put(places, LEquipShow::create(piece->getEquipInfo()->getEquipSerialNum()),
          {.at = {D(x), places->size().h / 2}, .scale = .5f});
    // Missing pieces take up their width as well; the sixth place is always at 25.5 + 5 * 28.2 =
    // 166.5.
    x += 28.2f;
  }
}

void HeroRow::addVeil(Weak<Sprite>& veil, bool on) {
  // The veil is made when first needed and then only shown or hidden. Switching off one that was
  // never made does nothing.
  if (!veil && on) veil = put(this, picture("card_cannot_selecte.png"), {.at = middle() - DP(1, 2), .z = 5});
  if (veil) veil->setVisible(on);
}
