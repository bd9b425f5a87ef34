/*
 * Runs trees of effect steps in a host node and checks when they call, how they are stacked and
 * what they leave behind. Sequences start their steps one after another, groups start theirs
 * together, and both nest. Time passes only through the rig, whose step takes the length of a
 * frame and the number of frames. The seconds given to shows and moves are shortened to six
 * tenths, while delays last as written.
 */
#include "effects/steps.h"
#include "engine/app/rig.h"
#include "engine/core/text.h"
#include "engine/io/files.h"
#include "places.h"

#include <filesystem>
#include <gmock/gmock.h>

using namespace eng;

struct EffectSteps : testing::Test {
  EffectSteps() {
    // The package must be known before a step is made, since making one already looks for its
    // files.
    files::setPackage(places::package);
    files::addPath("iphone");
    host = rig.scene()->add(make<Node>());
  }
  Rig rig;
  Node* host;
  std::string said;
  EffectStep says(char letter) {
    // The letter is captured by value, as the step outlives this call.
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
    // Waits count in full, shows and their linger times .6: .2 + (1 + .5) * .6 makes 1.1.
    float total;
    // Holds the whole text so far at each time, not just what was added. Times must rise.
    std::vector<std::pair<float, std::string>> said;
    // Only the step with a negative length stays: its end never comes, and so neither does the
    // call behind it.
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
    // A frame of no length is enough for calls at the start, which is how "abc" can be complete at
    // time 0.
    rig.step(0);
    for (auto& [time, text] : one.said) {
      // Ten equal frames lead to the next time, so the long case runs with frames of almost ten
      // minutes.
      if (time > now) rig.step((time - now) / 10, 10);
      now = time;
      EXPECT_EQ(said, text) << "after " << time;
    }
    EXPECT_EQ(host->count(), one.left);
    host->clear();
  }
}

// Long frames, as at battle speed, make no chain late: what follows its group never comes in a frame before its end.
TEST_F(EffectSteps, KeepTimeAtEverySpeed) {
  for (float frame : {1 / 60.f, .02f, .075f, .1f}) {
    SCOPED_TRACE(frame);
    std::vector<EffectStep> chain;
    // 24 waits of .05 make 1.2 seconds. If the rest of a frame were not handed to the next wait,
    // frames of .075 would stretch them to 1.8.
    for (int i = 0; i < 24; i++) chain.push_back(YParticleDelay::create(.05f));
    chain.push_back(says('a'));
    YParticleSequence::create({YParticleSpawn::create({YParticleSequence::create(chain)}), says('b')})
        ->startActionIn(host);
    said.clear();
    rig.step(0);
    float now = 0;
    for (; said.empty() && now < 2; now += frame) rig.step(frame);
    // Both calls fall into the same frame, in either order.
    EXPECT_THAT(said, testing::UnorderedElementsAre('a', 'b'));
    EXPECT_NEAR(now, 1.2f, frame);
    host->clear();
  }
}

// Where a tree is at a time: the drawing orders of its steps in the host, from the lowest.
TEST_F(EffectSteps, AreDrawnInOrder) {
  const auto wait = YParticleDelay::create;
  const auto frames = [](float seconds) {
    // Shortened like other shows, so 1 / .6 seconds last exactly one.
    return YFramesShow::create("0210_01.plist", "0210_%d.png", 4, .1f, {}, seconds);
  };
  const auto at = [](EffectStep step, int z) {
    step->setZorder(z);
    return step;
  };
  const struct {
    const char* name;
    EffectStep tree;
    // A running group is itself a child of the host, at 99999 unless told otherwise. That is why
    // two waits in a group show three numbers, and two once the shorter wait is over.
    std::vector<int> first, second; // in the first second, and in the next
  } cases[] = {
      {"its own", at(wait(1), 3), {3}, {}},
      {"handed on", YParticleSequence::create({at(wait(1), 3), wait(1)}), {99999}, {99999}},
      {"not by frames", YParticleSequence::create({frames(1 / .6f), at(wait(1), 4)}), {99999}, {4}},
      {"not by groups", YParticleSpawn::create({at(wait(1), 5), at(wait(2), 4)}), {4, 5, 99999}, {4, 99999}},
  };
  for (auto& one : cases) {
    SCOPED_TRACE(one.name);
    one.tree->startActionIn(host);
    for (auto* expected : {&one.first, &one.second}) {
      // Looks in the middle of each second, away from the moment when one step gives way to the
      // next.
      rig.step(.5);
      std::vector<int> found;
      for (int i = 0; i < host->count(); i++) found.push_back(host->childAt(i)->z());
      EXPECT_EQ(found, *expected);
      rig.step(.5);
    }
    rig.step(1);
    EXPECT_EQ(host->count(), 0);
  }

  YParticleSequence::create({wait(1), wait(1)})->startActionIn(host, 8);
  rig.step(.1, 12);
  // After 1.2 seconds the second wait is running, so the order given at the start was handed on to
  // it.
  EXPECT_EQ(host->childAt(0)->z(), 8);
  host->clear();

  auto below = wait(1), above = wait(1);
  YParticleSpawn::create({above, below})->startActionIn(host);
  // With equal orders the first entry of a group ends up last in the host and is drawn on top.
  EXPECT_EQ(host->childAt(host->count() - 1), above.get());
}

TEST_F(EffectSteps, FlyAndLinger) {
  auto flight = YParticleMove::create("A0054_01.plist", {0, 0}, {100, 0}, .5f, .5f);
  Ref<Particles> emitter = flight->getParticle();
  emitter->seconds = -1;
  // A life longer than the test keeps particles from dying of age, so a change in their number can
  // come only from new ones.
  emitter->life = 10;
  flight->startActionIn(host);
  rig.step(0);
  rig.step(.15);
  // A flight of .5 takes .3 seconds, so .15 is half way.
  EXPECT_NEAR(flight->at().x, 50, .01);
  rig.step(.15);
  EXPECT_EQ(flight->at(), Vec(100, 0));
  const int living = emitter->living();
  EXPECT_GT(living, 0);
  rig.step(.2);
  EXPECT_EQ(emitter->living(), living); // none is born any more
  EXPECT_TRUE(flight->parent());
  // Flight and linger end together at .6, and .61 seconds have passed.
  rig.step(.11);
  EXPECT_FALSE(flight->parent());

  auto picture = YFramesMove::create("0210_01.plist", "0210_%d.png", 4, .1f, {0, 0}, {100, 0}, .5f, .5f);
  picture->setRemoveAction(fadeOut(.1f));
  // Runs on the picture inside the step, so it adds to the flight and does not fight it.
  picture->getFrames()->run(moveBy(.3f, {0, 30}));
  picture->startActionIn(host);
  rig.step(0);
  EXPECT_EQ(picture->getFrames()->frame()->name, "0210_0.png");
  rig.step(.05, 3);
  // After .15 seconds the second picture shows: the .1 for each picture is not shortened.
  EXPECT_EQ(picture->getFrames()->frame()->name, "0210_1.png");
  EXPECT_NEAR(picture->getFrames()->at().y, 15, .01);
  rig.step(.05, 6);
  // The fade begins on arrival at .3 and is over by .45, before the linger ends.
  EXPECT_EQ(picture->getFrames()->opacity(), 0);
}

// All particles of the package lie in one sheet.
TEST_F(EffectSteps, AreDrawnTogether) {
  int shown = 0;
  for (auto& file : std::filesystem::directory_iterator(std::string(places::package) + "/iphone")) {
    const auto name = file.path().filename().string();
    // Lists with a "rate" are emitters; others in the folder describe picture sheets.
    if (shown == 300 || !name.ends_with(".plist") || !files::readList(name).dict()->get("rate")) continue;
    YParticleShow::create(name, {}, 1)->startActionIn(host);
    ++shown;
  }
  // Particles must be born first, or there would be nothing to draw.
  rig.step(.1, 3);
  Painter painter;
  painter.begin();
  host->visit(painter);
  painter.end();
  EXPECT_EQ(shown, 300);
  EXPECT_EQ(painter.calls(), 1);
}

TEST_F(EffectSteps, TellTheirPicturesAhead) {
  const auto frames = [](const char* file) { return YFramesShow::create(file, "none", 1, 1, {}, 1); };
  const auto tree = YParticleSequence::create(
      {YParticleDelay::create(1), YParticleSpawn::create({frames("0210_01.plist"), frames("0154_01.plist")}),
       frames("0210_01.plist")});
  // The file used twice is named once, in the order of first use, and nested groups are searched
  // too.
  EXPECT_THAT(tree->getPictures(),
              testing::ElementsAre("particle_resources/0210_01.png", "particle_resources/0154_01.png"));
  for (auto& file : tree->getPictures()) EXPECT_TRUE(files::exists(file)) << file;
}

// Whatever happens to the host, nothing starts behind it and nothing stays.
TEST_F(EffectSteps, EndWithTheirHost) {
  const auto tree = [this](Call<void()> middle) {
    return YParticleSequence::create(
        {YParticleSpawn::create({YParticleShow::create("A0054_01.plist", {}, 1), says('a')}),
         YParticleCallfunc::create(middle), says('b'), YParticleDelay::create(1), says('c')});
  };
  // A full run fills the caches first; otherwise they would count as leftovers below.
  tree({})->startActionIn(host); // loads what stays loaded
  rig.settle();
  const int before = rig.alive();
  const auto clear = [this] { host->clear(); };
  const auto remove = [this] { host->remove(); };
  const auto leave = [] { stage().replace(make<Scene>()); }; // between two frames
  const struct {
    std::function<void()> within, outside;
  } ends[] = {{clear, {}}, {remove, {}}, {{}, clear}, {{}, remove}, {{}, leave}};
  // The first two ends come from a call inside the tree, the others between frames while the show
  // is still running.
  for (auto& [within, outside] : ends) {
    // Counts functions, two to an entry, so the third end is traced as 4.
    SCOPED_TRACE(&within - &ends[0].within);
    host = rig.scene()->add(make<Node>());
    said.clear();
    tree(within)->startActionIn(host);
    rig.step(.1, 3);
    if (outside) outside();
    // Three seconds are more than the rest of the tree needs, so "b" and "c" had their chance.
    rig.step(.1, 30);
    EXPECT_EQ(said, "a");
    rig.scene()->clear();
  }
  tree({}); // never started
  // What stands behind the empty entry is never taken in and must still be released.
  YParticleSequence::create({says('a'), nullptr, tree({})});
  rig.step();
  EXPECT_LE(rig.alive(), before);
}
