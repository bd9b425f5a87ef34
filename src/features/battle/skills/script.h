#pragma once
// The notation in which the looks of skills are written. An effect is a line of a table: its name, its launch, and its
// impact or none. S is the place of the one who acts, E that of the one it hits, C the middle of the window.
//
//   static const Script table[] = {
//       SKILL(0057, move("judushushi_01_02.plist", S, E, .4), show("judushushi_01_03.plist", E, 2)),
//   };
//   static const Scripts scripts(table);
//
// Lengths are points; DP and D turn units into them. Seconds of steps pass faster than said, see effects/steps.h;
// those of waits and actions do not.
#include "engine/core/object.h"
#include "engine/scene/action.h"

#include <initializer_list>
#include <span>

class YParticleAction;

// A step that is being built. The changes go to the step itself, and behind inner() to the picture or the particles in
// it.
class Fx {
public:
  Fx(); // no effect
  explicit Fx(eng::Ref<YParticleAction> step);
  Fx(const Fx& other);
  Fx& operator=(const Fx&) = delete;
  ~Fx();
  const eng::Ref<YParticleAction>& step() const { return step_; }

  Fx& inner();
  Fx& node();
  Fx& turn(float degrees);
  Fx& scale(float factor);
  Fx& scaleX(float factor);
  Fx& scaleY(float factor);
  Fx& anchor(float x, float y);
  Fx& z(int order); // of the step
  Fx& run(eng::Action action);
  Fx& swell(float size); // grows to a size, stays, and shrinks away
  // Of particles:
  Fx& spin(float degrees); // of each of them, from birth to death
  Fx& life(float seconds);
  Fx& speed(float factor);
  Fx& speedVariance(float factor);
  Fx& grouped(); // they move with their emitter

private:
  eng::Node& target();
  eng::Ref<YParticleAction> step_;
  bool inner_ = false;
};

extern const Fx none;
Fx show(const char* particles, eng::Vec at, float seconds, float linger = 0);
Fx move(const char* particles, eng::Vec from, eng::Vec to, float seconds, float linger = 0);
Fx frames(const char* sheet, const char* frame, int count, float frameSeconds, eng::Vec at, float seconds,
          float linger = 0);
Fx frames(const char* sheet, const char* frame, int count, float frameSeconds, eng::Vec from, eng::Vec to,
          float seconds, float linger = 0);
Fx image(const char* sheet, const char* frame, eng::Vec at, float seconds, float linger = 0);
Fx image(const char* sheet, const char* frame, eng::Vec from, eng::Vec to, float seconds, float linger = 0);
Fx wait(float seconds);

Fx sequenceOf(std::initializer_list<Fx> steps);
Fx togetherOf(std::initializer_list<Fx> steps);
template <class... F> Fx sequence(const F&... steps) { return sequenceOf({steps...}); }
template <class... F> Fx together(const F&... steps) { return togetherOf({steps...}); }
template <class... F> Fx after(float seconds, const F&... steps) { return sequenceOf({wait(seconds), steps...}); }

eng::Vec middle(eng::Vec a, eng::Vec b);
eng::Vec between(eng::Vec from, eng::Vec to, float part, float parts); // so many parts of the way
float angle(eng::Vec from, eng::Vec to);
float length(eng::Vec from, eng::Vec to);
float random(int below); // a whole number from 0 on

struct Script {
  using Tree = Fx (*)(eng::Vec S, eng::Vec E, eng::Vec C);
  const char* name;
  Tree launch, impact;
};

// Makes the effects of a table known by their names. The table stays.
struct Scripts {
  Scripts(std::span<const Script> table);
};

#define FX(tree)                                                                                                       \
  []([[maybe_unused]] eng::Vec S, [[maybe_unused]] eng::Vec E, [[maybe_unused]] eng::Vec C) -> Fx { return tree; }
#define SKILL(name, launch, impact)                                                                                    \
  { #name, FX(launch), FX(impact) }
