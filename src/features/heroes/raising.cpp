/*
 * Builds two effects for a rise and calls back when the caller may change what is shown. Both run
 * on the nodes given to them and return at once, so whatever depends on their end belongs into
 * `then`.
 */
#include "heroes/raising.h"

#include "effects/light.h"
#include "engine/scene/actions.h"
#include "support/layout.h"

using namespace eng;

void flyInto(Node* screen, const char* burst, const char* flight, Vec from, Vec to, Call<void()> then) {
  auto spark = YParticleShow::create(burst, from, .5f, .5f);
  if (auto* particles = spark->getParticle()) particles->setScaleY(.8f);
  auto flown = light::straying(YParticleMove::create(flight, from, to, .7f, .5f), .3f);
  // The three parts start together and differ by their delays: the burst at once, the flight after
  // .3, the light at the goal after .9. The callback stands behind the whole group and waits for
  // its longest part.
  YParticleSequence::create(
      {YParticleSpawn::create(
           {YParticleSequence::create(
                {YParticleDelay::create(.9f), YParticleShow::create("faguang_fang.plist", to, 1.1f)}),
            spark,
            YParticleSequence::create({YParticleDelay::create(.3f), YParticleShow::create(flight, from, .3f), flown})}),
       YParticleCallfunc::create(then)})
      ->startActionIn(screen);
}

void glowAround(Node* box, Call<void()> then) {
  const Size size{box->size().w + D(10), box->size().h + D(10)};
  // The frame is a sibling of the box, 5 wider on each side, so the box can be filled anew without
  // losing it. `then` runs after 1.25 seconds, when the frame has faded out, and the frame removes
  // itself after that.
  put(box->parent(), slice("guide_light_frame.png", size), {.at = box->at(), .z = 1, .opacity = 0})
      ->run(seq(fadeIn(.75f), delay(.3f), fadeOut(.2f), then, removeSelf()));
}
