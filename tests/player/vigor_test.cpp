/*
 * Checks how vigour grows back with time, and what a refill changes and shows. The tests set the
 * shared system up directly and let time pass with wait, or move now to imitate time spent in the
 * background. Screen stands in for the listeners and counts the times the user information is
 * asked for.
 */
#include "player/vigor.h"

#include "player/game.h"
#include "player/prepaid.h"
#include "player/user.h"

namespace {
struct Screen : eng::Object, KVigorSystemNotification, KUserInformationNotification {
  // Nothing separates two reports, so a second one in the same case would spoil the comparison.
  void buyVigorNotification(int code, RBuyType type) override { bought += eng::fmt("%d %d", code, type); }
  void userInformationNotification(int) override { asked++; }
  std::string bought;
  int asked = 0; // the server, for the player's numbers
};

KVigorSystem* vigor() { return KVigorSystem::shareKVigorSystem(); }
KUserInformationModel* user() { return KUserInformationModel::shareKUserInformationModel(); }

class Vigor : public Game {
protected:
  Vigor() {
    vigor()->registerNotificationList(screen.get());
    user()->registerNotificationList(screen.get());
    vigor()->setVigorMaxLimit(60);
    vigor()->setEnergyMaxLimit(10);
  }
  eng::Ref<Screen> screen = eng::make<Screen>();
};
} // namespace

TEST_F(Vigor, ComesBackPointByPoint) {
  vigor()->setVigor(57);
  vigor()->setVigorLocalGrantTime(now + 10);
  wait(10);
  // Nothing is granted at the due second itself, only one later. The next point is counted from
  // the due time: 10 + 300 - 11 leaves 299.
  EXPECT_EQ(vigor()->getVigor(), 57);
  wait(1);
  EXPECT_EQ(vigor()->getVigor(), 58);
  EXPECT_EQ(vigor()->getVigorRemainTime(), 299);
  EXPECT_EQ(screen->asked, 1);

  now += 3600; // in the background; the server will say how many points that was
  wait(5);
  // An hour would be worth twelve points, but one is granted here and the server is asked for the
  // true number.
  EXPECT_EQ(vigor()->getVigor(), 59);
  EXPECT_EQ(screen->asked, 2);
  wait(300);
  EXPECT_EQ(vigor()->getVigor(), 60);
  // A full bar neither counts down nor asks the server, so the count stays at 3.
  wait(1000);
  EXPECT_EQ(vigor()->getVigorRemainTime(), 0);
  EXPECT_EQ(screen->asked, 3);
}

TEST_F(Vigor, SpendingFromAFullBarBeginsTheWait) {
  // The old due time lies far in the past. If it were still used after the spending, a point would
  // come at once instead of after 300 seconds.
  vigor()->setVigorLocalGrantTime(now - 5000);
  vigor()->setVigor(60);
  vigor()->rectifyVigor(-5);
  EXPECT_EQ(vigor()->getVigorRemainTime(), 299);
  wait(299);
  EXPECT_EQ(vigor()->getVigor(), 55);
  wait(1);
  EXPECT_EQ(vigor()->getVigor(), 56);
  vigor()->rectifyVigor(-100);
  // Taking 100 from 56 stops at 0.
  EXPECT_EQ(vigor()->getVigor(), 0);
}

TEST_F(Vigor, AFullBarThatTheServerLowersWaitsAsLong) {
  vigor()->setVigorLocalGrantTime(now - 5000);
  vigor()->setVigor(60);
  // A value set directly must start the same new wait as spending does.
  vigor()->setVigor(50);
  wait(299);
  EXPECT_EQ(vigor()->getVigor(), 50);
  wait(1);
  EXPECT_EQ(vigor()->getVigor(), 51);
}

TEST_F(Vigor, ALowerLimitTakesNothingAway) {
  vigor()->setVigor(57);
  vigor()->setVigorLocalGrantTime(now + 10);
  // Vigour above the new limit is kept but no longer grows, so the due time passes without a point
  // or a question to the server.
  vigor()->setVigorMaxLimit(50);
  wait(20);
  EXPECT_EQ(vigor()->getVigor(), 57);
  EXPECT_EQ(vigor()->getVigorRemainTime(), 0);
  EXPECT_EQ(screen->asked, 0);
}

TEST_F(Vigor, NothingIsGrantedDuringABattle) {
  vigor()->setVigor(10);
  vigor()->setVigorLocalGrantTime(now);
  // The point is due, yet during a battle it is skipped: the wait starts anew at 299 and the
  // server is not asked.
  user()->setIsBattle(true);
  wait(1);
  EXPECT_EQ(vigor()->getVigor(), 10);
  EXPECT_EQ(vigor()->getVigorRemainTime(), 299);
  EXPECT_EQ(screen->asked, 0);
}

TEST_F(Vigor, Refills) {
  std::string shown;
  playerHooks.recharge = [&](const char* reason) { shown += reason; };
  playerHooks.guide = [&](int state) { shown += std::to_string(state); };
  // An answer starts with the result and the kind, 0 for vigour and 1 for energy. A success fills
  // that bar and takes the diamonds, here 100 - 20 = 80. A refusal changes no number, and only for
  // vigour does it show something.
  struct {
    Fields answer;
    const char *told, *shown;
    int vigor, energy, diamonds;
  } cases[] = {
      {{0, 0, 20, 2, 1}, "0 0", "", 60, 2, 80}, {{0, 1, 20, 1, 1}, "0 1", "", 5, 10, 80},
      {{1, 0}, "1 0", "Buy_Vigour", 5, 2, 100}, {{2, 0}, "2 0", "B-136", 5, 2, 100},
      {{2, 1}, "2 1", "", 5, 2, 100},           {{3, 0}, "3 0", "Z-732308", 5, 2, 100}, // and where to pay for more
      {{3, 1}, "3 1", "", 5, 2, 100},           {{}, "-99 0", "", 5, 2, 100},
  };
  for (auto& c : cases) {
    vigor()->setVigor(5);
    vigor()->setEnergy(2);
    vigor()->setBuyVigorCount(4);
    vigor()->setCanBuyVigorCount(0);
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(100);
    // An empty answer stands for a failed call, which is told as -99.
    vigor()->protocolCallback61(!c.answer.count(), c.answer);
    // The alerts are moved out before the loop, so one raised by pressing a button cannot change
    // the list being walked.
    for (auto& alert : std::exchange(alerts, {})) {
      shown += alert.message;
      alert.pressed();
    }
    EXPECT_EQ(std::exchange(screen->bought, ""), c.told);
    EXPECT_EQ(std::exchange(shown, ""), c.shown) << c.told;
    EXPECT_EQ(vigor()->getVigor(), c.vigor) << c.told;
    EXPECT_EQ(vigor()->getEnergy(), c.energy) << c.told;
    EXPECT_EQ(KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), c.diamonds) << c.told;
  }
  // The price depends on the refills already bought: the first costs 10, the second 20, the third
  // 100.
  for (auto [bought, price] : {std::pair{0, 10}, {1, 20}, {2, 100}}) {
    vigor()->setBuyVigorCount(bought);
    EXPECT_EQ(vigor()->getVigorPrice(), price) << bought;
  }
}
