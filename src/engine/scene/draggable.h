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

} // namespace eng
