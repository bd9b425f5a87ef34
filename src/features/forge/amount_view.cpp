/*
 * Builds the box around a slider, and works out price and shortage anew whenever the number
 * changes. Derived classes supply the costs, the means and the first button's action; confirm
 * hands the number over at the end.
 */
#include "forge/amount_view.h"

#include "data/texts.h"
#include "support/layout.h"
#include "ui/amount_slider.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/number_slot.h"

using namespace eng;

// Has to be called by the derived class, since the costs come from its virtual methods.
void AmountView::build(Ref<Node> title, const char* icon, const char* caption, AmountSlider::Range range, int first) {
  box = put(this, slice("alertView_box.png", DS(300, 250)), {.at = middle()});
  put(box, title, {.at = DP(150, 218)});
  put(box, slice("alert_txt_bg.png", DS(250, 145)), {.at = DP(150, 130)});
  put(box, picture("account_arrow.png"), {.at = DP(150, 185)});
  const auto price = [this](const char* icon, float x) {
    return put(box, make<NumberSlot>(icon, 60, "", "parameter_black_min.png"), {.at = DP(x, 100)});
  };
  coins_ = price("jinbi.png", 98);
  points_ = price(icon, 200);

  // Both price slots must exist before the slider, because showCost writes into them.
  slider_ = put(box, make<AmountSlider>(range, Call<void(int)>{this, &AmountView::showCost}), {.at = DP(150, 130)});
  slider_->set(first);
  put(box, captioned(caption, DS(100, 39), {this, [this] { start(); }}), {.at = DP(85, 38)});
  put(box, captioned("btn_cancel_normal.png", DS(100, 39), {this, [this] { remove(); }}), {.at = DP(218, 38)});
}

void AmountView::tellEnd(std::string_view caption, const std::string& end, float x) {
  put(box, fitted(words(caption), D(10), DS(58, 14)), {.at = DP(x, 185), .color = Color{128, 128, 128}});
  put(box, fitted(end, D(10), DS(58, 14)), {.at = DP(x + 47, 185)});
}

void AmountView::showCost(int now) {
  amount = now;
  slider_->setBubble(told(now));
  const Cost cost = costOf(now), owned = this->owned();
  // Exactly enough is enough: 500 of 500 stays white, 501 of 500 turns red and counts as short.
  const auto tell = [](NumberSlot* slot, int64_t cost, int64_t owned) {
    slot->setText(fmt("%d", cost), cost > owned ? Color{255, 0, 0} : white);
    return cost > owned;
  };
  coinsShort = tell(coins_, cost.coins, owned.coins);
  pointsShort = tell(points_, cost.points, owned.points);
}

void AmountView::confirm(int amount) {
  // Holds the view through remove(), as chosen_ is a member and is called afterwards.
  Ref<Node> keep(this);
  remove();
  chosen_(amount);
}
