/*
 * Plays the fairyland map, its adventures and its shop against requests that are answered by hand.
 * A test opens the map, answers 401 with the state and 412 with the gates, then taps and answers
 * what the taps ask for. Countdowns follow a clock kept in the fixture, which wait moves on. The
 * systems behind the screens are shared, so the fixture clears them when it ends.
 */
#include "engine/core/clock.h"
#include "fairyland/map.h"
#include "fairyland/shop.h"
#include "heroes/stage_progress.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "network/stand_in.h"
#include "player/coins.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/user.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

// Requests wait here until the test answers them, and the clock stands still until it is put on.
struct FairylandScreens : MainScene, StandIn {
  FairylandScreens() : StandIn(Waits) {
    playerHooks.recharge = [this](const char*) { shopOffers++; };
    setClock([this] { return time; });
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(1000);
  }
  // The order matters: the screens go first, with a step to let them leave, and then the systems
  // that they use. The clock and the recharge hook hold this fixture's address, so they must be
  // reset before it dies.
  ~FairylandScreens() override {
    stage().replace(make<Scene>());
    rig.step();
    YNetManager::cleanAllSystem();
    PFairylandConnectionServer::cleanPFairylandConnectionServer();
    StageProgress::cleanStageProgress();
    YNetManager::hooks = {};
    playerHooks = {};
    setClock(nullptr);
  }

  // The clock jumps by 1000 milliseconds, then ten short steps let the screens notice. Plain steps
  // alone leave all countdowns where they are.
  void wait(int seconds) {
    for (int i = 0; i < seconds; i++) {
      time += 1000;
      rig.step(.1, 10);
    }
  }
  void tap(const char* name) {
    rig.step(.1, 4); // alerts hear nothing in their first moment
    rig.tap(name);
    rig.step(.1);
  }

  // Of the gate that he has reached, and of gates that he has fought.
  Fields state{0, 1, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 3, 0, 0, 0};
  // Positions in the answer to 401. Names without a number follow on: StageLeft is 6, Task 7,
  // TaskLeft 8, Trader 9, TraderLeft 10 and StageEarly 13.
  enum { Gate = 1, Stage = 5, StageLeft, Task, TaskLeft, Trader, TraderLeft, Resets = 12, StageEarly };
  // Works on a copy, so changes do not carry over from one answer to the next. A field must be one
  // of the sixteen that state has.
  Fields with(std::map<int, int> changes) const {
    auto texts = state.texts();
    for (auto& [field, value] : changes) texts[size_t(field)] = std::to_string(value);
    return Fields(texts);
  }
  // A leading 0 for success, then one flag for each of ten gates: 0 if fought, 1 if not. With {2,
  // 4} this gives 0, then 1 0 1 0 and six times 1.
  static Fields gates(const std::set<int>& fought = {}) {
    Fields answer{0};
    for (int gate = 1; gate <= 10; gate++) answer.add(int(!fought.contains(gate)));
    return answer;
  }
  // The step lets the new screen send its request before it is answered. The gates are asked for
  // after a good state has come, so 401 must be answered before 412.
  void open(const std::map<int, int>& changes, const std::set<int>& fought = {}) {
    main->setLayerNoVisible(screen("PFairylandExploreMainView"));
    rig.step();
    answer(401, with(changes));
    answer(412, gates(fought));
  }

  int shopOffers = 0;
  int64_t time = 1'700'000'000'000;
};

TEST_F(FairylandScreens, KnowsWhichGatesAreOpen) {
  const struct {
    int reached;
    std::set<int> fought;
    const char* gates; // f fought, o open, c current, l locked
  } cases[] = {{1, {}, "clllllllll"},
               {4, {2, 4}, "ofofllllll"},
               {0, {}, "llllllllll"},
               {11, {10}, "ooooooooof"},
               {10, {}, "oooooooooc"}};
  for (auto& c : cases) {
    open({{Gate, c.reached}}, c.fought);
    std::string gates;
    // The state serves as an index into the letters, so the order fought, open, current, locked
    // must match the values 0 to 3.
    for (int gate = 1; gate <= 10; gate++) gates += "focl"[fairyland()->stateOf(gate)];
    EXPECT_EQ(gates, c.gates);
    // The arrow needs a current gate. There is none when the gate reached is already fought, as 4
    // in the second case, or when the number is 0 or 11.
    EXPECT_EQ(bool(rig.shown("arrow_down")), gates.find('c') != gates.npos);
  }
  open({{Gate, 5}});
  tap("tollgate_boss_cur");
  rig.step(.1, 10);
  EXPECT_TRUE(rig.shown("The Horned Gate"));
}

TEST_F(FairylandScreens, TakesNoHalfAnswers) {
  // A refusal, a state cut after three fields and an empty answer: after none of them may the
  // gates be asked for.
  for (const Fields& answered : {Fields{2}, Fields{0, 1, 1}, Fields{}}) {
    main->setLayerNoVisible(screen("PFairylandExploreMainView"));
    rig.step();
    answer(401, answered);
    EXPECT_EQ(waiting(412), 0);
  }
  main->setLayerNoVisible(screen("PFairylandExploreMainView"));
  rig.step();
  answer(401, state);
  // Two gates of ten are told here, so the map must not come up with its intro button.
  answer(412, {0, 1, 1});
  EXPECT_FALSE(rig.shown("fairyland_play_intro"));
}

TEST_F(FairylandScreens, ResetsGatesForDiamonds) {
  open({{Gate, 3}});
  tap("chongxintiaozhan");
  EXPECT_TRUE(rig.shown("There is nothing to reset"));
  tap("OK");
  open({{Gate, 3}}, {1, 3});
  tap("chongxintiaozhan");
  tap("OK");
  // Result 3 means too few diamonds: the recharge hook is called and the gates stay as they were,
  // so the same button works again.
  answer(411, {3});
  EXPECT_EQ(shopOffers, 1);
  tap("chongxintiaozhan");
  tap("OK");
  // The reset costs 20, which leaves 980 of 1000. One of three resets is used up, and the next
  // costs 50.
  answer(411, {0, 20});
  EXPECT_EQ(KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), 980);
  EXPECT_EQ(fairyland()->stateOf(3), GateCurrent);
  EXPECT_EQ(fairyland()->getResetPrice(), 50);
  EXPECT_TRUE(rig.shown("Resets left: 2"));

  // The price rises as resets run out: 20 with three left, 50 with two, 100 with one. With none
  // left it is 0, and 7 is treated like the first.
  const std::pair<int, int> prices[] = {
      {3, 20}, {1, 100}, {0, 0}, {7, 20}}; // the server may allow more than are listed
  for (auto [left, price] : prices) {
    open({{Resets, left}});
    EXPECT_EQ(fairyland()->getResetPrice(), price) << left;
  }
}

TEST_F(FairylandScreens, AdventuresLastAsLongAsTheServerSays) {
  // 40000 seconds are 11 hours, 6 minutes and 40 seconds.
  open({{Stage, 1}, {StageLeft, 40000}, {Trader, 1}, {TraderLeft, 3}});
  EXPECT_TRUE(rig.shown("11:06:40")) << "more than nine hours";
  wait(1);
  EXPECT_TRUE(rig.shown("11:06:39"));
  EXPECT_TRUE(rig.shown("mystery_trader"));
  wait(3);
  EXPECT_FALSE(rig.shown("mystery_trader"));

  // The stage ends once less than StageEarly is left: 602 seconds still show it, and 599 after the
  // wait do not.
  open({{Stage, 1}, {StageLeft, 602}, {StageEarly, 600}});
  EXPECT_TRUE(rig.shown("0:10:02"));
  wait(3);
  EXPECT_FALSE(rig.shown("adventure_tollgate")) << "it was called off";

  open({{Stage, 1}, {StageLeft, 2}, {Task, 2}});
  wait(4);
  EXPECT_TRUE(rig.shown("adventure_tollgate")) << "it stays beside a reward";
  EXPECT_TRUE(rig.shown("fairyland_task_recieve"));
}

// The server tells of a change by itself: all that stood on the map makes way.
TEST_F(FairylandScreens, ShowsOneMapAfterNews) {
  open({{Task, 1}, {TaskLeft, 100}});
  // The reference keeps the lower map alive, so the comparison of pointers further down cannot
  // meet a new node at an old address.
  Ref<Node> below = main->getLayer(0);
  main->pushLayerNoVisible(screen("PFairylandExploreMainView"));
  rig.step();
  answer(401, with({{Task, 2}}));
  answer(412, gates());
  main->goBackLayer(); // the upper one has gone, and the other still hears
  rig.step(.1, 20);
  fairyland()->explore();
  // Built from the plain state again, so the task of the earlier answer is absent and its icon
  // must go.
  answer(401, with({{Gate, 2}}));
  answer(412, gates({1}));
  EXPECT_EQ(main->getLayer(0), below.get());
  EXPECT_FALSE(rig.shown("adventure_task"));
  rig.step(.1, 12); // the gate opens before his eyes
  EXPECT_TRUE(rig.shown("tollgate_normal_cur"));
}

TEST_F(FairylandScreens, GreetsWithWhatWasMet) {
  auto* progress = StageProgress::shareStageProgress();
  progress->setIsFirstAdventureStage(true);
  main->setLayerNoVisible(screen("PFairylandExploreMainView"));
  rig.step(.1, 12);
  ASSERT_TRUE(rig.shown("fairyland_adventure_stage_btn"));
  tap("fairyland_cancle_btn"); // before there is a map
  EXPECT_FALSE(progress->getIsFirstAdventureStage());
  answer(401, with({{Stage, 1}, {StageLeft, 100}}));
  answer(412, gates());
  EXPECT_TRUE(rig.shown("adventure_tollgate"));

  progress->setIsFirstMysteryTrader(true);
  open({{Trader, 1}, {TraderLeft, 100}});
  // The icon is held back while the greeting is due, and it appears some steps after the greeting
  // is closed.
  EXPECT_FALSE(rig.shown("mystery_trader_icon_down"));
  rig.step(.1, 12);
  tap("fairyland_buy_later");
  EXPECT_FALSE(rig.shown("mystery_trader_icon_down")) << "it is on its way";
  rig.step(.1, 30);
  EXPECT_TRUE(rig.shown("mystery_trader_icon_down"));

  progress->setIsFirstAdventureTask(true);
  open({{Task, 1}, {TaskLeft, 100}});
  rig.step(.1, 12);
  answer(402, {0, 701006, 0});
  EXPECT_TRUE(rig.shown("A gnome lost his hammer: strengthen equipment 2 times."));
  rig.key(Key::Back); // closes it like its cross
  rig.step(.1, 30);
  EXPECT_TRUE(rig.shown("adventure_task_icon_down"));

  // Or it ends before the greeting, or while that is open.
  for (int left : {0, 3}) {
    progress->setIsFirstMysteryTrader(true);
    // With 0 the trader is absent and no greeting opens. With 3 it is open after two seconds and
    // has closed by itself after four. Both ways the first meeting counts as done.
    open({{Trader, left > 0}, {TraderLeft, left}});
    wait(2);
    EXPECT_EQ(bool(rig.shown("mystery_trader_btn")), left > 0);
    wait(2);
    EXPECT_FALSE(rig.shown("mystery_trader_btn") || rig.shown("mystery_trader_icon_down"));
    EXPECT_FALSE(progress->getIsFirstMysteryTrader());
  }
}

TEST_F(FairylandScreens, TradesUntilNothingIsLeft) {
  KCoinSystem::shareKCoinSystem()->setCoin(20000);
  open({{Trader, 1}, {TraderLeft, 100}});
  tap("mystery_trader");
  // The goods come in pairs of number and sold flag: 206 is sold, 205 can be bought, and the last
  // 1 lacks its partner.
  answer(406, {0, 206, 1, 999999, 0, 205, 0, 1}); // one that is sold, one that nobody knows, and half of another
  EXPECT_TRUE(rig.shown("Royal Medal"));
  EXPECT_TRUE(rig.shown("Silver Crown"));
  tap("btn_weird_buy");
  answer(407, {3});
  EXPECT_TRUE(rig.shown("no longer on offer"));
  tap("OK");
  tap("btn_weird_buy");
  // 20000 coins less the price of 9000 and plus a gain of 500 make 11500. With 205 sold nothing is
  // left, so page and icon both close.
  answer(407, {0, 1, 9000, 1, 0, 1, 500, 5, 0});
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 11500);
  EXPECT_FALSE(rig.shown("mystery_trader_btn"));
  EXPECT_FALSE(rig.shown("mystery_trader_icon_down"));
}

TEST_F(FairylandScreens, BringsWhatWasBoughtInTheLastMoment) {
  KCoinSystem::shareKCoinSystem()->setCoin(20000);
  open({{Trader, 1}, {TraderLeft, 3}});
  tap("mystery_trader");
  answer(406, {0, 205, 0});
  tap("btn_weird_buy");
  // The trader's three seconds run out while the purchase is still waiting, so the booking must
  // not depend on his page.
  wait(4);
  EXPECT_FALSE(rig.shown("mystery_trader_btn"));
  answer(407, {0, 1, 9000, 1, 0, 1, 500});
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 11500) << "he was gone before the answer came";
}

TEST_F(FairylandScreens, TasksLeadToTheirPlacesOrEnd) {
  open({{Task, 1}, {TaskLeft, 100}});
  tap("adventure_task");
  answer(402, {0, 701005, 0}); // in the fairyland itself
  EXPECT_FALSE(rig.shown("fairyland_go_done_btn"));
  tap("fairyland_giveup_task_btn");
  tap("Cancel");
  // Cancelling the question about giving up must send nothing.
  EXPECT_EQ(waiting(404), 0);
  tap("fairyland_done_now_btn");
  answer(403, {2});
  EXPECT_TRUE(rig.shown("You don't have enough diamonds"));
  tap("Cancel");
  tap("fairyland_cancle_btn");

  tap("adventure_task");
  answer(402, {0, 999999, 0});
  EXPECT_FALSE(rig.shown("fairyland_done_now_btn")) << "nobody knows this task";
  tap("fairyland_cancle_btn");

  tap("adventure_task");
  // The 2 at the end marks the task as done, so the page offers the reward; taking it removes the
  // icon.
  answer(402, {0, 701001, 2});
  tap("fairyland_reveice_btn");
  answer(405, {0, 1, 0, 1, 500});
  EXPECT_FALSE(rig.shown("adventure_task"));
}

TEST_F(FairylandScreens, SwapsAllMarkedGoodsAtOnce) {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  user->setGoddessTear(1900);
  main->setLayerNoVisible(make<PMysteryShop>());
  rig.step();
  tap("pvp_shuaxinaza");
  EXPECT_TRUE(rig.shown("Please choose some goods first"));
  tap("OK");
  EXPECT_FALSE(rig.shown("daojubuzu")) << "nothing has been tried";
  // The places are noted by price now, so later taps do not depend on how the goods look once
  // marked.
  const Vec dear = rig.shown("1800").value(), cheap = rig.shown("280").value();
  rig.tap(dear);
  EXPECT_TRUE(rig.shown("daojubuzu"));
  // 1800 and 280 make 2080, more than the 1900 tears he has, so the second stays unmarked and 105
  // alone is sent.
  rig.tap(cheap); // not beside the other
  tap("pvp_shuaxinaza");
  ASSERT_EQ(waiting(408), 1);
  EXPECT_THAT(requests[408].texts(), ElementsAre("105"));
  answer(408, {1});
  EXPECT_TRUE(rig.shown("You don't have enough for this exchange"));
  tap("OK");
  rig.step(.1, 4);
  // The refusal left the mark in place; this tap takes it off and frees the tears for the cheap
  // one. 1900 - 280 = 1620 are left after the exchange.
  rig.tap(dear);
  EXPECT_FALSE(rig.shown("world_yixuanze"));
  rig.tap(cheap);
  tap("pvp_shuaxinaza");
  EXPECT_THAT(requests[408].texts(), ElementsAre("103"));
  answer(408, {0, 1620, 4, 1047124, 1, 1});
  EXPECT_EQ(user->getGoddessTear(), 1620);
  EXPECT_FALSE(rig.shown("world_yixuanze"));
}
