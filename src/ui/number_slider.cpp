#include "ui/number_slider.h"

#include "engine/scene/action.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/progress_view.h"

#include <algorithm>
#include <numbers>

using namespace eng;

LSlider::LSlider() {
  setSize(picture("exp/number_box_bg.png")->size());
  const float middle = size().h / 2 + D(1);
  bar_ =
      put(this, LProgressView::create("exp/number_line_bg.png", "exp/number_line.png"), {.at = {size().w / 2, middle}});
  handle_ = put(bar_, picture("picker_handgrip.png"), {.at = {0, bar_->size().h / 2 + D(1)}});
  setSliderMax(0);
  button("menu_reduce.png", -D(13), -1);
  button("menu_add.png", size().w + D(13), 1);
  takeTouches({.priority = -128});
  everyFrame(true);
}

LMenu* LSlider::button(const char* picture, float x, int direction) {
  auto* button = put(this, LMenu::create(picture), {.at = {x, size().h / 2 + D(1)}, .z = 2});
  auto hold = [=, this] {
    if (button->getTouchState() == Highlighted) step(direction);
    else stopTimer("hold");
  };
  button->setTarget(
      this, [=, this] { every("hold", .1f, hold, .3f); }, TouchBegin);
  button->setTarget(this, [=, this] {
    stopTimer("hold");
    step(direction);
  });
  return button;
}

void LSlider::setDelegate(LSliderDelegate* delegate) {
  delegate_ = {};
  delegate_.add(delegate);
}

// The ends of the bar are round.
float LSlider::lowest() const { return D(2) + handle_->size().w / 2 / std::numbers::sqrt2_v<float>; }
float LSlider::highest() const { return bar_->size().w - D(1.5f) - lowest(); }

float LSlider::placeOf(int value) const {
  const float part = maximum_ > 0 ? std::clamp(float(value) / float(maximum_), 0.f, 1.f) : 0;
  return lowest() + part * (highest() - lowest());
}

void LSlider::glideTo(int value, float seconds) {
  handle_->stopActions();
  handle_->run(moveTo(seconds, {placeOf(value), handle_->at().y}));
}

void LSlider::tell(int value) {
  value_ = value;
  delegate_.tell(&LSliderDelegate::sliderChanged);
}

void LSlider::setSlider(int value) {
  handle_->stopActions();
  handle_->setAt({placeOf(value), handle_->at().y});
  tell(value);
}

void LSlider::setSliderMax(int maximum) {
  maximum_ = maximum;
  handle_->stopActions();
  handle_->setAt({placeOf(value_), handle_->at().y});
}

void LSlider::step(int direction) {
  const int value = std::min(std::max({value_ + direction * getCellSize(), getSliderMin(), 0}), std::max(maximum_, 0));
  glideTo(value, .1f);
  tell(value);
}

bool LSlider::ccTouchBegan(const Touch& touch) {
  const Vec point = bar_->fromWorld(touch.at);
  const Size handle = handle_->size();
  if (finger_ != -1 || maximum_ <= 0 || !reachable(touch.at) ||
      !Rect{0, handle_->at().y - handle.h / 2, bar_->size().w, handle.h}.has(point))
    return false;
  finger_ = touch.finger;
  follow(touch);
  return true;
}

void LSlider::ccTouchMoved(const Touch& touch) { follow(touch); }

void LSlider::ccTouchEnded(const Touch& touch) {
  finger_ = -1;
  follow(touch);
}

void LSlider::ccTouchCancelled(const Touch&) { finger_ = -1; }

// The handle stays under the finger, between two values, too.
void LSlider::follow(const Touch& touch) {
  if (maximum_ <= 0) return;
  const float x = std::clamp(bar_->fromWorld(touch.at).x, lowest(), highest());
  const int value = int((x - lowest()) / (highest() - lowest()) * float(maximum_));
  if (value < getSliderMin()) return setSlider(getSliderMin());
  handle_->stopActions();
  handle_->setAt({x, handle_->at().y});
  tell(value);
}

void LSlider::update(float) { bar_->setProgress(handle_->at().x / bar_->size().w, false); }
