// Actions on what pictures show.
#include "engine/draw/sprite.h"
#include "engine/scene/steps.h"
#include "engine/widgets/bar.h"

namespace eng {
namespace {

struct Film {
  Frames frames;
  Weak<Sprite> sprite{};
  size_t shown = size_t(-1);

  void begin(Node& node) {
    sprite = as<Sprite>(&node);
    // Forgets the last frame, so a repeated run sets its first one again.
    shown = size_t(-1);
  }
  void show(Node&, float p) {
    auto& entries = frames.entries();
    if (entries.empty()) return;
    // Spends the elapsed seconds frame by frame: with frames of 0.1 s and 0.15 elapsed, the first
    // is passed, 0.05 is left and now is 1. The last frame is never passed.
    size_t now = 0;
    if (p >= 1) now = entries.size() - 1;
    else
      for (double left = double(p) * frames.length();
           now + 1 < entries.size() && left + tolerance >= entries[now].seconds; ++now)
        left -= entries[now].seconds;
    if (now == shown || !sprite) return;
    shown = now;
    sprite->setFrame(entries[now].frame);
  }
};

struct Fill {
  float end;
  float start = -1; // -1: from the present value
  float from = 0;
  void begin(Node& node) {
    // The present value is read as the run begins, not when the action is made.
    if (auto* bar = as<Bar>(&node)) from = start < 0 ? bar->percent() : start;
  }
  void show(Node& node, float p) {
    // At p 1 end itself is set, free of rounding.
    if (auto* bar = as<Bar>(&node)) bar->setPercent(p == 1 ? end : from + (end - from) * p);
  }
};

} // namespace

Action play(Frames frames) {
  // Read before frames is moved from.
  double length = frames.length();
  return timed(length, Film{std::move(frames)});
}
Action fillTo(float seconds, float percent) { return timed(std::max(seconds, 0.0f), Fill{percent}); }
Action fillFromTo(float seconds, float from, float percent) {
  return timed(std::max(seconds, 0.0f), Fill{percent, from});
}

} // namespace eng
