/*
 * Draws the part of a picture that a percentage leaves over. Setting the percentage only stores a
 * clamped value; each draw then cuts the picture's rectangle from it, using origin and grow.
 */
#include "engine/widgets/bar.h"

#include "engine/core/clock.h"

#include <algorithm>

namespace eng {

Bar::Bar(Ref<Frame> frame) : Sprite(std::move(frame)) {}

void Bar::setPercent(float percent) { percent_ = percent > 0 ? std::min(percent, 100.f) : 0; }

void Bar::draw(Painter& painter) {
  if (!frame()) return;
  Rect all = part();
  float left = 1 - percent_ / 100;
  Size cut{all.w * grow.x * left, all.h * grow.y * left};
  // Of 200 points at 25 percent cut.w is 150: origin.x 0 shows 0 to 50, origin.x 1 shows 150 to
  // 200.
  Rect box{cut.w * origin.x, cut.h * origin.y, all.w - cut.w, all.h - cut.h}; // in the node, from the lower left
  Rect shown{flippedX() ? all.w - box.x - box.w : box.x, flippedY() ? box.y : all.h - box.y - box.h, box.w, box.h};
  paint(painter, *frame(), {all.x + shown.x, all.y + shown.y, box.w, box.h}, box, blend(), {flippedX(), flippedY()});
}

Ref<Bar> bar(std::string_view picture) {
  auto frame = findPicture(picture);
  if (!frame) log("widgets", Warning, "no picture %s", picture);
  return make<Bar>(std::move(frame));
}

} // namespace eng
