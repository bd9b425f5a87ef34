/*
 * Steps a rig through frames of chosen length and checks when timers call back and with how much
 * time. A node's named timers and a free-standing Ticker go through the same table and have to
 * agree. A second table lets a script set up a scene, then plays frames and writes letters for
 * calls and points for frames, so one string shows both order and timing. The rest covers timers
 * started within a frame, per-frame updates and tickers that end with their owner.
 */
#include "engine/app/rig.h"

#include <gmock/gmock.h>

namespace eng {
namespace {
using testing::ElementsAre;
using testing::FloatEq;
using testing::Pointwise;

// What a timer is given over frames of uneven length.
TEST(Timers, GiveWholeIntervalsAndKeepTheRest) {
  // In the rows, -1 as first means a first call after one interval, and -1 as calls means no end.
  // With a first of 3 and an interval of 1, frames of 1 s bring calls in the third and fourth
  // frame.
  struct Case {
    float interval, first;
    int calls;
    std::vector<double> frames;
    std::vector<float> given;
  };
  // In the first row 0.5 + 0.4 + 0.2 makes 1.1, which gives 1; the 0.1 left over, 0.8 and 0.1 make
  // the second 1. Intervals of 1/60 and 0.015 hand on the frame's own length instead.
  const std::vector<Case> cases = {
      {1, -1, -1, {0.5, 0.4, 0.2, 0.8, 0.1}, {1, 1}},      // 1.1 keeps 0.1
      {1, -1, -1, {2.5, 0.5}, {2, 1}},                     // a stall is one call
      {1, -1, -1, std::vector<double>(60, 1.0 / 60), {1}}, // a second of frames is a second
      {0.1f, -1, -1, std::vector<double>(60, 1.0 / 60), std::vector<float>(10, 0.1f)},
      {1.0f / 60, -1, -1, {0.001, 0.25}, {0.001f, 0.25f}}, // every frame
      {0.015f, -1, 1, {0.001, 0.25}, {0.001f}},
      {1, 0, -1, {0.25, 0.5, 0.5}, {1, 1}}, // the first at once, the next after a full interval
      {1, 3, -1, {1, 1, 1, 1}, {1, 1}},
      {0.5f, -1, 2, {0.5, 0.5, 0.5}, {0.5f, 0.5f}},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(&test - cases.data());
    Rig rig;
    std::vector<float> given, ticked;
    rig.scene()->every(
        "t", test.interval, [&](float dt) { given.push_back(dt); }, test.first, test.calls);
    Ticker ticker(
        test.interval, [&](float dt) { ticked.push_back(dt); }, test.first, test.calls);
    for (double frame : test.frames) rig.step(frame);
    EXPECT_THAT(given, Pointwise(FloatEq(), test.given));
    EXPECT_THAT(ticked, Pointwise(FloatEq(), test.given));
  }
}

// One script on one node, in frames of 0.5 s; every call adds its letter, every frame a point.
TEST(Timers, KeepTheirNames) {
  // Member order matters: the rig goes before the string its timers write to, and node needs a
  // finished rig. The closures of say hold this, so a Bench must stay where it was made.
  struct Bench {
    std::string story;
    Rig rig;
    Node* node = rig.scene();
    auto say(char what) {
      return [this, what] { story += what; };
    }
  };
  struct Case {
    const char* name;
    void (*script)(Bench&);
    const char* story;
  };
  const Case cases[] = {
      {"asked again keeps the elapsed time",
       [](Bench& b) {
         b.node->every("t", 1.5f, b.say('a'));
         b.rig.step(0.5, 2);
         // By now 1 s has gone by. The next frame makes it 1.5, which calls and leaves 0.5, so the
         // frame after that calls again.
         b.node->every("t", 1, b.say('b'));
       },
       "b.b.."},
      {"stopped first it starts anew",
       [](Bench& b) {
         b.node->every("t", 1.5f, b.say('a'));
         b.rig.step(0.5, 2);
         b.node->stopTimer("t");
         b.node->every("t", 1, b.say('b'));
       },
       ".b.."},
      {"named calls replace each other",
       [](Bench& b) {
         b.node->after("t", 1, b.say('a'));
         b.rig.step(0.5);
         b.node->after("t", 1, b.say('b'));
       },
       ".b..."},
      {"others all fire",
       [](Bench& b) {
         b.node->after(1, b.say('a'));
         b.node->after(1, b.say('a'));
         b.node->after(0, b.say('b'));
       },
       "b.aa..."},
      {"stops all from inside",
       [](Bench& b) {
         b.node->every("t", 0, [&b] { b.story += 'a', b.node->stopTimers(); });
         b.node->every("u", 0, b.say('b'));
         b.node->after(0, b.say('c'));
       },
       "a....."},
      {"starts itself anew from inside",
       [](Bench& b) {
         b.node->every("t", 1, [&b] {
           b.story += 'a';
           b.node->stopTimer("t");
           // This starts during the second frame and counts from the third, which fills its 0.5 s.
           b.node->every("t", 0.5f, b.say('b'));
         });
       },
       ".a.b.b."},
      {"a last call asks for the same name",
       [](Bench& b) { b.node->after("t", 0.5f, [&b] { b.story += 'a', b.node->after("t", 1, b.say('b')); }); },
       "a..b..."},
      {"ends when asked for no more calls",
       [](Bench& b) {
         b.node->every("t", 0.5f, b.say('a'));
         b.rig.step(0.5);
         b.node->every("t", 0.5f, b.say('b'), -1, 0);
       },
       "..."},
      {"holds while paused",
       [](Bench& b) {
         b.node->every("t", 1, b.say('a'));
         b.rig.step(0.5);
         b.node->pause();
         b.rig.step(0.5, 4);
         b.node->resume();
       },
       "a..a."},
      {"holds off stage, starts when entering",
       [](Bench& b) {
         auto child = make<Node>();
         child->every("t", 1, b.say('a'));
         b.rig.step(0.5, 4);
         b.node->add(child);
         b.rig.step(0.5);
         // Detaching keeps the timer and its 0.5 s, whereas remove() in the next case ends it for
         // good.
         child->detach();
         b.rig.step(0.5, 4);
         b.node->add(child);
       },
       "a..a."},
      {"ends with clean-up",
       [](Bench& b) {
         auto child = make<Node>();
         b.node->add(child);
         child->every("t", 0, b.say('a'));
         child->remove();
         b.node->add(child);
       },
       "....."},
      {"removes the node from inside",
       [](Bench& b) {
         Node* child = b.node->add(make<Node>());
         child->every("t", 0, [&b, child] { child->remove(), b.story += 'a'; });
         child->every("u", 0, b.say('b'));
       },
       "a....."},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    Bench b;
    test.script(b);
    std::string expected = test.story, story;
    size_t points = std::count(expected.begin(), expected.end(), '.');
    // Drops what the script's own steps wrote; only the frames played below are compared.
    b.story.clear();
    for (size_t i = 0; i < points; ++i) {
      b.rig.step(0.5);
      b.story += '.';
    }
    EXPECT_EQ(b.story, expected);
  }
}

// A note that is put up for a second by an answer that took two to come is to stay for a second.
TEST(Timers, StartedDuringAFrameCountFromTheNext) {
  Rig rig;
  std::string story;
  auto* node = put(rig.scene(), make<Node>());
  post([&] {
    node->after(0, [&] { story += 'a'; });
    node->after(1, [&] { story += 'b'; });
  });
  // If the 2 s of this frame counted, both calls would be due at once.
  rig.step(2);
  EXPECT_EQ(story, "");
  rig.step(0.5);
  EXPECT_EQ(story, "a");
}

TEST(Timers, UpdateOnceAFrameHoweverOftenSwitched) {
  struct Updated : Node {
    std::vector<float> times;
    void update(float dt) override {
      times.push_back(dt);
      // Switching during the update must neither bring a second update in this frame nor lose the
      // next one.
      everyFrame(false);
      everyFrame(true);
      everyFrame(true);
    }
  };
  Rig rig;
  auto* node = put(rig.scene(), make<Updated>());
  node->everyFrame(true);
  stage().timeScale = 2;
  rig.step(0.25);
  stage().timeScale = 0.5f;
  rig.step(0.25);
  EXPECT_THAT(node->times, ElementsAre(0.5f, 0.125f));
}

TEST(Timers, OfAnObjectEndWithIt) {
  struct Owner {
    int& calls;
    // The closure holds this, so the Owner has to be built in place and not copied.
    Ticker ticker{0.5f, [this] { ++calls; }};
  };
  Rig rig;
  int calls = 0;
  {
    Owner owner{calls};
    rig.step(0.5, 2);
  }
  Ticker self;
  // The closure names the variable and not the temporary, so stop() reaches the ticker that was
  // moved in. It adds one call to the owner's two.
  self = Ticker(0.5f, [&] { ++calls, self.stop(); });
  rig.step(0.5, 2);
  EXPECT_EQ(calls, 3);
  EXPECT_FALSE(self.running());
}

} // namespace
} // namespace eng
