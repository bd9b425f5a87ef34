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

HProgressBarView::HProgressBarView(NGuildManager::Donation currency) : Modal(-128, 128), currency_(currency) {
  constexpr int mostPoints = 10000;
  constexpr float places = 100000; // five decimals of the points for a coin count
  const bool coins = currency == NGuildManager::Coins;
  float points = 0;
  if (coins) {
    points = config::real("Config_of_Guild_Contribute_Coin", "con_coin");
    balance_ = KCoinSystem::shareKCoinSystem()->getCoin();
  } else {
    step_ = std::max(config::num("Config_of_Guild_Contribute_Money", "con_money"), 1);
    points = float(config::num("Config_of_Guild_Contribute_Money", "con_money"));
    balance_ = KPrepaidSystem::shareKPrepaidSystem()->getPrepaid();
  }
  if (const int whole = int(points * places); whole > 0) pricePerPoint_ = 1 / float(whole) * places;

  auto* box = put(this, slice("alertView_box.png", DS(300, 200)), {.at = middle()});
  put(box, fitted(words("B-283", told(coins ? "T-004" : "T-005")), D(20), DS(240, 26)),
      {.at = DP(150, 168), .color = Color{255, 215, 80}});
  const auto slot = [=](const char* icon, float x) {
    return put(box, make<NumberSlot>(icon, 66, "", "parameter_black_min.png"), {.at = DP(x, 132)});
  };
  price_ = slot(coins ? "guild_pro_coin.png" : "guild_pro_diamond.png", 90);
  points_ = slot("guild_pro_contribute.png", 206);
  const int most = std::clamp(allowance() / step_ * step_, step_, mostPoints);
  slider_ = put(
      box,
      make<AmountSlider>(AmountSlider::Range{step_, most, step_}, Call<void(int)>{this, &HProgressBarView::showPrice}),
      {.at = DP(150, 84)});
  slider_->set(step_);
  put(box, captioned("btn_confirm_normal.png", DS(100, 39), {this, &HProgressBarView::sureContriBute}),
      {.at = DP(85, 38)});
  put(box, captioned("btn_cancel_normal.png", DS(100, 39), {this, [this] { closeScreen(this); }}), {.at = DP(218, 38)});
}

// What is left of a coin costs a whole one.
int HProgressBarView::price(int points) const {
  const float exact = float(points) * pricePerPoint_;
  return int(exact) + (double(exact) - int(exact) > .0001);
}

void HProgressBarView::showPrice(int points) {
  const Color red{255, 0, 0};
  price_->setText(fmt("%d", price(points)), price(points) > balance_ ? red : white);
  points_->setText(fmt("%d", points), points > allowance() ? red : white);
}

void HProgressBarView::sureContriBute() {
  const int points = slider_->amount(), most = allowance();
  if (price(points) > balance_) return void(alert(currency_ == NGuildManager::Coins ? "B-132" : "B-129"));
  if (points <= most) give();
  else if (most > 0) ask(words("B-219", most), {this, &HProgressBarView::give});
  else alert("B-220");
}

void HProgressBarView::give() {
  const int points = slider_->amount(), most = allowance();
  const int price = points <= most ? this->price(points) : int(float(most) * pricePerPoint_);
  const Ref<Node> keep(this);
  closeScreen(this);
  if (price > 0) NGuildManager::shareGuildSystem()->request398(currency_, price);
}
