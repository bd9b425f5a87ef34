/*
 * Builds small actions, lets a rig step them in frames of chosen lengths, and compares the letters
 * left by their calls and the final state of the node with tables. Stand brings the rig, a sprite
 * that is already in the scene, and the story string to which the calls write. Many expected
 * numbers rest on one rule: an action started between two steps spends no time in its first step,
 * so three steps of 0.5 s give it one second. The tests go from plain endings through endless,
 * stopped and borrowed actions to easing, films, bars and overridden setters.
 */
#include "engine/app/rig.h"
#include "engine/draw/sprite.h"
#include "engine/widgets/bar.h"

#include <gmock/gmock.h>

namespace eng {
namespace {
using testing::ElementsAre;
using testing::ElementsAreArray;

// The order of the members matters: they are destroyed from the last to the first, so story
// outlives the rig and any action in it that still refers to story.
struct Stand {
  std::string story;
  Rig rig;
  Ref<Sprite> node = make<Sprite>();
  Stand() { rig.scene()->add(node); }
  // The action keeps a bare pointer to this Stand, so a Stand must stay where it is while its
  // actions can run.
  Action say(char what) {
    return [this, what] { story += what; };
  }
};

// The last length is longer than the longest timed case below, which takes 2 s, so whole sequences
// have to pass within a single step.
const double frames[] = {1.0 / 60, 0.075, 1, 30};

// Whatever the length of a frame: the same calls in the same order, and exactly the same end.
TEST(Actions, EndAlikeAtEveryFrameLength) {
  struct Case {
    const char* name;
    // A function instead of a finished action, because each frame length needs a new action bound
    // to its own Stand.
    Action (*build)(Stand&);
    const char* story;
    // These defaults are the state in which the node starts, so a case that names just a story
    // also checks that nothing else has changed.
    Vec at{10, 20};
    float scale = 1, turn = 0;
    int opacity = 255;
  };
  const Case cases[] = {
      {"sequence",
       [](Stand& s) {
         return seq(s.say('a'), delay(0.3f), s.say('b'), moveTo(0.7f, {33.3f, 7.7f}), s.say('c'));
       },
       "abc",
       {33.3f, 7.7f}},
      {"no length",
       [](Stand& s) {
         // Steps without length still set their end values, and the turn stays at 450 instead of
         // being brought down to 90.
         return seq(moveTo(0, {1, 2}), s.say('a'), scaleTo(0, 0), turnTo(0, 450), fadeTo(0, 7));
       },
       "a",
       {1, 2},
       0,
       450,
       7},
      {"tiny steps",
       [](Stand& s) {
         // One round takes 0.021 s, so a frame of 0.075 s covers more than three rounds and must
         // still make their calls alternately. The moves of 3 and -3 cancel out.
         return times(5, seq(moveBy(0.001f, {3, 0}), s.say('a'), moveBy(0.02f, {-3, 0}), s.say('b')));
       },
       "ababababab"},
      {"rounds read anew", [](Stand&) { return times(3, scaleBy(0.1f, 2)); }, "", {10, 20}, 8},
      {"branches",
       [](Stand& s) { return seq(all(seq(delay(0.5f), s.say('b')), seq(s.say('a'), delay(1.5f))), s.say('c')); },
       "abc"},
      {"negative step",
       [](Stand& s) {
         // The sum is 1 - 0.5 = 0.5 s, which is still positive: the call is made, but the move of
         // negative length leaves the node at its start.
         return seq(delay(1), moveTo(-0.5f, {0, 0}), s.say('a'));
       },
       "a"},
      {"negative total",
       [](Stand& s) {
         // Here the sum is 0.1 - 0.5 = -0.4 s. Such a sequence ends without doing anything, not
         // even the call at its beginning.
         return seq(s.say('a'), delay(0.1f), moveTo(-0.5f, {0, 0}), s.say('b'));
       },
       ""},
      {"relative moves add up",
       [](Stand&) {
         // All three work on the same position, so each must add its own change instead of writing
         // a place: (10, 20) + (10, 0) + (0, 10) + (0, 0) = (20, 30).
         return all(moveBy(1, {10, 0}), curveBy(0.5f, {0, 9}, {5, 9}, {0, 10}), jumpBy(0.7f, {0, 0}, 50, 3));
       },
       "",
       {20, 30}},
      {"the later absolute move wins",
       [](Stand&) {
         // Both end in the same update, so the branch that is listed last writes last.
         return all(moveTo(1, {1, 1}), curveTo(1, {5, 5}, {6, 6}, {2, 2}));
       },
       "",
       {2, 2}},
      {"whole turns", [](Stand&) { return seq(turnBy(1, -720), turnBy(0.5f, 90)); }, "", {10, 20}, 1, -630},
      {"fades start afresh",
       [](Stand&) { return seq(fadeOut(0.1f), fadeIn(0.1f), fadeTo(0.1f, 100)); },
       "",
       {10, 20},
       1,
       0,
       100},
      {"eased sequence",
       [](Stand& s) {
         // The easing bends the time of the whole sequence, not of each step. The calls keep their
         // order, and place resets the position before four moves of 1 lead to x = 4.
         return easeOut(
             7, seq(moveTo(1, {90, 0}), s.say('a'), place({0, 0}), times(4, seq(moveBy(0.1f, {1, 0}), s.say('b')))));
       },
       "abbbb",
       {4, 0}},
      {"sequence eased back and forth",
       [](Stand& s) {
         // This easing runs below 0 and beyond 1 on its way, yet passing a call twice must not
         // repeat it.
         return backInOut(seq(moveTo(0.5f, {5, 5}), s.say('a'), scaleTo(0.5f, 3), s.say('b')));
       },
       "ab",
       {5, 5},
       3},
      {"eased together",
       [](Stand& s) { return elasticOut(0.5f, all(scaleTo(1, 0.7f), s.say('a'), seq(delay(0.5f), s.say('b')))); },
       "ab",
       {10, 20},
       0.7f},
      {"nothing", [](Stand& s) { return seq(Action(), s.say('a'), times(0, s.say('b')), Action(Call<void()>())); },
       "a"},
  };
  for (auto& test : cases)
    for (double frame : frames) {
      SCOPED_TRACE(testing::Message() << test.name << " in frames of " << frame);
      Stand s;
      s.node->setAt({10, 20});
      s.node->run(test.build(s));
      // About 3 s and a few frames more: 6 steps for frames of 1 s, and 3 for frames of 30 s, the
      // first of which takes no time.
      s.rig.step(frame, int(3 / frame) + 3);
      EXPECT_EQ(s.story, test.story);
      EXPECT_EQ(s.node->actions(), 0);
      EXPECT_EQ(s.node->turn(), test.turn);
      EXPECT_EQ(s.node->scale(), test.scale);
      EXPECT_EQ(s.node->opacity(), test.opacity);
      // Places are sums of many small float changes and get a tolerance, while turn, scale and
      // opacity have to be exact.
      EXPECT_NEAR(s.node->at().x, test.at.x, 1e-4);
      EXPECT_NEAR(s.node->at().y, test.at.y, 1e-4);
    }
}

TEST(Actions, ShowTheirFirstMomentWithoutTime) {
  Stand s;
  s.node->setAt({0, 0});
  s.node->run(seq(s.say('a'), fadeIn(1)));
  s.node->run(moveTo(1, {100, 0}));
  // The first step makes the call and shows the beginning of the fade, opacity 0, although no time
  // has passed for either action. The second step then moves the node by a quarter of 100.
  s.rig.step(0.25);
  EXPECT_EQ(s.story, "a");
  EXPECT_EQ(s.node->opacity(), 0);
  EXPECT_EQ(s.node->at(), (Vec{0, 0}));
  s.rig.step(0.25);
  EXPECT_EQ(s.node->at(), (Vec{25, 0}));
}

TEST(Actions, StartedByAStepCostNoFrame) {
  Stand s;
  int calls = 0;
  Call<void()> next = [&] {
    // The call refers to the variable next itself, so next has to live as long as these actions.
    // The 1500th call starts no further one.
    if (++calls < 1500) s.node->run(call(next));
  };
  s.node->run(call(next));
  s.rig.step();
  EXPECT_EQ(calls, 1001); // the first, and as many others as one pass allows
  s.rig.step();
  EXPECT_EQ(calls, 1500);
}

TEST(Actions, EndlessOnesGoOn) {
  struct Case {
    const char* name;
    Action (*build)(Stand&);
    size_t calls; // after three frames of 0.5 s, the first of which takes no time
  };
  // Three frames make one second of action time. Rounds of 0.1 s therefore fit ten times, while
  // rounds with next to no length are held to one a frame, as they would otherwise never let the
  // step return.
  const Case cases[] = {
      {"without length once a frame", [](Stand& s) { return forever(s.say('a')); }, 3},
      {"hardly any length", [](Stand& s) { return forever(seq(s.say('a'), delay(1e-9f))); }, 3},
      {"negative never", [](Stand& s) { return forever(seq(s.say('a'), delay(-1))); }, 0},
      {"short rounds", [](Stand& s) { return forever(seq(delay(0.1f), s.say('a'))); }, 10},
      {"the largest count", [](Stand& s) { return times(4294967295u, seq(s.say('a'), delay(0.5f))); }, 3},
      {"the largest count without length", [](Stand& s) { return times(4294967295u, s.say('a')); }, 3},
      {"a very long delay", [](Stand& s) { return seq(s.say('a'), delay(1e12f), s.say('b')); }, 1},
      {"eased", [](Stand& s) { return sineIn(forever(s.say('a'))); }, 3},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    Stand s;
    s.node->run(test.build(s));
    s.rig.step(0.5, 3);
    EXPECT_EQ(s.story.size(), test.calls);
    EXPECT_EQ(s.node->actions(), 1);
  }
}

// A step that ends its own action lets the present update finish, and nothing that takes time begins behind it.
TEST(Actions, FinishTheUpdateInWhichTheyStopThemselves) {
  using End = Action (*)(Stand&);
  // Five ways to end the action from inside: leaving the scene, stopping all actions, stopping by
  // tag, clearing the scene, and dropping the last reference held outside. Each must give the same
  // story.
  const End ends[] = {
      [](Stand&) { return removeSelf(); },
      [](Stand& s) { return Action([&s] { s.node->stopActions(); }); },
      [](Stand& s) { return Action([&s] { s.node->stopActions(5); }); },
      [](Stand& s) { return Action([&s] { s.rig.scene()->clear(); }); },
      [](Stand& s) { return Action([&s] { std::exchange(s.node, nullptr)->remove(); }); },
  };
  struct Case {
    const char* name;
    Action (*build)(Stand&, Action end);
    const char* story;
  };
  const Case cases[] = {
      {"calls behind", [](Stand& s, Action end) { return seq(end, s.say('a'), s.say('b'), delay(0.001f), s.say('c')); },
       "ab"},
      {"loops end", [](Stand& s, Action end) { return forever(seq(delay(0.01f), s.say('a'), end, s.say('b'))); }, "ab"},
      {"counted loops end", [](Stand& s, Action end) { return times(9, seq(s.say('a'), end)); }, "a"},
      {"branches get their turn",
       [](Stand& s, Action end) {
         // Both delays run out in the same update, so the second branch still says a. Its next
         // delay would take time and does not begin, so b is missing.
         return all(seq(delay(0.05f), end), seq(delay(0.05f), s.say('a'), delay(0.001f), s.say('b')));
       },
       "a"},
      {"eased steps are steps", [](Stand& s, Action end) { return seq(end, sineOut(delay(0.001f)), s.say('a')); }, ""},
      {"nothing behind an eased sequence",
       [](Stand& s, Action end) {
         // The end inside the eased part also reaches the sequence around it: c takes no time, but
         // stands behind a delay that never began.
         return seq(easeOut(2, seq(delay(0.05f), s.say('a'), end, delay(0.001f), s.say('b'))), s.say('c'));
       },
       "a"},
  };
  for (size_t i = 0; i < std::size(ends); ++i)
    for (auto& test : cases)
      for (double frame : frames) {
        SCOPED_TRACE(testing::Message() << test.name << ", end " << i << ", frames of " << frame);
        Stand s;
        Ref<Sprite> node = s.node;
        // The tag must be 5, because the third way of ending stops by that number.
        s.node->run(test.build(s, ends[i](s)).tag(5));
        if (i == 4) node = nullptr; // then nothing but the action itself holds the node
        s.rig.step(frame, int(0.2 / frame) + 3);
        EXPECT_EQ(s.story, test.story);
        // The last way of ending has emptied s.node, so there is nothing left to ask.
        if (s.node) { EXPECT_EQ(s.node->actions(), 0); }
      }
}

TEST(Actions, OfOthersStopSilently) {
  Stand s;
  auto other = make<Node>();
  s.rig.scene()->add(other);
  // Both actions are due at 0.5 s in the same step. This one comes first, and removing the other
  // node must silence its x although the time for it has come.
  s.node->run(seq(delay(0.5f), [&] { other->remove(); }));
  other->run(seq(delay(0.5f), s.say('x')));
  s.node->run(seq(delay(0.5f), s.say('a')).tag(-888));
  s.node->run(seq(delay(0.5f), s.say('b')).tag(999));
  s.node->stopActions(-888);
  // No action has this tag, so two of the three remain: the one without a tag and the one with
  // 999.
  s.node->stopActions(7);
  EXPECT_EQ(s.node->actions(), 2);
  s.rig.step(1, 3);
  EXPECT_EQ(s.story, "b");
}

TEST(Actions, WaitOffStageAndHoldOnlyTheirCaptures) {
  Stand s;
  auto captured = make<Object>();
  Weak<Object> watched = captured;
  auto node = make<Node>();
  Weak<Node> life = node;
  node->run(seq(delay(0.5f), [captured = std::move(captured), &s] { s.story += 'a'; }));
  s.rig.step(1, 3);
  s.rig.scene()->add(node);
  s.rig.step(0.4, 2);
  EXPECT_EQ(s.story, "");
  node->detach(); // stands still
  s.rig.step(1, 3);
  s.rig.scene()->add(node);
  EXPECT_TRUE(watched);
  // The 0.4 s from before the detour still count: 0.4 + 0.2 passes the 0.5 s, and coming back
  // costs no extra frame without time.
  s.rig.step(0.2);
  EXPECT_EQ(s.story, "a");
  // The finished action has let go of what its call had captured, although the node itself lives
  // on.
  EXPECT_FALSE(watched);
  node = nullptr;
  s.rig.scene()->clear();
  EXPECT_FALSE(life);
}

TEST(Actions, RunOnOthersUntilTheseDie) {
  Stand s;
  auto other = make<Sprite>();
  s.rig.scene()->add(other);
  // The inner action moves and removes the other sprite, while the sequence around it waits on
  // s.node and goes on to its call after one second.
  s.node->run(seq(on(other.get(), seq(moveTo(1, {9, 9}), removeSelf())), s.say('a')));
  s.rig.step(0.5, 3);
  EXPECT_EQ(other->at(), (Vec{9, 9}));
  EXPECT_EQ(other->parent(), nullptr);
  EXPECT_EQ(s.story, "a");
  s.node->run(seq(on(other.get(), delay(100)), s.say('b')));
  s.rig.step(0.5, 3);
  // The inner delay would last 100 s. It does not keep its node alive, and once that is gone it
  // counts as finished, so b follows in the next step.
  other = nullptr;
  s.rig.step();
  EXPECT_EQ(s.story, "ab");
}

TEST(Actions, TurnTheShorterWay) {
  // From 350 to 10 the way leads up by 20, over 360, and the end is then set to exactly 10. Half a
  // turn either way goes upwards, so 180 and -180 both pass 90. A full 720 needs no movement at
  // all.
  const struct {
    float from, to, halfway;
  } cases[] = {{0, 90, 45}, {350, 10, 360}, {10, 350, 0}, {0, 180, 90}, {0, -180, 90}, {0, 270, -45}, {0, 720, 0}};
  for (auto& test : cases) {
    Stand s;
    s.node->setTurn(test.from);
    s.node->run(turnTo(1, test.to));
    s.rig.step(0.5, 2);
    EXPECT_EQ(s.node->turn(), test.halfway) << test.from << " to " << test.to;
    s.rig.step(0.5);
    EXPECT_EQ(s.node->turn(), test.to);
  }
}

TEST(Actions, FollowTheirEasing) {
  // With a move from 0 to 1 the x of the node is the eased progress itself. easeIn(2) squares the
  // time, 0.25 to 0.0625, and easeOut(2) takes its root, 0.25 to 0.5.
  const struct {
    const char* name;
    Action (*ease)(Action);
    double quarter, half;
  } cases[] = {
      {"easeIn", [](Action a) { return easeIn(2, a); }, 0.0625, 0.25},
      {"easeOut", [](Action a) { return easeOut(2, a); }, 0.5, 0.7071068},
      {"sineIn", sineIn, 0.0761205, 0.2928932},
      {"sineOut", sineOut, 0.3826834, 0.7071068},
      {"sineInOut", sineInOut, 0.1464466, 0.5},
      {"backOut", backOut, 0.8174097, 1.0876975},
      {"backInOut", backInOut, -0.0996818, 0.5},
      {"bounceOut", bounceOut, 0.4726563, 0.765625},
      {"elasticOut", [](Action a) { return elasticOut(0.5f, a); }, 1.1767767, 0.96875},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    Stand s;
    s.node->setAt({0, 0});
    s.node->run(test.ease(moveTo(1, {1, 0})));
    std::vector<float> places;
    for (int i = 0; i < 5; ++i) {
      s.rig.step(0.25);
      places.push_back(s.node->at().x);
    }
    EXPECT_EQ(places[0], 0);
    EXPECT_NEAR(places[1], test.quarter, 1e-5);
    EXPECT_NEAR(places[2], test.half, 1e-5);
    // The end must be exactly 1, also for the curves that overshoot on their way.
    EXPECT_EQ(places[4], 1);
  }
}

TEST(Actions, ShowFramesAndFillBars) {
  Stand s;
  Frames film;
  std::vector<Ref<Frame>> frames;
  // The frames change at 0.1 s and 0.4 s, and the moment of a change already shows the next one.
  // The last frame stays when the film is over.
  for (float seconds : {0.1f, 0.3f, 0.1f}) {
    frames.push_back(frameOf(Texture::whitePixel()));
    film.add(frames.back(), seconds);
  }
  auto filled = make<Bar>(frames[0]), other = make<Bar>(frames[0]);
  s.rig.scene()->add(filled);
  s.rig.scene()->add(other);
  filled->setPercent(20);
  filled->run(fillTo(0.4f, 60));
  // After 0.2 s at 50 the negative length of fillTo counts as none: the bar jumps to 70 in the
  // same step, and the fill before it is not lost.
  other->run(seq(fillFromTo(0.2f, 0, 50), fillTo(-1, 70)));
  s.node->run(play(film));
  s.node->run(play(Frames())); // changes nothing
  const struct {
    size_t frame;
    float filled, other;
  } moments[] = {{0, 20, 0}, {1, 30, 25}, {1, 40, 70}, {1, 50, 70}, {2, 60, 70}, {2, 60, 70}, {2, 60, 70}};
  for (auto& moment : moments) {
    SCOPED_TRACE(&moment - moments);
    s.rig.step(0.1);
    EXPECT_EQ(s.node->frame(), frames[moment.frame]);
    EXPECT_NEAR(filled->percent(), moment.filled, 1e-4);
    EXPECT_NEAR(other->percent(), moment.other, 1e-4);
  }
}

// The game's widgets spread what they are told to their parts.
TEST(Actions, GoThroughTheVirtualSetters) {
  struct Widget : Sprite {
    std::string told;
    void setAt(Vec at) override { told += 'p', Sprite::setAt(at); }
    void setScale(float scale) override { told += 's', Sprite::setScale(scale); }
    void setOpacity(int opacity) override { told += 'o', Sprite::setOpacity(opacity); }
    void setVisible(bool visible) override { told += 'v', Sprite::setVisible(visible); }
  };
  Stand s;
  auto widget = make<Widget>();
  s.rig.scene()->add(widget);
  // Each action without length has to reach its setter exactly once, since a second call would add
  // another letter.
  widget->run(seq(moveBy(0, {1, 1}), scaleTo(0, 2), fadeTo(0, 9), hide()));
  s.rig.step();
  EXPECT_EQ(widget->told, "psov");
}

} // namespace
} // namespace eng
