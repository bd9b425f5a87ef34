/*
 * Shows the day's three blessings as cards and passes the player's choice to the tower manager.
 * One index ties it together: blessings() lists the offers from the current run, cards_ holds
 * their cards in the same order, and chosen_ is the tapped one, -1 before the first tap. When the
 * run is renewed, the cards are replaced and the choice is marked again.
 */
#include "tower/blessings.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "engine/text/digits.h"
#include "support/layout.h"
#include "tower/controller.h"
#include "ui/buttons.h"
#include "ui/labels.h"

#include <cmath>

using namespace eng;

struct Blessing {
  const char *icon, *name;
  zPTBuffType kind;
  int percent;
};
// Read from the run at each call, so that a renewal shows in it. The order has to stay fixed,
// since confirm() looks chosen_ up in a newly built list.
static std::array<Blessing, 3> blessings() {
  const auto& run = ZPushTowerManager::getInstance()->run();
  return {{{"today_addition_icon_hp.png", "B-526", HpBuff, run.getBasicHpBuff()},
           {"today_addition_icon_mana.png", "B-527", MagicBuff, run.getBasicMagicBuff()},
           {"today_addition_icon_damage.png", "B-525", AttackBuff, run.getBasicAttackBuff()}}};
}

static Ref<Node> cardOf(const Blessing& blessing) {
  auto card = LMenu::create("lottery_bg.png");
  put(card.get(), fitted(words(blessing.name), D(10), DS(64, 13)), {.at = DP(43, 112)});
  put(card.get(), picture(blessing.icon), {.at = {card->middle().x, card->size().h * .58f}});
  // Behind the digits, the picture has a plus, a minus and a percent sign.
  const char* sign = blessing.percent < 0 ? ";%d<" : ":%d<";
  put(card.get(),
      digits(fmt(sign, std::abs(blessing.percent)), "other/push_tower_today_addtion_number.png", DS(11, 15)),
      {.at = {card->middle().x, card->size().h * .22f}, .anchor = {.5f, .5f}});
  return card;
}

YPushTowerTodayAdditionView::YPushTowerTodayAdditionView() : FramedScreen("title_today_addition.png") {
  auto* strip = put(body, slice("bg_title_second.png", DS(280, 23)), {.at = DP(160, 280)});
  put(strip, fitted(words("B-536"), D(9), DS(270, 20)), {.at = strip->middle(), .color = Color{226, 226, 185}});
  next_ = put(body, captioned("cell_next.png", DS(100, 39), {this, &YPushTowerTodayAdditionView::confirm}),
              {.at = DP(160, 50)});
  next_->setTouchEnabled(false);
  showCards();
  notices::on(this, towerRenewed, [this] { // each day has others
    for (auto* card : cards_) card->remove();
    showCards();
    if (chosen_ >= 0) choose(chosen_);
  });
}

void YPushTowerTodayAdditionView::showCards() {
  for (int i = 0; auto& blessing : blessings()) {
    auto card = cardOf(blessing);
    as<LMenu>(card.get())->setTarget(this, [this, i] { choose(i); });
    cards_[size_t(i)] = put(body, card, {.at = DP(65 + 95 * float(i), 175), .scale = 0});
    // The cards appear in turn, after .25, .4 and .55 seconds, and settle at .9, the size of a
    // card that is not chosen.
    card->run(seq(delay(.25f + .15f * float(i)), scaleTo(.3f, .9f), tiltYTo(.05f, -15), tiltYTo(.05f, 15),
                  tiltYTo(.05f, -15), tiltYTo(.05f, 0)));
    i++;
  }
}

void YPushTowerTodayAdditionView::choose(int chosen) {
  if (ZPushTowerManager::getInstance()->run().gethadSelectedBasicBuff()) return;
  chosen_ = chosen;
  next_->setTouchEnabled(true);
  for (int i = 0; auto* card : cards_) {
    // A tap may come during the entrance, which would go on changing scale and tilt; both are set
    // to their final values here.
    card->stopActions();
    card->setTiltY(0);
    card->setScale(i == chosen ? 1 : .9f);
    card->setColor(i++ == chosen ? white : Color{155, 155, 155});
  }
}

void YPushTowerTodayAdditionView::confirm() {
  auto* tower = ZPushTowerManager::getInstance();
  if (tower->run().gethadSelectedBasicBuff()) return tower->beginInterfaceToNewInterface(); // he came back
  // Only choose() enables the button, and it sets chosen_ first, so the index is not -1 here.
  tower->selectedBasicBuff(blessings()[size_t(chosen_)].kind);
}
