/*
 * Lets one finger at a time carry an object from place to place. A touch stores its place in
 * source_ and, if the object there may move, the object in carried_; moves shift it and light up
 * the place that would take it. The release swaps the entries in places_, sends the objects to
 * their places and only then calls exchanged or tapped. Leaving the stage drops the touch and
 * tells nobody.
 */
#include "ui/change_queue.h"

#include "support/layout.h"

#include <algorithm>

using namespace eng;

enum { GroundZ = 1, ObjectZ, GlowZ, CarriedZ = 99 };

WChangeQueueLayer::WChangeQueueLayer(Rect room) : room_(room) { takeTouches({.priority = -128, .swallow = true}); }

void WChangeQueueLayer::setQueueObjects(std::vector<WQueueObjectInfo> places) {
  clear();
  source_ = -1;
  places_ = std::move(places);
  for (int i = 0; i < placeCount(); i++) {
    put(this, places_[i].ground, {.at = places_[i].at + DP(-.5f, 3), .z = GroundZ});
    putObject(i);
  }
}

void WChangeQueueLayer::putObject(int place) {
  const auto& [object, fixed, closed, ground, at, scale] = places_[place];
  if (!object) return;
  object->setScale(scale);
  put(this, object, {.at = at, .anchor = {.5f, .5f}, .z = ObjectZ});
}

void WChangeQueueLayer::replaceQueueObjectAtIndex(int place, Ref<Sprite> object, bool closed) {
  auto& changed = places_[place];
  if (changed.object) changed.object->remove();
  changed.object = std::move(object);
  // The new object can be picked up, even where the old one was fixed.
  changed.fixed = false;
  changed.closed = closed;
  putObject(place);
}

// Only what travels with an object changes sides; ground, position and scale stay with the place.
void WChangeQueueLayer::swapObjects(int a, int b) {
  std::swap(places_[a].object, places_[b].object);
  std::swap(places_[a].fixed, places_[b].fixed);
  std::swap(places_[a].closed, places_[b].closed);
}

void WChangeQueueLayer::exchangeQuenObject(int a, int b) {
  if (a < 0 || b < 0 || a == b) return;
  swapObjects(a, b);
  for (int place : {a, b})
    if (auto& object = places_[place].object) {
      // A move still running would carry the object on to its former place.
      object->stopActions();
      object->setAt(places_[place].at);
      object->setScale(places_[place].scale);
    }
}

int WChangeQueueLayer::placeAt(Vec world) const {
  auto place = std::ranges::find_if(places_, [&](auto& one) { return one.ground->hit(world); });
  return place == places_.end() ? -1 : int(place - places_.begin());
}

int WChangeQueueLayer::target() const {
  // The object's middle decides, not the finger, which may be outside the room that holds the
  // object.
  const int place = placeAt(toWorld(carried_->at()));
  return place < 0 || places_[place].closed ? -1 : place;
}

// Carrying.

bool WChangeQueueLayer::ccTouchBegan(const Touch& touch) {
  if (source_ >= 0) return false; // another finger carries something
  const int place = placeAt(touch.at);
  if (place < 0) return false;
  const auto& [object, fixed, closed, ground, at, scale] = places_[place];
  moved_ = false;
  if (object && !fixed) {
    if (object->actions() > 0) return false; // on its way to this place
    carried_ = object.get();
    object->setZ(CarriedZ);
    if (getTouchedObjectScaleValue() != 1) object->run(scaleTo(.1f, getTouchedObjectScaleValue()));
  } else if (getTouchEffectInEmptyObject()) {
    touched_.darkenAll(ground.get());
  }
  source_ = place;
  return true;
}

void WChangeQueueLayer::ccTouchMoved(const Touch& touch) {
  if (source_ < 0) return;
  // The touch began on an empty or fixed place, so only the darkening follows the finger.
  if (!carried_) {
    const bool inside = placeAt(touch.at) == source_;
    if (!inside) touched_.lighten();
    else if (getTouchEffectInEmptyObject() && !touched_.on()) touched_.darkenAll(places_[source_].ground.get());
    return;
  }
  // Adds the finger's way to the place, so the object does not jump to the finger: from a place at
  // (100, 200), a way of (40, 0) gives (140, 200).
  const Vec way = fromWorld(touch.at) - fromWorld(touch.start), at = places_[source_].at + way;
  // Stays true once set, so a finger that comes back to its start makes no tap.
  moved_ |= std::hypot(way.x, way.y) > D(5);
  carried_->setAt({std::clamp(at.x, room_.x, room_.x + room_.w), std::clamp(at.y, room_.y, room_.y + room_.h)});
  showTarget(moved_ ? target() : -1);
}

void WChangeQueueLayer::ccTouchEnded(const Touch& touch) {
  if (source_ < 0) return;
  // Cleared before the callbacks, which thus find no touch in progress.
  const int from = std::exchange(source_, -1);
  touched_.lighten();
  showTarget(-1);
  if (!carried_) {
    if (placeAt(touch.at) == from) tapped(from);
    return;
  }
  // Has to be asked while carried_ is still set, because target() reads its position.
  const int to = target();
  const bool changes = to >= 0 && to != from;
  carried_->stopActions();
  carried_->setZ(ObjectZ);
  carried_ = nullptr;
  if (changes) {
    swapObjects(from, to);
    settle(to);
  }
  settle(from);
  // An object that was moved but not exchanged returns without a call.
  if (changes) exchanged(from, to);
  else if (!moved_) tapped(from);
}

// An object goes to its place.
void WChangeQueueLayer::settle(int place) {
  const auto& [object, fixed, closed, ground, at, scale] = places_[place];
  if (!object) return;
  const Vec way = at - object->at();
  // The time grows with the distance: 600 units take 0.2 seconds. Until the object arrives,
  // ccTouchBegan() does not pick it up.
  const float seconds = std::hypot(way.x, way.y) / 3000;
  object->run(all({moveTo(seconds, at), scaleTo(seconds, scale)}));
}

void WChangeQueueLayer::showTarget(int place) {
  // Moves within the same place keep the glow and its fading instead of starting it again.
  if (place == glowing_) return;
  glowing_ = place;
  if (glow_) glow_->remove();
  if (place < 0 || place == source_) return;
  const auto& ground = *places_[place].ground;
  const Size size{ground.size().w * ground.scale() + D(10), ground.size().h * ground.scale() + D(18)};
  glow_ = put(this, slice("guide_light_frame.png", size), {.at = places_[place].at, .z = GlowZ});
  glow_->run(forever(seq(fadeTo(.4f, 150), fadeTo(.4f, 255))));
}

// Whoever leaves the screen with a finger on it finds everything in its place again.
void WChangeQueueLayer::onExit() {
  if (carried_) {
    // Set at once, without actions, and while source_ still names the place to return to.
    carried_->stopActions();
    carried_->setZ(ObjectZ);
    carried_->setAt(places_[source_].at);
    carried_->setScale(places_[source_].scale);
    carried_ = nullptr;
  }
  source_ = -1;
  touched_.lighten();
  showTarget(-1);
  Layer::onExit();
}
