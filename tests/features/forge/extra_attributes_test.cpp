/*
 * Checks the rating, unlocking, rerolling and training of a sword's extra attributes. The fixtures
 * put the sword into the bag and open either the list or the page of its first attribute. Requests
 * are answered by hand: 90 for unlocking and rerolling, 236 for training. The tests look at the
 * model and at LNoClickLayer, which blocks touches during a request or an animation and must go
 * away afterwards.
 */
#include "data/texts.h"
#include "equipment/bag_fixture.h"
#include "forge/extra_attribute_screen.h"
#include "forge/training_amount.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/prepaid.h"

using namespace eng;
using testing::ElementsAre;

TEST_F(Equipment, ColoursShowHowFarAnAttributeIsTrained) {
  // Twenty of 100 is still step 1 and 21 is step 2; the full value gives 5. A value above the
  // maximum, a maximum of 0 and quality 1 give 0.
  const struct {
    int value, most, quality, step;
  } cases[] = {{0, 100, 3, 1},   {20, 100, 3, 1},  {21, 100, 3, 2}, {50, 100, 3, 3}, {80, 100, 3, 4},
               {100, 100, 3, 5}, {101, 100, 3, 0}, {5, 0, 3, 0},    {0, 0, 3, 0},    {50, 100, 1, 0}};
  for (auto& [value, most, quality, step] : cases) EXPECT_EQ(trainedStep(value, most, quality), step) << value;
}

struct ExtraAttributes : Equipment {
  KEquipInfoModel* sword = add("a", Dawnblade, 20);
  KEquipConnectionServer* requests = KEquipConnectionServer::shareKEquipConnectionServer();
  ExtraAttributes() {
    sword->setArrExtAttribute({"305", "999", "307"}); // the table does not know the second one
    // The lists run side by side: entry 0 is attribute 305 with value 105, active, and entry 2 is
    // 307 with value 6, still locked.
    sword->setArrExtAttValue({"105", "0", "6"});
    sword->setArrExtAttIsAct({"1", "0", "0"});
    sword->setExtAttLevel({"10", "20", "35"});
    KPlayerGuideSystem::shareKPlayerGuideSystem()->raiseGuideFinishState(36, 1);
    KCoinSystem::shareKCoinSystem()->setCoin(100000);
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(20);
    KUserInformationModel::shareKUserInformationModel()->setFusionRarePoints(10);
  }
  void settle(float seconds) {
    for (; seconds > 0; seconds -= .1f) rig.step(.1f);
  }
};

TEST_F(ExtraAttributes, UnlocksTheOneThatWasTapped) {
  open(screen("TEquipBaptizeView", Ref<KEquipInfoModel>(sword)));
  settle(1);
  // The 2 is the place of the attribute, counted from 0, so this answer unlocks 307.
  const Fields unlocked{0, "a", 2, 307, 0, 0, 0, 0, 0};
  EXPECT_EQ(waiting(90), 0);
  EXPECT_THAT(sword->getArrExtAttIsAct(), ElementsAre("1", "0", "0"));
  tap(160, 160);
  answer(90, {}, true);
  EXPECT_THAT(sword->getArrExtAttIsAct(), ElementsAre("1", "0", "0"));
  // After the lost answer comes a refusal and then success; the tap must work again each time.
  for (int result : {5, 0}) {
    tap(160, 160);
    answer(90, result ? Fields{result} : unlocked);
  }
  EXPECT_TRUE(LNoClickLayer::getIsExist());
  settle(1.5f);
  EXPECT_FALSE(LNoClickLayer::getIsExist());
  EXPECT_THAT(sword->getArrExtAttIsAct(), ElementsAre("1", "0", "1"));
}

struct OneExtraAttribute : ExtraAttributes {
  // Made after the base constructor has run, so the sword already has its attributes. The test
  // owns a reference of its own, which keeps the page alive until it is dropped.
  Ref<PBaptizeOperationView> view = make<PBaptizeOperationView>(sword, extraPlaces (*sword)[0]);
  OneExtraAttribute() {
    open(view);
    settle(1);
  }
  void closeAlert() {
    settle(.3f); // it takes no tap before that
    tap("OK");
  }
  void reroll() {
    tap(79, 163);
    closeAlert();
  }
  void train() { tap(79, 63); }
  int alerts() const { return GAlertView::open(); }
};

TEST_F(OneExtraAttribute, ComesFromTheServer) {
  const Fields changed{0, "a", 0, 301, 0, 0, 10, 1, 3, 4, 1, 2};
  EXPECT_EQ(waiting(90), 0);
  EXPECT_EQ(sword->getArrExtAttribute()[0], "305");
  // Each refusal brings one message and lifts the lock, or the next reroll could not be tapped.
  for (int refusal = 1; refusal <= 5; refusal++) {
    reroll();
    answer(90, {refusal});
    EXPECT_EQ(alerts(), 1) << refusal;
    closeAlert();
  }
  EXPECT_FALSE(LNoClickLayer::getIsExist());

  reroll();
  answer(90, changed);
  EXPECT_EQ(KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), 10);
  KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(0);
  EXPECT_THAT(sword->getArrExtAttribute(), ElementsAre("301", "999", "307"));
  EXPECT_THAT(sword->getArrExtAttValue(), ElementsAre("0", "0", "6"));
  EXPECT_GT(blocked(), 1) << "while the wheel turns";

  reroll(); // without diamonds
  EXPECT_EQ(alerts(), 1);
  closeAlert();
  // Loading the screens anew makes the page ask 230 again. The 1 in the answer makes the next
  // reroll free, though no diamonds are left.
  systems::Hook<systems::Load>::run(systems::Load::Screens, systems::Load::Screens);
  answer(230, {0, 1});
  reroll(); // for free
  EXPECT_EQ(alerts(), 0);
  // Eight fields instead of twelve: the attribute stays 301 and the lock is lifted.
  answer(90, {0, "a", 0, 0, 0, 0, 0, 1}); // cut
  EXPECT_FALSE(LNoClickLayer::getIsExist());
  EXPECT_EQ(sword->getArrExtAttribute()[0], "301");
}

TEST_F(OneExtraAttribute, ShowsWhatALostAnswerHasChanged) {
  answer(230, {}, true);
  reroll();
  // Changes the model as if the server had done the reroll although its answer does not arrive.
  // News of another piece must not reveal it early; the page shows it once its own request has
  // failed.
  sword->setArrExtAttribute({"301", "999", "307"});
  sword->setArrExtAttValue({"0", "0", "6"});
  push({0, 0, "another"});
  rig.settle();
  EXPECT_THAT(read(), testing::Not(testing::HasSubstr(words("T-001") + "|0|"))) << "while the player waits";
  answer(90, {}, true);
  rig.settle();
  EXPECT_THAT(read(), testing::HasSubstr(words("T-001") + "|0|"));
}

TEST_F(OneExtraAttribute, IsTrained) {
  // The gain of 12 raises 105 to 117.
  const Fields trained{0, "a", 0, 12, 117, 5000, 5, 0};
  EXPECT_EQ(waiting(236), 0);
  EXPECT_EQ(sword->getArrExtAttValue()[0], "105");
  train();
  answer(236, {0, "a", 0}); // cut
  EXPECT_FALSE(LNoClickLayer::getIsExist());
  EXPECT_EQ(sword->getArrExtAttValue()[0], "105");
  train();
  answer(236, {2});
  EXPECT_EQ(alerts(), 1);
  closeAlert();
  train();
  answer(236, trained);
  EXPECT_EQ(sword->getArrExtAttValue()[0], "117");
  EXPECT_GT(blocked(), .5) << "while it glows";
  EXPECT_EQ(alerts(), 1) << "the result";
  tap(160, 135);
  EXPECT_EQ(alerts(), 0);
  KUserInformationModel::shareKUserInformationModel()->setFusionRarePoints(0);
  train();
  EXPECT_EQ(alerts(), 1);
}

TEST_F(OneExtraAttribute, LeavesNoScreenLocked) {
  train();
  answer(236, {0, "a", 0, 12, 117, 5000, 5, 0});
  EXPECT_TRUE(LNoClickLayer::getIsExist());
  // Both references must go, the test's own and that of the scene, so that the page dies in the
  // middle of its animation. The lock has to end without it.
  view = nullptr;
  main->setLayerNoVisible(make<Layer>());
  settle(2);
  EXPECT_FALSE(LNoClickLayer::getIsExist());
  EXPECT_EQ(alerts(), 0);
}

TEST_F(ExtraAttributes, AreTrainedAsOftenAsThePlayerCanPay) {
  // The player has 100000 coins and 10 rare points, and the scarcer one decides: at 20000 and 2
  // each allows 5 times. One tap on less makes 4, and nine stop at 1. A price of 11 points or
  // 100001 coins is refused, and a free training is capped at 1 << 24.
  const struct {
    int coins, rareSmelt, taps, times; // 0 times: refused
  } cases[] = {{20000, 0, 0, 5},  {20000, 2, 1, 4},  {20000, 2, 9, 1},  {20000, 11, 0, 0},
               {100001, 0, 0, 0}, {1, 0, 0, 100000}, {0, 0, 0, 1 << 24}};
  for (auto& [coins, rareSmelt, taps, times] : cases) {
    int chosen = 0;
    auto* view = put(rig.scene(), make<PMultTrainingConfrimView>(coins, rareSmelt, [&](int times) { chosen = times; }));
    rig.settle();
    // Points are given as if the middle of the view were at 150, 125, wherever it stands in the
    // scene.
    const auto press = [&](float x, float y) {
      rig.tap(view->middle() + Vec{x - 150, y - 125});
      rig.settle();
    };
    for (int i = 0; i < taps; i++) press(50, 130);
    press(85, 38);
    EXPECT_EQ(chosen, times) << coins;
    if (!times) tap("OK");
    if (!times) press(218, 38);
    EXPECT_EQ(GAlertView::open(), 0);
  }
}
