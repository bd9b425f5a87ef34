/*
 * Turns points of contribution into a price, and runs the box in which the player picks the points
 * with a slider. Moving the slider leads to showPrice, confirming leads to sureContriBute, and
 * that passes a price in coins or diamonds to give, which closes the box and sends it. The rate
 * and the balance are fixed when the box opens, but the allowance is read from the guild anew each
 * time.
 */
#include "guild/donation_amount.h"

#include "data/config.h"
#include "data/texts.h"
#include "navigation/screens.h"
#include "player/coins.h"
#include "player/prepaid.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/amount_slider.h"
#include "ui/buttons.h"
#include "ui/labels.h"

#include <algorithm>
#include <cmath>

using namespace eng;

static int allowance() { return NGuildManager::shareGuildSystem()->getCanContribution(); }

// Points for one coin, which may be a fraction, or for one diamond, which is a whole number.
static float pointsFor(NGuildManager::Donation currency) {
  if (currency == NGuildManager::Coins) return config::real("Config_of_Guild_Contribute_Coin", "con_coin");
  return float(config::num("Config_of_Guild_Contribute_Money", "con_money"));
}
static int64_t balanceOf(NGuildManager::Donation currency) {
  if (currency == NGuildManager::Coins) return KCoinSystem::shareKCoinSystem()->getCoin();
  return KPrepaidSystem::shareKPrepaidSystem()->getPrepaid();
}

// Of the points for a coin, five decimals count.
static float exactPrice(int points, float pointsForOne) {
  constexpr float places = 100000;
  // The rate is cut to five decimals: 0.25 becomes 25000, and 10 points then cost about 40. A rate
  // under 0.00001 becomes 0 and would divide by zero, so the price is 0 instead.
  const int whole = int(pointsForOne * places);
  return whole > 0 ? float(points) * (1 / float(whole) * places) : 0;
}

int priceOfPoints(int points, float pointsForOne) {
  const float exact = exactPrice(points, pointsForOne);
  // Rounds up: at 3 points for one, 10 points come to 3.33 and cost 4. A rest of up to .0001 is
  // dropped, so that float noise does not add a whole coin.
  return int(exact) + (double(exact) - int(exact) > .0001);
}

HProgressBarView::HProgressBarView(NGuildManager::Donation currency)
    : Modal(-128, 128), currency_(currency), pointsForOne_(pointsFor(currency)), balance_(balanceOf(currency)) {
  constexpr int mostPoints = 10000;
  const bool coins = currency == NGuildManager::Coins;
  const int step = std::max(int(pointsForOne_), 1); // the points of a whole diamond, or any number
  auto* box = put(this, slice("alertView_box.png", DS(300, 200)), {.at = middle()});
  put(box, fitted(words("B-283", told(coins ? "T-004" : "T-005")), D(20), DS(240, 26)),
      {.at = DP(150, 168), .color = Color{255, 215, 80}});
  const auto slot = [=](const char* icon, float x) {
    return put(box, make<NumberSlot>(icon, 66, "", "parameter_black_min.png"), {.at = DP(x, 132)});
  };
  price_ = slot(coins ? "guild_pro_coin.png" : "guild_pro_diamond.png", 90);
  points_ = slot("guild_pro_contribute.png", 206);
  // The allowance is cut down to a multiple of the step: 100 with a step of 30 gives 90. With 20
  // left it would be 0, so the lower bound keeps one step on the slider, and showPrice paints
  // those points red.
  const int most = std::clamp(allowance() / step * step, step, mostPoints);
  slider_ = put(
      box,
      make<AmountSlider>(AmountSlider::Range{step, most, step}, Call<void(int)>{this, &HProgressBarView::showPrice}),
      {.at = DP(150, 84)});
  // Has to follow the making of price_ and points_, into which showPrice writes.
  slider_->set(step);
  put(box, captioned("btn_confirm_normal.png", DS(100, 39), {this, &HProgressBarView::sureContriBute}),
      {.at = DP(85, 38)});
  put(box, captioned("btn_cancel_normal.png", DS(100, 39), {this, [this] { closeScreen(this); }}), {.at = DP(218, 38)});
  NGuildManager::closeWithGuild(this);
}

void HProgressBarView::showPrice(int points) {
  const Color red{255, 0, 0};
  price_->setText(fmt("%d", price(points)), price(points) > balance_ ? red : white);
  points_->setText(fmt("%d", points), points > allowance() ? red : white);
}

// The allowance may have shrunk since the box was opened.
void HProgressBarView::sureContriBute() {
  const int points = slider_->amount(), most = allowance(), present = price(points);
  if (present > balance_) return void(alert(currency_ == NGuildManager::Coins ? "B-132" : "B-129"));
  if (points <= most) return give(present);
  // Here the price is rounded down, so that it cannot bring more than is allowed: with 10 points
  // left at 3 for a diamond, 3 diamonds are offered. If not even one fits, there is nothing to
  // offer.
  if (const int less = int(exactPrice(most, pointsForOne_)); less > 0)
    ask(words("B-219", most), {this, [this, less] { give(less); }});
  else alert("B-220");
}

void HProgressBarView::give(int price) {
  // Closing may release the last other reference to the box, and currency_ is still read after it.
  const Ref<Node> keep(this);
  closeScreen(this);
  NGuildManager::shareGuildSystem()->request398(currency_, price);
}
