#pragma once
// Effects are trees of steps: particles and pictures that stand or fly, waits, sequences, groups and calls.
// Build a tree, start it in a node, and forget it:
//   auto burst = YParticleShow::create("A0054_01.plist", at, 1);
//   YParticleSequence::create({YParticleDelay::create(.2f), burst})->startActionIn(this);
// New effects join their steps with inTurn({…}) and together({…}) of effects/light.h.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"

#include <string>
#include <string_view>
#include <vector>

class YParticleAction : public eng::Node {
public:
  // Once. The host holds the step until it is over. Taken out before, it ends, and what follows it never starts.
  void startActionIn(eng::Node* host);
  void startActionIn(eng::Node* host, int z);
  void setZorder(int z) { zorder_ = z; } // in the host; what follows takes it over, except behind frames and groups

  // What the step shows, to be changed before the start; none for other kinds. Actions run on it begin with the step.
  eng::Particles* getParticle() const { return particle_.get(); }
  eng::Sprite* getFrames() const { return frames_.get(); }
  void setRemoveAction(eng::Action action) {
    removeAction_ = std::move(action);
  } // for the frames, in the time they linger
  float getTotalDuration() const { return totalDuration_; }
  std::vector<std::string> getPictures() const; // files that it and all behind it will show, for YAddImagesAsync

private:
  friend struct Steps; // builds them
  void stopAction();
  void runRemoveAction();

  std::string picture_; // the file behind the frames
  eng::Ref<eng::Particles> particle_;
  eng::Ref<eng::Sprite> frames_;
  eng::Action removeAction_;
  std::vector<eng::Ref<YParticleAction>> members_; // start together with this one
  eng::Ref<YParticleAction> next_;                 // starts when this one is over
  float totalDuration_ = 0;
  int zorder_ = 99999;
  bool handsOnZorder_ = true;
};

// Seconds of showing, moving and lingering pass faster than said: 0.6 of them. All other times are real ones.
// A step with less than no time stays until its host lets it go. A missing file shows nothing, with one log line.
using EffectStep = eng::Ref<YParticleAction>;

namespace YParticleShow { // emits at a place, then lets the living particles linger
EffectStep create(std::string_view file, eng::Vec at, float seconds, float linger = 0);
}
namespace YParticleMove { // emits on a straight way
EffectStep create(std::string_view file, eng::Vec from, eng::Vec to, float seconds, float linger = 0);
}
// Frames of the sheet that belongs to a file, again and again. "%d" in their name is their number, from 0 on.
namespace YFramesShow {
EffectStep create(std::string_view file, std::string_view frame, int count, float frameSeconds, eng::Vec at,
                  float seconds, float linger = 0);
}
namespace YFramesMove {
EffectStep create(std::string_view file, std::string_view frame, int count, float frameSeconds, eng::Vec from,
                  eng::Vec to, float seconds, float linger = 0);
}
namespace YParticleDelay {
EffectStep create(float seconds);
}
namespace YParticleCallfunc {
EffectStep create(eng::Call<void()> function);
}
// Lists end at their first empty entry.
namespace YParticleSequence { // one after another
EffectStep create(const std::vector<EffectStep>& steps);
}
namespace YParticleSpawn { // together, the first on top; takes as long as the longest
EffectStep create(std::vector<EffectStep> steps);
}
