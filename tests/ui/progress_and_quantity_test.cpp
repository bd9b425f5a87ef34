/*
 * Drives a progress bar, a quantity slider and a number selector through a simulated screen and
 * compares what they show and tell. Each fixture is itself the delegate: callbacks add words or
 * numbers to a string, or raise a counter, so that one comparison proves which calls came and in
 * what order. The tests let time pass through the rig, frame by frame or until it settles, and
 * read the state in between.
 */
#include "engine/widgets/bar.h"
#include "ui/buttons.h"
#include "ui/progress_view.h"
#include "ui/quantity_selector.h"
#include "widgets.h"

#include <functional>

using namespace eng;

namespace {

struct ProgressTest : Widgets, LProgressViewDelegate {
  std::string told;
  LProgressView* view;
  // Runs inside the callback, so a test can pause or reset the view while it still reports a full
  // bar.
  std::function<void()> whenFull = [] {};
  ProgressTest() {
    rig.pictureSize("empty.png", {200, 10});
    rig.pictureSize("full.png", {200, 10});
    view = put(rig.scene(), LProgressView::create("empty.png", "full.png"));
    view->setDelegate(this);
  }
  void isFull() override {
    told += "full ";
    whenFull();
  }
  void isEmpty() override { told += "empty "; }
  void isFinish() override { told += "finish"; }
  float percent() const { return as<Bar>(view->childAt(0))->percent(); }
};

TEST_F(ProgressTest, ShowsAValueAtOnce) {
  struct {
    // What setProgress and setExpProgress have to show. Exactly 1 is a full bar for the former,
    // but above 1 the fraction counts: 1.25 gives 25 and 2 gives 0. The latter shows whole numbers
    // from 0 up as 1 percent; below zero both show 0.
    float value, percent, experience;
  } cases[]{{1, 100, 1}, {2, 0, 1}, {1.25f, 25, 25}, {.12345f, 12.3f, 12.3f}, {0, 0, 1}, {-1, 0, 0}};
  for (auto& c : cases) {
    view->setProgress(c.value, false);
    EXPECT_NEAR(percent(), c.percent, 1e-3) << c.value;
    view->setExpProgress(c.value, false);
    EXPECT_NEAR(percent(), c.experience, 1e-3) << c.value;
    view->setProgress(0, false);
  }
}

TEST_F(ProgressTest, RunsToAValue) {
  view->setProgress(.5f, true);
  rig.step(1. / 60, 10);
  view->setProgress(.8f, true); // starts anew from where it stands
  rig.settle();
  EXPECT_NEAR(percent(), 80, 1e-3);
  EXPECT_EQ(told, "finish");
}

TEST_F(ProgressTest, FillsABarForEachLevel) {
  view->setExpProgress(2.3f, true);
  rig.settle();
  EXPECT_EQ(told, "full empty full empty finish");
  EXPECT_NEAR(percent(), 30, 1e-3);
  EXPECT_FLOAT_EQ(view->getProgress(), .3f);

  told.clear();
  view->setExpProgress(1.5f, true);
  rig.step();
  view->setExpProgress(0.6f, true); // goes on to the new value
  rig.settle();
  // The full bar that 1.5 called for is still passed, although .6 could be reached from .3 without
  // one.
  EXPECT_EQ(told, "full empty finish");
  EXPECT_NEAR(percent(), 60, 1e-3);
}

TEST_F(ProgressTest, MayBeHeldOrSetWhileItIsFull) {
  whenFull = [&] { view->pauseAllSchedulerAndActions(); }; // the screen celebrates the level
  view->setExpProgress(1.3f, true);
  rig.step(1. / 60, 200);
  EXPECT_EQ(percent(), 100);
  view->resumeAllSchedulerAndActions();
  rig.settle();
  EXPECT_EQ(std::exchange(told, ""), "full empty finish");

  whenFull = [&] { view->setProgress(1, false); }; // the last level
  view->setExpProgress(2.3f, true);
  rig.settle();
  // Setting a value at once from within isFull ends the run: the rest of 2.3 is dropped, and
  // neither empty nor finish follows.
  EXPECT_EQ(percent(), 100);
  EXPECT_EQ(told, "full ");
}

TEST_F(ProgressTest, RunsAgainAfterItWasTakenAway) {
  // Holds the view while it is in no scene; remove() could otherwise destroy it.
  Ref<LProgressView> kept(view);
  view->setExpProgress(2.3f, true);
  rig.step();
  view->remove();
  put(rig.scene(), kept);
  view->setExpProgress(.6f, true);
  rig.settle();
  EXPECT_NEAR(percent(), 60, 1e-3);
}

struct QuantityTest : Widgets, LSelectDelegate, LSliderDelegate {
  std::string told;
  int changes = 0;
  QuantityTest() {
    rig.pictureSize("exp/number_box_bg.png", {180, 24});
    rig.pictureSize("exp/number_line_bg.png", {180, 14});
    rig.pictureSize("exp/number_line.png", {180, 14});
    rig.pictureSize("picker_handgrip.png", {18, 18});
    for (auto name : {"menu_reduce.png", "menu_add.png"}) rig.pictureSize(name, {24, 24});
  }
  void relustNumber(int number) override { told += std::to_string(number); }
  void sliderChanged() override { changes++; }
};

// The slider's bar reaches from 70 to 250, its buttons lie at 57 and 263.
TEST_F(QuantityTest, SlidesAndSteps) {
  auto* slider = put(rig.scene(), LSlider::create(), {.at = {160, 240}});
  slider->setDelegate(this);
  const Vec less{57, 241}, more{263, 241};
  rig.tap({160, 241}); // nothing to choose from
  rig.tap(more);
  EXPECT_EQ(slider->getSlider(), 0);

  slider->setSliderMin(2);
  slider->setSliderMax(10);
  struct {
    Vec from, to;
    // Each case starts from the value the one before left. The value is the finger's share of the
    // 180 wide bar times the maximum, rounded, and at least the minimum: 160.5 gives 90.5 / 180 *
    // 10, about 5, not the 6 midway between 2 and 10. A touch that begins outside, at 300, moves
    // nothing.
    int value;
  } cases[]{{{240, 241}, {248, 300}, 10},
            {{160, 241}, {160.5f, 241}, 5},
            {{160, 241}, {20, 241}, 2},
            {less, less, 2},
            {more, more, 3},
            {{300, 241}, {160, 241}, 3}};
  for (auto& c : cases) {
    rig.down(c.from);
    rig.move(c.to);
    rig.up();
    EXPECT_EQ(slider->getSlider(), c.value);
  }

  changes = 0;
  rig.down(more);
  rig.step(1. / 60, 17);
  EXPECT_EQ(slider->getSlider(), 3);
  // 25 frames make .417 s, enough for the steps at .3 s and .4 s: 3 becomes 5.
  rig.step(1. / 60, 8); // 0.3 s, then every 0.1 s
  EXPECT_EQ(slider->getSlider(), 5);
  rig.move({263, 300});
  rig.step(1. / 60, 60);
  rig.up();
  EXPECT_EQ(slider->getSlider(), 5);
  EXPECT_EQ(changes, 2);
}

TEST_F(QuantityTest, ConfirmsOnce) {
  rig.pictureSize("parameter_brown_min.png", {34, 20});
  const Vec confirm{110, 192}, cancel{210, 192};
  struct {
    int number;
    Vec tap;
    const char* told;
    bool closes;
  } cases[]{{7, confirm, "7", true}, {7, cancel, "", true}, {0, confirm, "", false}, {7, {20, 20}, "", false}};
  for (auto& c : cases) {
    // Covers the whole screen below the selector; a tap that came through would add its word.
    auto* below = put(rig.scene(), LMenu::create({320, 480}), {.at = {160, 240}});
    below->setTarget([&] { told += "below"; });
    Weak<LSelectLayer> selector = put(rig.scene(), LSelectLayer::create());
    selector->setDelegate(this);
    selector->setMaxNumber(9);
    selector->setNumber(c.number);
    told.clear();
    rig.tap(c.tap);
    EXPECT_EQ(told, c.told);
    EXPECT_EQ(!selector, c.closes);
    rig.scene()->clear();
  }
}

} // namespace
