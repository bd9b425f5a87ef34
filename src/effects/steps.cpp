/*
 * Builds trees of steps and plays them as nodes of a host. A step gets its timeline when it is
 * made, with stopAction() at the end, but the timeline waits until startActionIn() puts the step
 * into the host. A sequence is a chain of next_: each step that ends starts the one behind it. A
 * group is a step whose members_ start along with it. Starting gives the members away and ending
 * gives next_ away, so a tree plays once.
 */
#include "effects/steps.h"

#include "engine/core/clock.h"
#include "engine/core/text.h"

#include <algorithm>

using namespace eng;

void YParticleAction::startActionIn(Node* host) {
  // Handed over at the start and not when the chain is built, so a setZorder() in between still
  // counts. It replaces what next_ had been given itself.
  if (next_ && handsOnZorder_) next_->zorder_ = zorder_;
  host->add(this, zorder_);
  const auto members = std::exchange(members_, {});
  // Backwards, because of two nodes with the same z the one added later covers the other.
  for (auto member = members.rbegin(); member != members.rend(); ++member) (*member)->startActionIn(host);
}

void YParticleAction::startActionIn(Node* host, int z) {
  zorder_ = z;
  startActionIn(host);
}

void YParticleAction::stopAction() {
  Node* host = parent();
  if (!host) return; // cleared by what the step has called
  // Taken out of next_ before it starts, so that it can't be started twice. It must come before
  // remove(), which may drop the last reference to this step.
  if (auto next = std::exchange(next_, nullptr)) next->startActionIn(host);
  remove();
}

std::vector<std::string> YParticleAction::getPictures() const {
  std::vector<std::string> names;
  if (!picture_.empty()) names.push_back(picture_);
  // Own picture first, then members, then followers, each name once. Ask before the start, since
  // playing empties members_ and next_.
  const auto add = [&](const YParticleAction& step) {
    for (auto& name : step.getPictures())
      if (std::find(names.begin(), names.end(), name) == names.end()) names.push_back(name);
  };
  for (auto& member : members_) add(*member);
  if (next_) add(*next_);
  return names;
}

void YParticleAction::runRemoveAction() { frames_->run(removeAction_); }

// Steps get their timeline when they are made: actions wait until their node is on stage.
struct Steps {
  static EffectStep make(float seconds, Action timeline, EffectStep step = eng::make<YParticleAction>()) {
    step->totalDuration_ = seconds;
    // The call holds the step only weakly, so a step that owns its timeline does not keep itself
    // alive through it.
    step->run(seq(std::move(timeline), Call<void()>{step.get(), &YParticleAction::stopAction}));
    return step;
  }

  static float shortened(float seconds) { return float(seconds * .6); }

  static EffectStep particles(std::string_view file, Vec at, Action main, float linger) {
    auto emitter = eng::particles(file);
    // An empty emitter takes the place of a missing one, so getParticle() can be used without a
    // check and the step lasts as long as it would with the file.
    if (!emitter) {
      log("effects", Warning, "no particles %s", file);
      emitter = eng::make<Particles>();
    }
    linger = shortened(linger);
    // The main part comes shortened already: showing for 1 s with a linger of 0.5 s lasts 0.6 +
    // 0.3 = 0.9 s. Emission stops after the main part, at 0.6 s.
    auto step =
        make(float(main.length()) + linger, seq(main, Call<void()>{emitter.get(), &Particles::stop}, delay(linger)));
    step->setAt(at);
    step->add(emitter);
    step->particle_ = std::move(emitter);
    return step;
  }

  static EffectStep frames(std::string_view file, std::string_view name, int count, float frameSeconds, Vec at,
                           Action main, float linger) {
    // The sheet has the name of the file without its ending: "A0054_01.plist" leads to
    // "particle_resources/A0054_01", with ".mat" for the frames and ".png" for the picture.
    const auto sheet = fmt("particle_resources/%s", file.substr(0, file.rfind('.')));
    Sheet::keep(sheet + ".mat");
    const auto first = Frames::numbered(name, 0, 1);
    auto sprite = first.entries().empty() ? eng::make<Sprite>() : eng::make<Sprite>(first.entries()[0].frame);
    if (first.entries().empty()) log("effects", Warning, "no picture %s for %s", name, file);
    if (count > 1) sprite->run(forever(play(Frames::numbered(name, 0, count, frameSeconds))));
    linger = shortened(linger);
    // Made before its timeline, because the timeline needs the address of the step to call
    // runRemoveAction().
    auto step = eng::make<YParticleAction>();
    make(float(main.length()) + linger,
         seq(main, Call<void()>{step.get(), &YParticleAction::runRemoveAction}, delay(linger)), step);
    step->setAt(at);
    step->add(sprite);
    step->frames_ = std::move(sprite);
    step->picture_ = sheet + ".png";
    step->handsOnZorder_ = false;
    return step;
  }

  static EffectStep sequence(const std::vector<EffectStep>& steps) {
    // An empty head that ends at once and starts the first step. An empty list thus still gives a
    // step that can be started.
    auto whole = make(0, {});
    YParticleAction* last = whole.get();
    for (auto& step : steps) {
      if (!step) break;
      whole->totalDuration_ += step->totalDuration_;
      // A step has a single next_, so it may stand in one place of a tree only.
      last->next_ = step;
      while (last->next_) last = last->next_.get(); // a sequence brings its own
    }
    return whole;
  }

  static EffectStep spawn(std::vector<EffectStep> steps) {
    steps.erase(std::find(steps.begin(), steps.end(), nullptr), steps.end());
    // Starts from the first step and not from 0, so that a group of steps with negative times
    // alone stays as they do. With times of -1 and 2 it lasts 2 s.
    float longest = steps.empty() ? 0 : steps[0]->totalDuration_;
    for (auto& step : steps) longest = std::max(longest, step->totalDuration_);
    auto whole = make(longest, delay(longest));
    whole->members_ = std::move(steps);
    whole->handsOnZorder_ = false;
    return whole;
  }
};

EffectStep YParticleShow::create(std::string_view file, Vec at, float seconds, float linger) {
  auto step = Steps::particles(file, at, delay(Steps::shortened(seconds)), linger);
  step->getParticle()->places = Places::Relative;
  step->getParticle()->autoRemove = false;
  return step;
}

EffectStep YParticleMove::create(std::string_view file, Vec from, Vec to, float seconds, float linger) {
  return Steps::particles(file, from, moveTo(Steps::shortened(seconds), to), linger);
}

EffectStep YFramesShow::create(std::string_view file, std::string_view frame, int count, float frameSeconds, Vec at,
                               float seconds, float linger) {
  return Steps::frames(file, frame, count, frameSeconds, at, delay(Steps::shortened(seconds)), linger);
}

EffectStep YFramesMove::create(std::string_view file, std::string_view frame, int count, float frameSeconds, Vec from,
                               Vec to, float seconds, float linger) {
  return Steps::frames(file, frame, count, frameSeconds, from, moveTo(Steps::shortened(seconds), to), linger);
}

EffectStep YParticleDelay::create(float seconds) { return Steps::make(seconds, delay(seconds)); }
EffectStep YParticleCallfunc::create(Call<void()> function) { return Steps::make(0, std::move(function)); }
EffectStep YParticleSequence::create(const std::vector<EffectStep>& steps) { return Steps::sequence(steps); }
EffectStep YParticleSpawn::create(std::vector<EffectStep> steps) { return Steps::spawn(std::move(steps)); }
