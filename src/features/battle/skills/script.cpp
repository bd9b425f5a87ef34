/*
 * Builds the steps of skill effects from the short notation of the tables and offers each row as a
 * class that can be made by name. The free functions create steps and wrap them in an Fx, whose
 * chained calls change the step or what is in it. Scripts registers a maker for each row. The
 * Scripted that it makes runs the row's launch or impact anew whenever an effect is asked for, and
 * hands out the finished step.
 */
#include "battle/skills/script.h"

#include "battle/skills/skill_effect.h"
#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "support/class.h"
#include "support/layout.h"

using namespace eng;

// Holds no step. Rows read it only when an effect is built, not when their tables are set up.
const Fx none;

Fx::Fx() = default;
Fx::Fx(Ref<YParticleAction> step) : step_(std::move(step)) {}
Fx::Fx(const Fx&) = default;
Fx::~Fx() = default;

// Particles go first; only a step without them is asked for its pictures. So behind inner() the
// step must hold one of the two.
Node& Fx::target() {
  if (!inner_) return *step_;
  if (auto* particles = step_->getParticle()) return *particles;
  return *step_->getFrames();
}

Fx& Fx::inner() { return inner_ = true, *this; }
Fx& Fx::node() { return inner_ = false, *this; }
Fx& Fx::turn(float degrees) { return target().setTurn(degrees), *this; }
Fx& Fx::scale(float factor) { return target().setScale(factor), *this; }
Fx& Fx::scaleX(float factor) { return target().setScaleX(factor), *this; }
Fx& Fx::scaleY(float factor) { return target().setScaleY(factor), *this; }
Fx& Fx::anchor(float x, float y) { return target().setAnchor({x, y}), *this; }
Fx& Fx::z(int order) { return step_->setZorder(order), *this; }
Fx& Fx::run(Action action) { return target().run(std::move(action)), *this; }
// The middle part scales to the size it already has, which keeps it there; the whole takes .5 + 2
// + .5 = 3 seconds.
Fx& Fx::swell(float size) { return scale(0).run(seq(scaleTo(.5f, size), scaleTo(2, size), scaleTo(.5f, 0))); }
// This and the particle calls below go to the particles whether or not inner() came before, so the
// step must have some.
Fx& Fx::spin(float degrees) {
  step_->getParticle()->startSpin = step_->getParticle()->endSpin = degrees;
  return *this;
}
Fx& Fx::life(float seconds) { return step_->getParticle()->life = seconds, *this; }
Fx& Fx::speed(float factor) { return step_->getParticle()->speed *= factor, *this; }
Fx& Fx::speedVariance(float factor) { return step_->getParticle()->speedVar *= factor, *this; }
Fx& Fx::grouped() { return step_->getParticle()->places = Places::Grouped, *this; }

Fx show(const char* particles, Vec at, float seconds, float linger) {
  return Fx(YParticleShow::create(particles, at, seconds, linger));
}
Fx move(const char* particles, Vec from, Vec to, float seconds, float linger) {
  return Fx(YParticleMove::create(particles, from, to, seconds, linger));
}
Fx frames(const char* sheet, const char* frame, int count, float frameSeconds, Vec at, float seconds, float linger) {
  return Fx(YFramesShow::create(sheet, frame, count, frameSeconds, at, seconds, linger));
}
Fx frames(const char* sheet, const char* frame, int count, float frameSeconds, Vec from, Vec to, float seconds,
          float linger) {
  return Fx(YFramesMove::create(sheet, frame, count, frameSeconds, from, to, seconds, linger));
}
Fx image(const char* sheet, const char* frame, Vec at, float seconds, float linger) {
  return frames(sheet, frame, 1, 1, at, seconds, linger);
}
Fx image(const char* sheet, const char* frame, Vec from, Vec to, float seconds, float linger) {
  return frames(sheet, frame, 1, 1, from, to, seconds, linger);
}
Fx wait(float seconds) { return Fx(YParticleDelay::create(seconds)); }

// The steps are shared, not copied, and whether inner() was on is lost here.
static std::vector<EffectStep> stepsOf(std::initializer_list<Fx> list) {
  std::vector<EffectStep> steps;
  for (auto& fx : list) steps.push_back(fx.step());
  return steps;
}
Fx sequenceOf(std::initializer_list<Fx> steps) { return Fx(YParticleSequence::create(stepsOf(steps))); }
Fx togetherOf(std::initializer_list<Fx> steps) { return Fx(YParticleSpawn::create(stepsOf(steps))); }

Vec middle(Vec a, Vec b) { return {(a.x + b.x) / 2, (a.y + b.y) / 2}; }
// Part 1 of 4 on the way from x 100 to x 300 gives x 150.
Vec between(Vec from, Vec to, float part, float parts) { return from + (to - from) * part / parts; }
float angle(Vec from, Vec to) { return YSkillEffectDefine::getDoublePointRotation(from, to); }
float length(Vec from, Vec to) { return YSkillEffectDefine::getDoublePointLength(from, to); }
float random(int below) { return float(rnd(uint32_t(below))); }

namespace {
class Scripted final : public YSkillEffectDefine {
public:
  explicit Scripted(const Script& script) : script_(script) {}
  EffectStep getShowEffect(const Vec& from, const Vec& to) override { return tree(script_.launch, from, to); }
  EffectStep getArriveEffect(const Vec& from, const Vec& to) override { return tree(script_.impact, from, to); }

private:
  static EffectStep tree(Script::Tree build, Vec from, Vec to) {
    const Size window = CCPDefine::getWindowSize();
    return build(from, to, {window.w / 2, window.h / 2}).step();
  }
  const Script& script_;
};
} // namespace

static auto& tables() { // ready for tables before main()
  static std::vector<std::span<const Script>> list;
  return list;
}

Scripts::Scripts(std::span<const Script> table) {
  tables().push_back(table);
  // script is the row itself and no copy of the loop, so the stored maker can go on using it. Row
  // 0057 becomes YSKill_0057, and whoever asks for it must spell the prefix just so.
  for (auto& script : table)
    Class::Register(fmt("YSKill_%s", script.name), [&script]() -> Ref<Object> { return construct<Scripted>(script); });
}

std::vector<std::string_view> YSkillEffectDefine::names() {
  std::vector<std::string_view> names;
  for (auto& table : tables())
    for (auto& script : table) names.push_back(script.name);
  return names;
}
