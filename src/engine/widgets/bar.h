#pragma once
#include "engine/draw/sprite.h"

namespace eng {

// A picture shown from 0 to 100 percent. origin is the fixed point (0 to 1 of the picture), grow the axes that change.
class Bar : public Sprite {
public:
  explicit Bar(Ref<Frame> frame);
  Vec origin{0, 0.5f}, grow{1, 0};
  void setPercent(float percent);
  float percent() const { return percent_; }

protected:
  void draw(Painter& painter) override;

private:
  float percent_ = 100;
};
Ref<Bar> bar(std::string_view picture);

} // namespace eng
