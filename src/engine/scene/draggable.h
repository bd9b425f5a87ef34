#pragma once
#include "engine/scene/node.h"

namespace eng {

// Something whose content follows a finger. A touch on content that moves taps nothing there: it only stops or pulls
// it.
class Draggable {
public:
  virtual ~Draggable() = default;
  // While a finger moves it, until the end of that touch is heard, and while it moves fast by itself.
  virtual bool isMoved() const = 0;
  static bool drags(const Node* node); // whether a node lies on one that is moved
  static bool rushes(float speed);     // too fast to aim at what lies on it; in points a frame
};

// How fast a finger moves, in points a frame. One that rests before it lets go throws nothing.
class FingerSpeed {
public:
  void move(Vec step) { sinceFrame_ += step; }
  void frame(); // once each frame
  Vec now() const { return sinceFrame_ != Vec{} ? sinceFrame_ : lastFrame_; }

private:
  Vec sinceFrame_, lastFrame_;
  int still_ = 0; // frames without a move; one or two may be the touch screen's pace
};

} // namespace eng
