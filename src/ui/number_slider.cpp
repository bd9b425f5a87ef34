/*
 * Joins a track and two step buttons into a chooser of whole numbers. The track itself holds the
 * value: slideTo() limits what the buttons and callers ask for, and slid() hears of changes, then
 * either corrects a value below the least or tells the delegate.
 */
#include "ui/number_slider.h"

#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/slider.h"

#include <algorithm>

using namespace eng;

LSlider::LSlider() {
  setSize(picture("exp/number_box_bg.png")->size());
  track_ = put(this, TSlider::create("exp/number_line_bg.png", "exp/number_line.png", "picker_handgrip.png"),
               {.at = {size().w / 2, size().h / 2 + D(1)}});
  track_->setProressBgOffset(int(D(8)));
  track_->onChange({this, &LSlider::slid});
  setSliderMax(0);
  addButton("menu_reduce.png", -D(13), -1);
  addButton("menu_add.png", size().w + D(13), 1);
}

void LSlider::addButton(const char* picture, float x, int direction) {
  auto* button = put(this, LMenu::create(picture), {.at = {x, size().h / 2 + D(1)}, .z = 2});
  auto step = [=, this] { slideTo(getSlider() + direction * getCellSize(), .1f); };
  // A finger that slides off the button brings no tap to stop the timer, so the timer ends itself.
  auto hold = [=, this] {
    if (button->getTouchState() == Highlighted) step();
    else stopTimer("hold");
  };
  button->setTarget(
      this, [=, this] { every("hold", .1f, hold, .3f); }, TouchBegin);
  button->setTarget(this, [=, this] {
    stopTimer("hold");
    step();
  });
}

void LSlider::setSliderMax(int maximum) {
  maximum_ = std::max(maximum, 0);
  track_->enable(maximum_ > 0);
  // The track gets a range of at least 1 even when there is nothing to choose; it is disabled
  // then.
  track_->setMaximumValue(float(std::max(maximum_, 1)));
}

int LSlider::getSlider() const { return int(track_->getValue()); }

void LSlider::slideTo(int value, float seconds) {
  // A least above the maximum gives way to it: with 5 and 3 the value is 3. std::clamp needs its
  // bounds in order.
  track_->setValue(float(std::clamp(value, std::min(getSliderMin(), maximum_), maximum_)), seconds);
}

// The thumb may stand between two values, but not before the least.
void LSlider::slid() {
  // getSlider() cuts off the fraction, so with a least of 1 a thumb at 0.6 counts as 0 and goes to
  // 1.
  if (getSlider() < std::min(getSliderMin(), maximum_)) setSlider(getSliderMin());
  else delegate_.tell(&LSliderDelegate::sliderChanged);
}
