/*
 * Moves a content node inside a clipped view: it follows the finger, coasts after a throw and
 * glides back within its bounds. Touch moves and frames go through step to setOffset, which places
 * the content and then calls onScroll. motion_ tells update what to do in a frame; frames are
 * asked for when a touch or a glide begins and given up once nothing moves.
 */
#include "engine/widgets/scroll.h"

#include <algorithm>
#include <cmath>

namespace eng {
namespace {

constexpr float jitter = 4;     // points by which a resting finger may move
constexpr float past = 1.f / 3; // of its way the content follows the finger beyond an end
constexpr float glideTime = 0.15f, coasting = 0.95f, slowest = 1;

float length(Vec way) { return std::hypot(way.x, way.y); }

// Where a finger that has moved by step takes an offset whose bounds are low and high.
float followed(float offset, float step, float low, float high) {
  float end = std::clamp(offset, low, high);
  // Beyond an end the offset is a third of the finger's way, so it is first stretched back. With
  // high 0, offset 10 and step 6 the finger is at 30 + 6 = 36, and the result is 12.
  float finger = end + (offset - end) / past + step;
  end = std::clamp(finger, low, high);
  return end + (finger - end) * past;
}

} // namespace

Scroll::Scroll(Size view, Ref<Node> content) : content_(content ? std::move(content) : make<Node>()) {
  Node::setSize(view);
  setClip(true);
  takeTouches({.priority = -128, .list = true});
  content_->anchorPlaces(false);
  add(content_);
}

Vec Scroll::minOffset() const { return {size().w - contentSize().w, size().h - contentSize().h}; }

// Content smaller than the view rests at the left and hangs from the top.
Vec Scroll::held(Vec offset) const {
  // In a view 300 high, a content of 500 gives least.y -200 and a range from -200 to 0. A content
  // of 200 gives 100, and the range shrinks to that one place.
  Vec least = minOffset();
  if (direction & Horizontal) offset.x = std::clamp(offset.x, std::min(least.x, 0.f), 0.f);
  if (direction & Vertical) offset.y = std::clamp(offset.y, least.y, std::max(least.y, 0.f));
  return offset;
}

void Scroll::setOffset(Vec offset, bool animated) {
  if (animated) {
    motion_ = Motion::Gliding;
    from_ = this->offset();
    target_ = offset;
    gone_ = 0;
    everyFrame(true);
    return;
  }
  // The flag is used up before onScroll runs, so a setOffset made inside that callback counts as
  // set by code and stops the motion.
  if (!std::exchange(stepping_, false)) motion_ = Motion::None; // set by code
  content_->setAt(offset);
  onScroll(this);
}

void Scroll::step(Vec offset) {
  stepping_ = true;
  setOffset(offset, false);
  stepping_ = false;
}

bool Scroll::isMoved() const { return moved || (motion_ == Motion::Coasting && rushes(length(speed_))); }

bool Scroll::ccTouchBegan(const Touch& touch) {
  if (finger != -1 || !hit(touch.at)) return false;
  finger = touch.finger;
  dragging = true;
  moved = false;
  lastPoint = fromWorld(touch.at);
  lastStep = {};
  fingerSpeed_ = {};
  motion_ = Motion::None;
  everyFrame(true);
  return true;
}

void Scroll::ccTouchMoved(const Touch& touch) {
  if (touch.finger != finger || !draggable) return;
  Vec point = fromWorld(touch.at);
  // lastPoint stays as it was, so slow drifting adds up until it passes the limit; after that
  // every move counts.
  if (!moved && length(point - lastPoint) <= jitter) return;
  moved = true;
  lastStep = point - lastPoint;
  lastPoint = point;
  Vec way{direction & Horizontal ? lastStep.x : 0, direction & Vertical ? lastStep.y : 0};
  fingerSpeed_.move(way);
  if (way == Vec{}) return;
  // Infinite offsets come back as the bounds. An axis outside direction keeps its infinities and
  // is not limited.
  Vec low = held({-INFINITY, -INFINITY}), high = held({INFINITY, INFINITY}), now = offset();
  Vec next =
      bounces ? Vec{followed(now.x, way.x, low.x, high.x), followed(now.y, way.y, low.y, high.y)} : held(now + way);
  step({way.x == 0 ? now.x : next.x, way.y == 0 ? now.y : next.y}); // an axis that rests keeps its exact value
}

void Scroll::ccTouchEnded(const Touch& touch) {
  if (touch.finger == finger) letGo(true);
}

void Scroll::ccTouchCancelled(const Touch& touch) {
  if (touch.finger == finger) letGo(false);
}

void Scroll::letGo(bool coasts) {
  finger = -1;
  dragging = false;
  speed_ = std::exchange(moved, false) ? throwSpeed() : Vec{};
  if (coasts && length(speed_) >= slowest) motion_ = Motion::Coasting;
  else if (Vec inside = held(offset()); inside != offset()) setOffset(inside, true);
}

void Scroll::update(float dt) {
  if (dragging) return fingerSpeed_.frame();
  if (motion_ == Motion::Coasting) {
    Vec next = offset() + speed_, inside = held(next);
    // The speed is per frame and ignores dt. A throw of 10 falls below slowest after 45 frames.
    speed_ = speed_ * coasting;
    step(bounces ? next : inside);
    if (motion_ != Motion::Coasting) return; // onScroll has moved it elsewhere
    if (inside == next && length(speed_) >= slowest) return;
    motion_ = Motion::None;
    if (inside != offset()) setOffset(inside, true);
  } else if (motion_ == Motion::Gliding) {
    gone_ += dt;
    bool over = gone_ >= glideTime;
    // Cleared before the step, so that a glide started by onScroll is not wiped out afterwards.
    if (over) motion_ = Motion::None;
    step(over ? target_ : from_ + (target_ - from_) * (gone_ / glideTime));
  } else {
    everyFrame(false);
  }
}

void Scroll::onExit() {
  // Noted before the fields are reset: a glide jumps to its target, a held or coasting content to
  // the nearest place within bounds.
  bool gliding = motion_ == Motion::Gliding, held = finger != -1 || motion_ == Motion::Coasting;
  finger = -1;
  dragging = moved = false;
  if (gliding) setOffset(target_);
  else if (held) setOffset(this->held(offset()));
  Layer::onExit();
}

} // namespace eng
