// The bars below the cards, and the clock.
#include "battle/view/battle_clock.h"
#include "battle/view/blood_bar.h"
#include "ui/widgets.h"

#include <cmath>

using namespace eng;

namespace {

struct Bars : Widgets {
  YBloodBar* bar(int hp, int en = 100) { return put(rig.scene(), YBloodBar::create(hp, en)); }
  static float shown(const YBloodBar* bar, int row) { return bar->childAt(row ? 7 : 3)->scaleX(); } // health, energy
};

TEST_F(Bars, RunToTheirValue) {
  // A full bar is 45 long and the length is cut to a whole number: 35 of 100 gives 15.75, so 15. A
  // run takes .005 seconds a point, so losing 65 takes .325. A new limit scales the health with
  // it: 50 of 100 becomes 100 of 200, length 22. Setting health or adding to it by addHp shows at
  // once.
  struct {
    void (*change)(YBloodBar&);
    int value, length;
    double seconds;
  } cases[] = {
      {[](YBloodBar& bar) { bar.minusHpTo(35); }, 35, 15, .325},
      {[](YBloodBar& bar) { bar.minusHp(300); }, 0, 2, .5}, // never quite empty
      {[](YBloodBar& bar) { bar.minusHp(-20); }, 120, 54, .1},
      {[](YBloodBar& bar) { bar.addHp(20); }, 100, 45, 0},
      {[](YBloodBar& bar) { bar.addHpTo(50); }, 50, 22, .25},
      {[](YBloodBar& bar) { bar.setHp(150); }, 150, 67, 0},
      {[](YBloodBar& bar) { bar.setHp(50), bar.changeHpLimit(200); }, 100, 22, 0},
      {[](YBloodBar& bar) { bar.minusHp(50), bar.minusHp(10); }, 40, 18, .25}, // the longer run leaves what holds now
      {[](YBloodBar& bar) { bar.minusHp(90), bar.setHp(80); }, 80, 36, .45},
  };
  for (auto& [change, value, length, seconds] : cases) {
    auto* tested = bar(100);
    change(*tested);
    EXPECT_EQ(tested->getCurrentHp(), value);
    rig.step(.001);
    // Stops just short of the end, where the bar must still be on its way; the .02 after it
    // carries it over. Too fast a run fails here, too slow a run below.
    if (seconds > 0) {
      rig.step((seconds - .01) / 10, 10);
      EXPECT_NE(shown(tested, 0), length) << value;
    }
    rig.step(.02);
    EXPECT_EQ(shown(tested, 0), length) << value;
    EXPECT_EQ(shown(tested, 1), 45);
  }
}

// As bosses have it.
TEST_F(Bars, KeepEachPointOfMuchHealth) {
  // A float cannot hold this number exactly, so health that passed through one would lose the last
  // point.
  constexpr int much = 1'000'000'001;
  auto* tested = bar(much);
  tested->changeHpLimit(much);
  EXPECT_EQ(tested->getCurrentHp(), much);
  // The 50 is a percentage, not a number of points. Half of the odd total would be 500,000,000.5,
  // and the spare half point stays with the health.
  tested->minusHpTo(50);
  EXPECT_EQ(tested->getCurrentHp(), much / 2 + 1);
}

TEST_F(Bars, NoMaximumNeedsNoTime) {
  // A maximum of 0 is raised to 1, which keeps the division for the length and for a changed limit
  // finite.
  auto* tested = bar(0, 0);
  EXPECT_EQ(tested->getMaxEn(), 1);
  tested->minusHp(5);
  tested->changeHpLimit(10);
  rig.settle();
  EXPECT_TRUE(std::isfinite(shown(tested, 0)));
}

struct Clock : Object, YGameTimeManagerDelegate {
  std::string told;
  void timeChange(int minutes, int seconds) override { told += fmt("%d:%02d ", minutes, seconds); }
  void timeOver() override { told += "over "; }
};

TEST(BattleClock, TellsEachSecondOnce) {
  auto listener = make<Clock>();
  auto clock = YGameTimeManager::create();
  clock->setDelegate(listener.get());
  // Only whole seconds of the maximum count, so the clock starts at 90 and not at 90.7.
  clock->setMaxCurrentTime(90.7f);
  clock->updateAction(1);
  EXPECT_EQ(std::exchange(listener->told, ""), "over ") << "the maximum holds from the next start on";
  clock->refreshTime();
  // The start itself tells 1:30. Then 89.9 tells 1:29, 89.8 is still the same second and stays
  // silent, 88.9 tells 1:28 and 1.9 tells 0:01, with the seconds between left out.
  for (float seconds : {.1f, .1f, .9f, 87.f}) clock->updateAction(seconds);
  EXPECT_EQ(std::exchange(listener->told, ""), "1:30 1:29 1:28 0:01 ");
  // Time stops at 0 and does not go below. 0:00 is told once, but "over" comes with each further
  // update.
  clock->updateAction(5);
  clock->updateAction(5);
  EXPECT_EQ(listener->told, "0:00 over over ");
  EXPECT_EQ(clock->getCurrentTime(), 0);
}

} // namespace
