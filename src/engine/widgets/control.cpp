#include "engine/widgets/control.h"

namespace eng {

Control::Control() {
  setAnchor({0.5f, 0.5f});
  setTintable(true);
  takeTouches({.priority = -128, .swallow = true});
}

void Control::changed() {
  Ref<Control> self(this);
  for (auto& target : std::vector(targets_)) target(this); // a target may add others or call this again
}

bool Control::ccTouchBegan(const Touch& touch) { return enabled_ && hit(touch.at); }

} // namespace eng
