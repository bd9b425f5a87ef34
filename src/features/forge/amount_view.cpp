#include "forge/amount_view.h"

#include "data/texts.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/number_slot.h"
#include "ui/slider.h"

#include <algorithm>

using namespace eng;

void AmountView::build(Ref<Node> title, const char* icon, const char* caption, Range range) {
  range_ = range;
  box = put(this, slice("alertView_box.png", DS(300, 250)), {.at = middle()});
  put(box, title, {.at = DP(150, 218)});
  put(box, slice("alert_txt_bg.png", DS(250, 145)), {.at = DP(150, 130)});
  put(box, picture("account_arrow.png"), {.at = DP(150, 185)});
  const auto price = [this](const char* icon, float x) {
    return put(box, make<NumberSlot>(icon, 60, "", "parameter_black_min.png"), {.at = DP(x, 100)});
  };
  coins_ = price("jinbi.png", 98);
  points_ = price(icon, 200);

  slider_ =
      put(box, TSlider::create("exp/report_exp_slot.png", "exp/stren_slider_progress.png", "exp/stren_slider.png"),
          {.at = DP(150, 130)});
  slider_->setProgressSpriteOffset(DP(7, 1.5f));
  slider_->setProressBgOffset(int(D(7)));
  slider_->setMinimumValue(float(range.least));
  slider_->setMaximumValue(float(range.most));
  bubble_ = put(slider_, picture("stren_level_bg.png"), {.anchor = {.5f, 0}});
  amountText_ = put(bubble_, text("", D(9)), {.at = bubble_->middle() + DP(0, 2), .color = Color{110, 50, 20}});
  slider_->onChange({this, &AmountView::slid});
  slider_->setValue(float(range.first));
  const auto step = [this](const char* face, float x, int way) {
    put(box, LButton::create(face), {.at = DP(x, 130)})->setTarget(this, [this, way] {
      if (amount + way >= range_.least && amount + way <= range_.most)
        slider_->setValue(slider_->getValue() + float(way));
    });
  };
  step("menu_reduce.png", 50, -1);
  step("menu_add.png", 250, 1);
  put(box, captioned(caption, DS(100, 39), {this, [this] { start(); }}), {.at = DP(85, 38)});
  put(box, captioned("btn_cancel_normal.png", DS(100, 39), {this, [this] { remove(); }}), {.at = DP(218, 38)});
}

void AmountView::tellEnd(std::string_view caption, const std::string& end, float x) {
  put(box, fitted(words(caption), D(10), DS(58, 14)), {.at = DP(x, 185), .color = Color{128, 128, 128}});
  put(box, fitted(end, D(10), DS(58, 14)), {.at = DP(x + 47, 185)});
}

// The thumb may stand between two numbers, or below the least one, where there is only that.
void AmountView::slid() {
  const int now = std::min(std::max(int(slider_->getValue()), range_.least), range_.most);
  bubble_->setAt({slider_->getThumbSpritePoint().x, slider_->size().h + D(2)});
  if (std::exchange(amount, now) == now) return;
  const float room = bubble_->size().w - D(4);
  amountText_->setFontSize(D(9));
  amountText_->setText(told(now));
  if (const float width = amountText_->size().w; width > room) amountText_->setFontSize(D(9) * room / width);

  const Cost cost = costOf(now), owned = this->owned();
  const auto tell = [](NumberSlot* slot, int64_t cost, int64_t owned) {
    slot->setText(fmt("%d", cost), cost > owned ? Color{255, 0, 0} : white);
    return cost > owned;
  };
  coinsShort = tell(coins_, cost.coins, owned.coins);
  pointsShort = tell(points_, cost.points, owned.points);
}

void AmountView::confirm(int amount) {
  Ref<Node> keep(this);
  remove();
  chosen_(amount);
}
