/*
 * Builds a slot for a hero with his level and four values, and switches it between filled and
 * empty. The constructor ends in the empty state; show() replaces card and texts at once, and
 * appear() can follow it to fade them in. The side decides the colour of the values and whether an
 * empty slot gets the blinking mark.
 */
#include "growth/hero_panel.h"

#include "data/texts.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/hero_card.h"

using namespace eng;

static constexpr Color better{85, 250, 25};

HeroPanel::HeroPanel(Side side, Call<void()> tapped) : side_(side) {
  slot_ = put(this, LButton::create("main_card_slot.png"), {.at = DP(0, 28)});
  slot_->setTarget(std::move(tapped));
  box_ = put(this, picture("heroEvolve_attribute_box.png"), {.at = DP(0, -52), .z = 2});
  const Style bold{.font = "Helvetica-Bold"};
  name_ = put(this, text("", D(9), bold), {.at = DP(0, -39), .anchor = {.5f, 0}, .z = 4});
  // Two columns and two rows: the last value, i = 3, stands at 18, -60.
  for (int i = 0; i < 4; i++)
    values_[i] = put(this, text("", D(10), bold),
                     {.at = DP(-30 + 48 * float(i % 2), -44 - 16 * float(i / 2)), .anchor = {0, .5f}, .z = 4});
  clearValues();
  clearHero();
}

void HeroPanel::show(const KCardInfoModel& hero, const KCardInfoModel* before) {
  if (mark_) mark_->remove();
  if (card_) card_->remove();
  card_ = put(slot_, LHearCard::createCard(hero.getCardInfo()->getCardSerialNum(), hero.getCardStrengthLev()),
              {.at = slot_->middle() - DP(0, 1), .scale = .9f});
  name_->setText(words("Z-641", hero.getCardLevel(), hero.getCardInfo()->getCardLevelLimit()));
  const auto values = [](const KCardInfoModel& card) {
    return std::array<int, 4>{int(card.getCardModelBlood()), int(card.getCardModelMana()),
                              int(card.getCardModelDamage()), int(card.getCardModelSpeed())};
  };
  const auto now = values(hero);
  box_->setVisible(true);
  for (size_t i = 0; i < now.size(); i++) {
    values_[i]->setText(fmt("%d", now[i]));
    // On the Then side, 120 against 100 before is green, and 100 against 100 is white.
    values_[i]->setColor(side_ == Now || (before && now[i] == values(*before)[i]) ? white : better);
  }
}

void HeroPanel::appear() {
  for (Node* node : {card_.get(), static_cast<Node*>(name_)}) {
    // After clearHero() there is no card, only the name.
    if (!node) continue;
    node->stopActions();
    node->setOpacity(0);
    node->run(seq(delay(.5f), fadeIn(1)));
  }
}

void HeroPanel::clear() {
  clearValues();
  clearHero(side_ == Now ? .5f : 0);
}

void HeroPanel::clearValues() {
  box_->setVisible(false);
  name_->setText("");
  for (auto* value : values_) value->setText("");
}

void HeroPanel::clearHero(float fade) {
  if (card_) card_->run(seq(fadeOut(fade), removeSelf()));
  // Forgotten while it may still be fading, so that a show() meanwhile adds its own card and the
  // old one removes itself.
  card_ = nullptr;
  if (side_ == Now && !mark_) mark_ = put(slot_, LMarquee::create(), {.at = slot_->middle() - DP(0, 32)});
}

Node* HeroPanel::slot() const { return slot_; }
Vec HeroPanel::heroAt() const { return at() + slot_->at(); }
