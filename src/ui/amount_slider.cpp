/*
 * Wraps a TSlider so that it yields whole steps within a range. The end buttons and outside
 * callers only move the track through set(); slid() hears of the change, works out the number,
 * moves the bubble and tells the owner when the number is a new one.
 */
#include "ui/amount_slider.h"

#include "engine/core/text.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/slider.h"

#include <algorithm>

using namespace eng;

AmountSlider::AmountSlider(Range range, Call<void(int)> changed) : range_(range), changed_(std::move(changed)) {
  setSize(DS(240, 22));
  setAnchor({.5f, .5f});
  track_ =
      put(this, TSlider::create("exp/report_exp_slot.png", "exp/stren_slider_progress.png", "exp/stren_slider.png"),
          {.at = middle()});
  track_->setProgressSpriteOffset(DP(7, 1.5f));
  track_->setProressBgOffset(int(D(7)));
  track_->setMinimumValue(float(range.least));
  track_->setMaximumValue(float(range.most));
  bubble_ = put(track_, picture("stren_level_bg.png"), {.anchor = {.5f, 0}});
  text_ = put(bubble_, text("", D(9)), {.at = bubble_->middle() + DP(0, 2), .color = Color{110, 50, 20}});
  // Hooked up after the bubble and its text exist, as slid() uses both.
  track_->onChange({this, &AmountSlider::slid});
  const auto button = [this](const char* face, float x, int way) {
    put(this, LButton::create(face), {.at = {x, size().h / 2}})->setTarget(this, [this, way] {
      const int next = amount_ + way * range_.step;
      if (next >= range_.least && next <= range_.most) set(next);
    });
  };
  button("menu_reduce.png", D(20), -1);
  button("menu_add.png", size().w - D(20), 1);
}

void AmountSlider::set(int amount) { track_->setValue(float(amount)); }

void AmountSlider::setBubble(std::string_view text) {
  const float room = bubble_->size().w - D(4);
  // Back to full size before measuring, or a text once shrunk would stay small.
  text_->setFontSize(D(9));
  text_->setText(text);
  if (const float width = text_->size().w; width > room) text_->setFontSize(D(9) * room / width);
}

// The thumb may stand between two numbers, or below the least one, where there is only that.
void AmountSlider::slid() {
  // With Range{10, 500, 10}, 237.6 becomes 230, while 7 becomes 0 and is raised to 10.
  const int now = std::min(std::max(int(track_->getValue()) / range_.step * range_.step, range_.least), range_.most);
  bubble_->setAt({track_->getThumbSpritePoint().x, track_->size().h + D(2)});
  // amount_ starts at -1, so that a first number of 0 is told as well.
  if (std::exchange(amount_, now) == now) return;
  setBubble(fmt("%d", now));
  changed_(now);
}
