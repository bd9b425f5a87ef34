/*
 * Plays a fixed show that the constructor starts at once: a counter, two blades and a burst run
 * side by side without knowing of each other, and only their times keep them in step. The second
 * blade carries the end and calls stopped after about three seconds. The layer does not remove
 * itself; that is left to whoever listens.
 */
#include "battle/view/sweep_animation.h"

#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "engine/text/digits.h"
#include "support/layout.h"

using namespace eng;

RSweepAnimation::RSweepAnimation(int count) : Modal(-1000, 255) {
  addCounter(count);
  addBlades();
  addBurst();
  sound::effect("audio/saodang.mp3");
  takeKeys(true);
}

void RSweepAnimation::addCounter(int count) {
  put(this, picture("title_sweep_count.png"), {.at = DP(155, 460), .anchor = {1, .5f}});
  auto* counter = put(this, digits(fmt("1:%d", count), "other/toll_max_star_number.png", DS(8, 11.5f)),
                      {.at = DP(166, 460), .anchor = {0, .5f}});
  // Spreads the count over three seconds, so count must be above zero. With 5 it ticks every .6 s
  // and shows 5:5 at 2.4 s; later ticks change nothing.
  counter->every("count", 3.f / float(count), [=, now = 1](float) mutable {
    if (now < count) counter->setText(fmt("%d:%d", ++now, count));
  });
}

// Two blades meet in the middle, whirl away, come back, and cross.
void RSweepAnimation::addBlades() {
  const Size window = CCPDefine::getWindowSize();
  // Two half turns, one going and one coming back, leave a blade as it first stood.
  const auto whirl = [](float seconds, float scale, Action fade) {
    return all(turnBy(seconds, -180), scaleTo(seconds, scale), std::move(fade));
  };
  // The blades start 160 units outside and move 320, so in a window 320 units wide both stop in
  // the middle. The last 520 go on in the same direction, so they cross and leave by the far side.
  const auto way = [&](float side) {
    return seq(delay(.3f), bounceOut(moveBy(.3f, DP(320 * side, 0))), delay(.2f), whirl(.3f, .35f, fadeOut(.3f)),
               delay(1.2f), whirl(.1f, 1, fadeIn(.1f)), delay(.5f), moveBy(.15f, DP(520 * side, 0)));
  };
  put(this, picture("battle_ui/sweep1.png"), {.at = {window.w + D(160), window.h / 2}, .anchor = {.32f, -.1f}})
      ->run(way(-1));
  // Only this blade reports the end, so it comes once. The lambda reads stopped when it runs,
  // which lets the caller set it after construction.
  put(this, picture("battle_ui/sweep2.png"), {.at = {-D(160), window.h / 2}, .anchor = {.68f, 1.1f}})
      ->run(seq(way(1), Call<void()>{this, [this] { stopped(); }}));
}

void RSweepAnimation::addBurst() {
  // Appears at .8 s, when the blades begin to whirl away, and goes at 1.1, when the frames below
  // take over.
  put(this, picture("sweep_animation_back.png"), {.at = middle(), .z = 2, .scale = 2.5f, .hidden = true})
      ->run(seq(delay(.8f), show(), all(turnBy(.3f, -360), scaleBy(.3f, .5f)), removeSelf()));
  Frames frames;
  // The first three frames go round three times before the rest: 15 frames of .1 s, from 1.1 to
  // 2.6 s.
  for (int frame : {1, 2, 3, 1, 2, 3, 1, 2, 3, 4, 5, 6, 7, 8, 9})
    frames.add(fmt("sweep_animation_%02d.png", frame), .1f);
  put(this, picture("sweep_animation_01.png"), {.at = middle(), .z = 2, .hidden = true})
      ->run(seq(delay(1.1f), show(), play(frames), removeSelf()));
}
