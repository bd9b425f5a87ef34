/*
 * Builds the emblem from nine hidden pictures and plays it in as one timed sequence.
 * getAnimation() returns that sequence for the box to run; its steps only start actions on the
 * parts, so these overlap and the sequence goes on without waiting for them.
 */
#include "app/logo_box.h"

#include "engine/core/text.h"
#include "engine/draw/particles.h"
#include "support/layout.h"

using namespace eng;

LogoBox::LogoBox() {
  // One row for each part, in the order of parts_ and of the picture files, which count from 1.
  // Anchors outside 0 to 1 put the point from which a part grows outside its picture.
  const struct {
    Vec at, anchor;
    int z;
  } places[] = {{{-65, -3}, {.5f, .5f}, 3},
                {{57.5f, 7}, {.5f, .5f}, 3},
                {{-63.5f, -43}, {.5f, .5f}, 3},
                {{12.5f, -41.5f}, {.5f, .5f}, 3},
                // The hero's parts grow from one point.
                {{}, {.5f, .5f}, 1},
                {{}, {.5025381f, -.5597015f}, 2},
                {{}, {.5686275f, -4.888889f}, 2},
                {{}, {1.4074074f, .23863636f}, 2},
                {{}, {-.39252338f, .23764259f}, 2}};
  for (size_t i = 0; i < parts_.size(); i++)
    parts_[i] =
        put(this, picture(fmt("logo_animation/logo_tw_%d.png", i + 1)),
            {.at = DP(places[i].at.x, places[i].at.y), .anchor = places[i].anchor, .z = places[i].z, .hidden = true});
}

// Words start at 0, .198, .396 and .594 seconds, the body at .924, the eyes at 1.524 and the arms
// at 2.324. A word takes .33 seconds, so the next starts before it has settled.
Action LogoBox::getAnimation() {
  const Action next = delay(.198f);
  return seq(getWenZiAnimation(0), next, getWenZiAnimation(1), next, getWenZiAnimation(2), next, getWenZiAnimation(3),
             delay(.33f), Call<void()>{this, &LogoBox::bodyAnimation}, delay(.6f),
             Call<void()>{this, &LogoBox::eyesAnimation}, delay(.8f), Call<void()>{this, &LogoBox::armAnimation});
}

Action LogoBox::getWenZiAnimation(int word) {
  return Call<void()>{this, [=, this] {
                        parts_[size_t(word)]->setScale(.2f);
                        parts_[size_t(word)]->run(seq(show(), sineOut(scaleTo(.3f, 2)), scaleTo(.03f, 1)));
                      }};
}

void LogoBox::bodyAnimation() {
  for (size_t i = 4; i < parts_.size(); i++) {
    parts_[i]->setScale(0);
    parts_[i]->run(seq(show(), sineIn(scaleTo(.2f, 1))));
  }
}

// The arms grew from the hero's common point; to turn at the shoulder they get a new anchor, and a
// new position along with it. Both swing twice, in opposite directions.
void LogoBox::armAnimation() {
  auto wave = [](Sprite* arm, Vec shoulder, Vec at, float angle) {
    arm->setAnchor(shoulder);
    arm->setAt(DP(at.x, at.y));
    arm->run(times(2, seq(delay(.01f), turnTo(.15f, angle), turnTo(.15f, 0))));
  };
  wave(parts_[7], {.5555556f, .19318181f}, {-91, -5.5f}, -25);
  wave(parts_[8], {.42990655f, .19391635f}, {88.25f, -5.5f}, 25);
}

void LogoBox::eyesAnimation() { run(forever(seq(Call<void()>{this, &LogoBox::eyesAnimationOnce}, delay(5)))); }

void LogoBox::eyesAnimationOnce() {
  auto flash = particles("A0122_01.plist");
  // Without the particle file this flash is left out, and the loop tries again after five seconds.
  if (!flash) return;
  flash->run(seq(delay(1), Call<void()>{flash.get(), &Particles::stop}, delay(.2f), removeSelf()));
  put(this, flash, {.at = DP(-3.5f, 48.5f), .z = 4});
}
