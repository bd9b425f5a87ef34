/*
 * Draws a slider that can be dragged and a plain stretched bar. In TSlider a touch is turned into
 * a value, setValue() clamps it, has layOut() place the thumb and tells the targets, and visit()
 * cuts the filling to the thumb's place at each painting. Changes of the range go through
 * setValue() too, so the value stays inside it.
 */
#include "ui/slider.h"

#include <algorithm>

using namespace eng;

Ref<TSlider> TSlider::create(std::string_view background, std::string_view progress, std::string_view thumb) {
  return make<TSlider>(picture(background), picture(progress), picture(thumb));
}

TSlider::TSlider(Ref<Sprite> background, Ref<Sprite> progress, Ref<Sprite> thumb) {
  const Size track = background->size(), knob = thumb->size();
  setSize({std::max(track.w, knob.w), std::max(track.h, knob.h)});
  const float middle = size().h / 2;
  background_ = put(this, background, {.at = {size().w / 2, middle}});
  progress_ = put(this, progress, {.at = {0, middle}, .anchor = {0, .5f}});
  thumb_ = put(this, thumb, {.at = {0, middle}});
  layOut();
}

void TSlider::layOut(float seconds) {
  const float way = background_->size().w - 2 * inset_;
  // On a track of 200 with an inset of 10, value 1 between 0 and 4 lies at 10 + 180 / 4 = 55.
  const Vec at{inset_ + way * (value_ - minimum_) / (maximum_ - minimum_), thumb_->at().y};
  thumb_->stopActions();
  if (seconds > 0) thumb_->run(moveTo(seconds, at));
  else thumb_->setAt(at);
}

// The filling ends under the thumb, also on its way.
void TSlider::visit(Painter& painter) {
  progress_->setPart({0, 0, thumb_->at().x, progress_->pictureSize().h});
  Control::visit(painter);
}

void TSlider::setValue(float value, float seconds) {
  value_ = std::clamp(value, minimum_, maximum_);
  layOut(seconds);
  changed();
}

void TSlider::setMinimumValue(float minimum) {
  minimum_ = minimum;
  // Equal ends are parted too, as layOut() divides by their distance. A minimum of 5 over a
  // maximum of 1 makes the range 5 to 6.
  if (minimum >= maximum_) maximum_ = minimum + 1;
  setValue(value_);
}

void TSlider::setMaximumValue(float maximum) {
  maximum_ = maximum;
  if (maximum <= minimum_) minimum_ = maximum - 1;
  setValue(value_);
}

void TSlider::setProressBgOffset(int inset) {
  inset_ = float(inset);
  layOut();
}

void TSlider::setProgressSpriteOffset(Vec offset) { progress_->setAt(progress_->at() + offset); }

void TSlider::enable(bool enabled) {
  Control::enable(enabled);
  // Drops a thumb that is being held, so further moves of that finger do nothing.
  if (!enabled) letGo();
  thumb_->setOpacity(enabled ? 255 : 128);
}

// The thumb may stand out at both ends. A second finger does not get it.
bool TSlider::ccTouchBegan(const Touch& touch) {
  const float beside = thumb_->size().w / 2;
  if (selected || !enabled() || !reachable(touch.at) ||
      !Rect{-beside, 0, size().w + 2 * beside, size().h}.has(fromWorld(touch.at)))
    return false;
  selected = true;
  thumb_->setColor({166, 166, 166});
  ccTouchMoved(touch);
  return true;
}

void TSlider::ccTouchMoved(const Touch& touch) {
  if (!selected) return;
  const float way = background_->size().w - 2 * inset_;
  // The reverse of layOut(). An inset that uses up the track leaves no way to divide by.
  if (way > 0) setValue(minimum_ + (maximum_ - minimum_) * (fromWorld(touch.at).x - inset_) / way);
}

void TSlider::letGo() {
  selected = false;
  thumb_->setColor(white);
}

void TSlider::onExit() {
  letGo(); // the end of the touch will not be heard
  Control::onExit();
}

ZProgressTimer::ZProgressTimer(std::string_view picture, float fullWidth) : Slice(nullptr), fullWidth_(fullWidth) {
  setPicture(picture);
  setAnchor({});
  setPercentage(100);
}

// 25 of a full width of 200 gives 50; values are not clamped.
void ZProgressTimer::setPercentage(float percentage) { setSize({fullWidth_ * percentage / 100, pictureSize().h}); }
