/*
 * Moves a scroll view by finger, by code and by frames stepped by hand, and compares its offset
 * with computed values. The view under test counts its direct offset changes, which are held
 * against the number of onScroll calls. A drag leaves the finger down, so the test that calls it
 * decides what ends the touch, and the frames stepped afterwards decide how much of a coast or a
 * spring back is seen.
 */
#include "engine/widgets/scroll.h"

#include "engine/app/rig.h"
#include "engine/widgets/menu.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace eng;

namespace {

// Counts the calls that move at once, not the animated requests. For told to equal moves, dragging
// and coasting have to pass through this override too, with one onScroll for each call.
struct Board : Scroll {
  using Scroll::Scroll;
  int moves = 0;
  void setOffset(Vec offset, bool animated = false) override {
    if (!animated) ++moves;
    Scroll::setOffset(offset, animated);
  }
};

struct ScrollTest : testing::Test {
  Rig rig;
  Board* board = put(rig.scene(), make<Board>(Size{100, 100}), {.at = {200, 200}});
  int told = 0;
  ScrollTest() {
    // A view of 100 and a content of 400 give vertical offsets from -300 at the top to 0 at the
    // bottom.
    board->setContentSize({100, 400});
    board->onScroll = [this] { ++told; };
  }
  void drag(Vec way) {
    rig.down({250, 250});
    rig.move(Vec{250, 250} + way);
  }
  void expectAt(Vec offset, const char* why) {
    EXPECT_NEAR(board->offset().x, offset.x, 0.01f) << why;
    EXPECT_NEAR(board->offset().y, offset.y, 0.01f) << why;
  }
};

TEST_F(ScrollTest, FollowsTheFinger) {
  // Here to is the offset while the finger is down, rest the one after it has left. Beyond a bound
  // a third counts: -20 + 50 is 30 too far, which gives 10. Content of 40 in a view of 100 rests
  // at 60, and 30 more gives 70.
  struct {
    const char* why;
    Scroll::Direction direction;
    bool bounces;
    Size content;
    Vec from, way, to, rest;
  } cases[]{
      {"inside", Scroll::Vertical, true, {100, 400}, {0, -200}, {30, 50}, {0, -150}, {0, -150}},
      {"both ways", Scroll::Both, true, {300, 400}, {-100, -200}, {30, 50}, {-70, -150}, {-70, -150}},
      {"a third past the end", Scroll::Vertical, true, {100, 400}, {0, -20}, {0, 50}, {0, 10}, {0, 0}},
      {"a third past the top", Scroll::Vertical, true, {100, 400}, {0, -300}, {0, -60}, {0, -320}, {0, -300}},
      {"no bounce", Scroll::Vertical, false, {100, 400}, {0, -20}, {0, 50}, {0, 0}, {0, 0}},
      {"short content hangs from the top", Scroll::Vertical, true, {100, 40}, {0, 60}, {0, 30}, {0, 70}, {0, 60}},
      {"a trembling finger", Scroll::Vertical, true, {100, 400}, {0, -200}, {0, 3}, {0, -200}, {0, -200}},
  };
  for (auto& c : cases) {
    board->direction = c.direction;
    board->bounces = c.bounces;
    board->setContentSize(c.content);
    board->setOffset(c.from);
    drag(c.way);
    expectAt(c.to, c.why);
    rig.step(1 / 60., 20); // the finger rests, so that nothing coasts
    rig.up();
    // A sixth of a second must suffice to spring back.
    rig.step(1 / 60., 10);
    expectAt(c.rest, c.why);
  }
  EXPECT_EQ(told, board->moves);
}

TEST_F(ScrollTest, Coasts) {
  board->setOffset({0, -300});
  // The drag ends at -290 with a speed of 10 a frame, and each later frame keeps 0.95 of the one
  // before: 10, then 9.5.
  drag({0, 10});
  rig.up();
  rig.step();
  expectAt({0, -280}, "as fast as the finger");
  rig.step();
  expectAt({0, -270.5f}, "a little slower each frame");
  rig.step(1 / 60., 100);
  float rest = board->offset().y;
  // The sum of the shrinking steps when the coast stops at a speed of about 1: 9.05 / 0.05 = 181,
  // so it rests near -109.
  EXPECT_NEAR(rest, -290 + (10 - 0.95f) / 0.05f, 1);
  rig.step(1 / 60., 10);
  EXPECT_EQ(board->offset().y, rest);
  EXPECT_EQ(told, board->moves);

  board->setOffset({0, -300});
  drag({0, 20});
  rig.up();
  rig.step();
  // Setting the offset also ends the coast that is under way.
  board->setOffset({0, -100});
  rig.step();
  expectAt({0, -100}, "code has the last word");

  drag({0, 50});
  rig.cancel();
  rig.step(1 / 60., 60);
  expectAt({0, -50}, "a cancelled touch throws nothing");
}

TEST_F(ScrollTest, MovesByCode) {
  board->setOffset(board->minOffset());
  expectAt({0, -300}, "the top");
  board->setOffset({0, 77});
  expectAt({0, 77}, "not held to the bounds");
  board->setOffset({0, -100}, true);
  expectAt({0, 77}, "begins with the next frame");
  // One long frame covers the whole animation.
  rig.step(0.2);
  expectAt({0, -100}, "");
  board->setOffset({0, 0}, true);
  auto kept = board->detach();
  expectAt({0, 0}, "does not stop half-way when it leaves");
}

TEST_F(ScrollTest, ClaimsOneFingerInsideOfItsView) {
  // Each round lifts the finger before undo, so that no touch reaches into the next case.
  struct {
    const char* why;
    std::function<void()> set, undo;
  } cases[]{
      {"hidden", [&] { rig.scene()->setVisible(false); }, [&] { rig.scene()->setVisible(true); }},
      {"touches off", [&] { board->setTouchEnabled(false); }, [&] { board->setTouchEnabled(true); }},
      {"dragging off", [&] { board->draggable = false; }, [&] { board->draggable = true; }},
      {"elsewhere",
       [&] {
         board->setAt({0, 0});
       },
       [&] {
         board->setAt({200, 200});
       }},
  };
  board->setOffset({0, -200});
  for (auto& c : cases) {
    c.set();
    drag({0, 20});
    rig.up();
    expectAt({0, -200}, c.why);
    c.undo();
  }
  drag({0, 20});
  // Were the second finger followed, its 40 would show in the offset; lifting it must not end the
  // first one's drag.
  rig.down({250, 250}, 1);
  rig.move({250, 290}, 1);
  expectAt({0, -180}, "second finger");
  rig.up(1);
  EXPECT_TRUE(board->isDragging());
}

TEST_F(ScrollTest, TellsItsItemsWhetherItWasDragged) {
  std::string heard;
  auto* menu = put(board->content(), make<Menu>());
  menu->retake({.priority = -128});
  auto picture = make<Node>();
  picture->setSize({100, 400});
  // The picture is as large as the content, so the finger stays on the item while it drags. The
  // item fires either way and has to ask isMoved; the last tap shows that a new touch clears the
  // answer.
  put(menu, item(picture, nullptr, [&] { heard += board->isMoved() ? 'd' : 't'; }), {.at = {50, 200}});
  rig.tap({250, 250});
  drag({0, 20});
  rig.up();
  rig.tap({250, 250});
  EXPECT_EQ(heard, "tdt");
}

TEST_F(ScrollTest, MayGoWhileItMoves) {
  // The view leaves during the first move, so the lift and the frame after it come when it is
  // gone.
  board->onScroll = [this] { board->remove(); };
  drag({0, 20});
  rig.up();
  rig.step();
  EXPECT_EQ(rig.scene()->count(), 0);
}

} // namespace
