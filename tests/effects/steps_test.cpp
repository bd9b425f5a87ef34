#include "effects/steps.h"
#include "engine/app/rig.h"
#include "engine/core/text.h"
#include "engine/io/files.h"

#include <gtest/gtest.h>

using namespace eng;

struct EffectSteps : testing::Test {
  EffectSteps() {
    files::setPackage(PACKAGE);
    host = rig.scene()->add(make<Node>());
  }
  Rig rig;
  Node* host;
  std::string said;
  EffectStep says(char letter) {
    return YParticleCallfunc::create([this, letter] { said += letter; });
  }
};

// What a tree has called after so many seconds, and how many of its steps the host still holds.
TEST_F(EffectSteps, KeepTheirTimes) {
  const auto show = [](float seconds, float linger) {
    return YParticleShow::create("A0054_01.plist", {}, seconds, linger);
  };
  const auto wait = YParticleDelay::create;
  const struct {
    const char* name;
    EffectStep tree;
    float total;
    std::vector<std::pair<float, std::string>> said;
    int left = 0;
  } cases[] = {
      {"calls lose no frame", YParticleSequence::create({says('a'), says('b'), wait(0), says('c')}), 0, {{0, "abc"}}},
      {"waits are real, shows are shortened",
       YParticleSequence::create({wait(.2f), says('a'), show(1, .5f), says('b')}),
       1.1f,
       {{.15f, ""}, {.25f, "a"}, {1.05f, "a"}, {1.15f, "ab"}}},
      {"a group takes as long as its longest",
       YParticleSequence::create(
           {YParticleSpawn::create({show(1, 0), wait(.3f), YParticleSequence::create({wait(.1f), says('a')})}),
            says('b')}),
       .6f,
       {{.05f, ""}, {.15f, "a"}, {.55f, "a"}, {.65f, "ab"}}},
      {"a sequence goes on behind another",
       YParticleSequence::create({YParticleSequence::create({says('a'), wait(.1f)}), says('b')}),
       .1f,
       {{.05f, "a"}, {.15f, "ab"}}},
      {"an empty entry ends a list", YParticleSequence::create({says('a'), nullptr, says('b')}), 0, {{1, "a"}}},
      {"empty lists hand over",
       YParticleSequence::create({YParticleSpawn::create({}), YParticleSequence::create({}), says('a')}),
       0,
       {{0, "a"}}},
      {"less than no time lasts", YParticleSequence::create({show(-1, 0), says('a')}), -.6f, {{100, ""}}, 1},
      {"a missing file keeps its time",
       YParticleSequence::create({YParticleShow::create("none.plist", {}, 1), says('a')}),
       .6f,
       {{.55f, ""}, {.65f, "a"}}},
      {"a very long one", YParticleSequence::create({show(9999, 0), says('a')}), 5999.4f, {{5999, ""}, {6000, "a"}}},
  };
  for (auto& one : cases) {
    SCOPED_TRACE(one.name);
    said.clear();
    EXPECT_NEAR(one.tree->getTotalDuration(), one.total, 1e-3);
    one.tree->startActionIn(host);
    float now = 0;
    rig.step(0);
    for (auto& [time, text] : one.said) {
      if (time > now) rig.step((time - now) / 10, 10);
      now = time;
      EXPECT_EQ(said, text) << "after " << time;
    }
    EXPECT_EQ(host->count(), one.left);
    host->clear();
  }
}
