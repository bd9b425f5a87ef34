/*
 * Builds steps out of other steps and returns them unstarted, so that calls nest: later(.2f,
 * scaled(step, 2)) waits, then plays at double size. Functions that change particles return the
 * step they were given, and one without particles passes through as it is.
 */
#pragma once
// Short forms for effects of many steps.
#include "effects/steps.h"
#include "engine/core/clock.h"
#include "engine/io/sound.h"
#include "engine/scene/actions.h"
#include "support/layout.h"

namespace light {

inline EffectStep together(std::vector<EffectStep> steps) { return YParticleSpawn::create(std::move(steps)); }
inline EffectStep inTurn(const std::vector<EffectStep>& steps) { return YParticleSequence::create(steps); }
inline EffectStep later(float seconds, EffectStep step) {
  return inTurn({YParticleDelay::create(seconds), std::move(step)});
}
inline EffectStep sound(const char* file) {
  // Only the pointer is captured, so the name must live until the step plays, as a literal does.
  return YParticleCallfunc::create([file] { eng::sound::effect(file); });
}
inline EffectStep shaped(EffectStep step, float scaleX, float scaleY, float turn = 0) {
  if (auto* particles = step->getParticle()) {
    particles->setScaleX(scaleX);
    particles->setScaleY(scaleY);
    particles->setTurn(turn);
  }
  return step;
}
inline EffectStep scaled(EffectStep step, float scale) { return shaped(std::move(step), scale, scale); }

// A flight that strays first, each time in another way.
inline EffectStep straying(EffectStep flight, float seconds) {
  const auto random = [](int from, int to) { return D(float(from + eng::rnd(to - from))); };
  // The curve runs on the particles within the step, so it adds to the way that the step itself
  // flies.
  if (auto* particles = flight->getParticle())
    particles->run(
        eng::curveTo(seconds, {random(-200, 200), random(10, 30)}, {random(-100, 100), random(-30, -10)}, {}));
  return flight;
}

} // namespace light
