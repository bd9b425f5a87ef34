#include "heroes/raising.h"

#include "effects/steps.h"
#include "engine/core/clock.h"
#include "engine/scene/actions.h"
#include "support/layout.h"

using namespace eng;

void flyInto(Node* screen, const char* burst, const char* flight, Vec from, Vec to, Call<void()> then) {
  auto light = YParticleShow::create(burst, from, .5f, .5f);
  if (auto* particles = light->getParticle()) particles->setScaleY(.8f);
  auto flown = YParticleMove::create(flight, from, to, .7f, .5f);
  if (auto* particles = flown->getParticle()) {
    const auto random = [](int from, int to) { return D(float(from) + float(rnd(to - from))); };
    particles->run(curveTo(.3f, {random(-200, 200), random(10, 30)}, {random(-100, 100), random(-30, -10)}, {}));
  }
  YParticleSequence::create(
      {YParticleSpawn::create(
           {YParticleSequence::create(
                {YParticleDelay::create(.9f), YParticleShow::create("faguang_fang.plist", to, 1.1f)}),
            light,
            YParticleSequence::create({YParticleDelay::create(.3f), YParticleShow::create(flight, from, .3f), flown})}),
       YParticleCallfunc::create(then)})
      ->startActionIn(screen);
}

void glowAround(Node* box, Call<void()> then) {
  const Size size{box->size().w + D(10), box->size().h + D(10)};
  put(box->parent(), slice("guide_light_frame.png", size), {.at = box->at(), .z = 1, .opacity = 0})
      ->run(seq(fadeIn(.75f), delay(.3f), fadeOut(.2f), then, removeSelf()));
}
