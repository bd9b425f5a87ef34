#pragma once
// Places among which a finger moves what stands there: pick an object up, and let it go over another place, whose
// object comes back in exchange. The place that would take it glows meanwhile; let go elsewhere, it returns.
//
//   auto* queue = put(this, make<WChangeQueueLayer>(room));
//   queue->setQueueObjects({{.object = card, .ground = picture("none_card_slot_small.png"), .at = DP(58, 210)}, …});
//   queue->exchanged = {this, &Board::move}; // the places' numbers; they have changed already
//   queue->tapped = {this, &Board::showHero};
#include "engine/draw/sprite.h"
#include "support/property.h"
#include "ui/darkening.h"

#include <vector>

struct WQueueObjectInfo {
  eng::Ref<eng::Sprite> object{}; // none in an empty place
  bool fixed = false;             // the object cannot be picked up
  bool closed = false;            // nothing can be let go here
  // These belong to the place.
  eng::Ref<eng::Sprite> ground{}; // where it is touched
  eng::Vec at;
  float scale = 1; // of an object that rests here
};

class WChangeQueueLayer : public eng::Layer {
public:
  eng::Call<void(int from, int to)> exchanged;
  eng::Call<void(int place)> tapped; // an object, or an empty place

  explicit WChangeQueueLayer(eng::Rect room); // that the middle of a carried object does not leave
  PROP(float, TouchedObjectScaleValue, 1)     // of a carried object
  PROP(bool, TouchEffectInEmptyObject)        // places whose object cannot be picked up show that they are touched

  void setQueueObjects(std::vector<WQueueObjectInfo> places); // in place of all others
  int placeCount() const { return int(places_.size()); }
  const WQueueObjectInfo& getQueueObjectAtIndex(int place) const { return places_[place]; }
  void replaceQueueObjectAtIndex(int place, eng::Ref<eng::Sprite> object, bool closed); // keeps the ground
  void exchangeQuenObject(int a, int b);                                                // at once, and tells nobody

  void onExit() override;
  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchMoved(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch& touch) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

private:
  int placeAt(eng::Vec world) const; // -1: none
  int target() const;                // of the carried object; -1: it returns
  void swapObjects(int a, int b);
  void putObject(int place);
  void settle(int place);
  void showTarget(int place);

  eng::Rect room_;
  std::vector<WQueueObjectInfo> places_;
  int source_ = -1; // of the touch; -1 without one
  eng::Weak<eng::Sprite> carried_;
  bool moved_ = false; // farther than a tap
  Darkening touched_;
  eng::Weak<eng::Node> glow_;
  int glowing_ = -1;
};
