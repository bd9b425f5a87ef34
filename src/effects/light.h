#pragma once
// Short forms for effects of many steps.
#include "effects/steps.h"
#include "engine/io/sound.h"

namespace light {

inline EffectStep together(std::vector<EffectStep> steps) { return YParticleSpawn::create(std::move(steps)); }
inline EffectStep inTurn(const std::vector<EffectStep>& steps) { return YParticleSequence::create(steps); }
inline EffectStep later(float seconds, EffectStep step) {
  return inTurn({YParticleDelay::create(seconds), std::move(step)});
}
inline EffectStep sound(const char* file) {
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

} // namespace light
