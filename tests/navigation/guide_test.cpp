// The guide: what it begins for whom, what it records, how its steps end, and that it never holds the player up.
#include "navigation/guide.h"

#include "engine/core/text.h"
#include "navigation/guide_menu.h"
#include "navigation/home_menu.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "navigation/tab_bar.h"
#include "network/manager.h"
#include "player/hooks.h"
#include "player/user.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/prompt.h"
#include "ui/scroll_board.h"

using namespace eng;

namespace {

// Adds nothing, but is a type of its own, so it is not taken for the home menu.
struct Stages : Layer {};

struct GuideTest : MainScene {
  KPlayerGuideSystem* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  KUserInformationModel* user = KUserInformationModel::shareKUserInformationModel();
  GuideTest() {
    systems::Hook<systems::Launch>::run(systems::Launch::Player, systems::Launch::Player);
    record({});
  }
  // The tables of functions are global and would reach into the next test.
  ~GuideTest() override {
    guideHooks = {};
    playerHooks = {};
  }
  // Starts from 39 times "0", so a call also resets what is not named. A kind must be below 39, as
  // nothing checks the index.
  void record(std::vector<std::pair<int, const char*>> states) {
    std::vector<std::string> all(39, "0");
    for (auto& [kind, state] : states) all[kind] = state;
    user->setGuideFinishStateArr(all);
  }
  // 0 means that no guide is running.
  int step() { return guide->getGuideSerialNum(); }
};

TEST_F(GuideTest, BeginsWhatIsDue) {
  struct {
    int level;
    // In `levels` a half marks a guide that was begun: at level 5, "4" and "4.5" both lead to step
    // 51, but "5" to nothing. The opening comes first, so "0" gives step 1 at home even at level
    // 12.
    const char *opening, *levels;
    int atHome, atStages;
  } cases[]{
      {1, "0", "0", 1, 0},   {1, "1", "0", 6, 0},     {1, "2", "0", 0, 50},       {1, "4", "0", 0, 0},
      {5, "4", "4", 51, 51}, {5, "4", "4.5", 51, 51}, {5, "4", "5", 0, 0},        {12, "0", "0", 1, 0},
      {7, "0", "0", 1, 0},   {12, "4", "11", 0, 0},   {40, "4", "0", 1115, 1115},
  };
  for (auto& c : cases) {
    KExpLevelSystem::shareKExpLevelSystem()->setLevel(c.level);
    for (bool home : {true, false}) {
      // Written anew for both places, because beginning a guide may change the record.
      record({{GuideOpening, c.opening}, {GuideLevels, c.levels}});
      home ? guide->judgeNewPlayer() : guide->judgeIsInsertNeedGuide();
      EXPECT_EQ(step(), home ? c.atHome : c.atStages) << c.level << " " << c.opening << " " << c.levels << " " << home;
      guide->setGuideState(0);
    }
  }
  record({{GuideOpening, "2"}, {GuideLevels, "40"}});
  guide->setInsertCondition(20);
  // Two guides are due here, the unfinished opening and the one for condition 20; the opening
  // wins.
  guide->judgeIsInsertNeedGuide();
  EXPECT_EQ(step(), 50) << "one thing after the other";
  guide->setGuideState(0);
  // An empty record means unknown, not finished: nothing may begin, and running a step by hand
  // must not fill it.
  user->setGuideFinishStateArr({}); // not yet told by the server
  guide->judgeNewPlayer();
  EXPECT_FALSE(guideOnce(23, 1067));
  guide->setGuideState(1067);
  EXPECT_TRUE(user->getGuideFinishStateArr().empty());
}

TEST_F(GuideTest, RecordsHowFarThePlayerHasCome) {
  int uploads = 0;
  YNetManager::shareYNetManager()->setSataSimulationMode(true);
  // Counts requests by the busy signal, adding 1 when it goes on and 0 when it goes off. It refers
  // to a local variable, so it is taken away before the test ends.
  YNetManager::hooks.busy = [&](bool on) { uploads += on; };
  // Step 51 begins a guide and turns 4 into 4.5; step -61 ends it and makes 5. A record never goes
  // back, so 20 stays 20, and a record that does not change causes no upload.
  struct {
    int step, kind;
    const char *before, *after;
    int uploads;
  } cases[]{
      {51, GuideLevels, "4", "4.500000", 1},
      {51, GuideLevels, "4.500000", "4.500000", 0},
      {51, GuideLevels, "20.000000", "20.000000", 0},
      {-61, GuideLevels, "4.500000", "5.000000", 1},
      {-1103, GuideLevels, "29.500000", "30.000000", 0}, // the next upload takes it along
      {20, GuideOpening, "0", "1", 1},
      {20, GuideOpening, "3", "3", 0},
      {1063, 22, "0", "1", 1},
      {1064, 22, "1", "1", 0},
      {7, GuideOpening, "0", "0", 0},
  };
  for (auto& c : cases) {
    record({{c.kind, c.before}});
    uploads = 0;
    guide->judgeIsFinish(c.step);
    EXPECT_EQ(user->getGuideFinishStateArr()[c.kind], c.after) << c.step << " at " << c.before;
    EXPECT_EQ(uploads, c.uploads) << c.step << " at " << c.before;
  }
  user->setGuideFinishStateArr({}); // not yet told by the server: nothing may overwrite it
  uploads = 0;
  guide->judgeIsFinish(51);
  EXPECT_EQ(uploads, 0);
  YNetManager::hooks = {};
}

TEST_F(GuideTest, ShowsANewPlayerAroundAndLetsHimGo) {
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(1);
  main->gotoHomeMenuLayer();
  blocked();
  guide->judgeNewPlayer();
  int steps = 0;
  // Taps one and the same spot until the campaign step, and gives up after ten taps, so a guide
  // that hangs fails the test and does not loop for ever.
  for (; step() < 6 && steps < 10; steps++) rig.tap({160, 150}); // some holes lie there, over buttons
  EXPECT_GT(steps, 3);
  EXPECT_EQ(step(), 6) << "the campaign waits";
  EXPECT_NE(as<LHomeMenu>(main->getLayer(0)), nullptr);
  guide->setGuideState(0);
  // The opening now stands at "1", so the guide goes straight to step 6.
  guide->judgeNewPlayer();
  EXPECT_EQ(step(), 6) << "one tour is enough";
}

TEST_F(GuideTest, AStepThatLeadsNowhereEnds) {
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(3);
  main->gotoHomeMenuLayer();
  blocked();
  main->getTabBar()->setTabPage(1);
  for (bool there : {false, true}) {
    // Registers the screen only in the second round and takes it away when the round ends. Without
    // it the tab leads nowhere, and the step has to end at 0.
    std::optional<screens::Row> row;
    if (there) row.emplace("GLotteryList", [] { return make<Stages>(); });
    guide->setGuideState(1045);
    rig.step(.1, 12);
    rig.tap({160, 300}); // beside the hole
    EXPECT_EQ(step(), 1045);
    Vec tab = main->getTabBar()->childAt(0)->childAt(2)->toWorld({20, 30});
    rig.down(tab); // a finger that drags must not carry the tab away from the hole
    rig.move(tab - Vec{40, 0});
    rig.up();
    rig.step(.1, 5);
    EXPECT_EQ(step(), 1045);
    rig.tap(tab);
    EXPECT_EQ(step(), there ? -39 : 0);
    blocked();
  }
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(1);
  guide->setGuideState(1045);
  EXPECT_EQ(step(), 1045);
  // The step cannot succeed at level 1, so repeated taps on the right spot must also set the
  // player free.
  for (int i = 0; i < 12; i++) rig.tap(main->getTabBar()->childAt(0)->childAt(2)); // closed to him
  EXPECT_EQ(step(), 0);
}

TEST_F(GuideTest, AStepBeginsOnceThereIsSomethingToTap) {
  main->setLayerNoVisible(make<Stages>());
  guide->setGuideState(8); // the newest stage; the list is still asked for
  rig.step(.1, 5);
  // The step is kept but does not cover the screen while there is no button to point at; otherwise
  // the player would be locked out until the list came.
  EXPECT_FALSE(guide->covers());
  EXPECT_EQ(step(), 8);
  const Vec row{160, 300};
  auto* button = put(main->getLayer(0), LMenu::create(DS(270, 60)));
  // Placed through the layer's own coordinates, so that it lies at `row` on the screen wherever
  // the layer is.
  button->setAt(main->getLayer(0)->fromWorld(row));
  button->setTarget([] { guideDid({8}); });
  rig.step(.1, 2);
  EXPECT_TRUE(guide->covers());
  rig.tap({160, 20});
  EXPECT_EQ(step(), 8);
  rig.tap(row);
  EXPECT_EQ(step(), 11);
  // Tapping elsewhere again and again ends the step, though a single tap beside the hole does not.
  for (int i = 0; i < 10; i++) rig.tap({160, 20}); // he goes elsewhere
  EXPECT_EQ(step(), 0);
}

TEST_F(GuideTest, StepsEndAsTheTableSays) {
  // The hole is 50 x 50 at 100, 100; the touch field lies to the right of it.
  constexpr Vec hole{120, 120}, field{170, 120}, beside{20, 20};
  struct {
    const char *what, *ways; // arrow; end; next step; whether touches pass through the hole
    Vec down, up;
    bool over, heard; // by the screen below
  } cases[]{
      {"a tap anywhere", "0;0;-5;1", beside, beside, true, false},
      {"a tap in the hole", "0;1;-5;1", hole, hole, true, true},
      {"the same, and nothing passes", "0;1;-5;0", hole, hole, true, false},
      {"a tap beside the hole", "0;1;-5;1", beside, beside, false, false},
      {"a finger that leaves the hole", "0;1;-5;1", hole, beside, false, true},
      {"a finger that comes into it", "0;1;-5;1", beside, hole, false, false},
      {"a tap in the field", "0;2;-5;1", field, field, true, false},
      {"a tap beside the field", "0;2;-5;1", hole, hole, false, true},
      {"a tap where the arrow points", "1;2;-5;1", hole, hole, true, true},
      {"a tap where the screen decides", "1;3;-5;1", hole, hole, false, true},
      {"a tap where buttons decide", "1;4;-5;1", hole, hole, false, true},
  };
  // Notes only whether a touch got past the guide. A new one is made for each case, so it starts
  // unheard.
  struct Below : Layer {
    bool heard = false;
    Below() { takeTouches({.priority = -128}); }
    bool ccTouchBegan(const Touch&) override { return heard = true; }
  };
  std::string table = "1\nstep;\n";
  // One row for each case, numbered 10000, 20000 and so on; its `ways` fill the last columns.
  for (size_t i = 0; i < std::size(cases); i++)
    table += fmt("%d;;0;0;200;200;100;100;;;0;0;300;200;100;100;0;0;%s;\n", int(i + 1) * 10000, cases[i].ways);
  write("newbee_guide", table);
  // The table is written first and the system dropped after it, so the new system works with these
  // rows. The member pointer has to be fetched again as well.
  KPlayerGuideSystem::cleanKPlayerGuideSystem();
  guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  for (size_t i = 0; i < std::size(cases); i++) {
    auto& c = cases[i];
    const int begun = int(i + 1) * 10000;
    auto* below = put(rig.scene(), make<Below>());
    guide->setGuideState(begun);
    rig.down(c.down);
    rig.up(c.up);
    EXPECT_EQ(step(), c.over ? -5 : begun) << c.what;
    EXPECT_EQ(below->heard, c.heard) << c.what;
    // Reports the step from code. This ends a step of way 3, whose digit is the third character of
    // `ways`, but not one of way 4.
    guideDid({1, begun});
    EXPECT_EQ(step() == -5, c.over || c.ways[2] == '3') << c.what;
    below->remove();
  }
}

TEST_F(GuideTest, HelpsAfterALostBattle) {
  const screens::Row upgrade("LHearUpgrade", [] { return make<Stages>(); });
  constexpr Vec yes{180, 215}, no{250, 215};
  // "No" has to come first: "yes" leaves a root screen behind, and the check for an empty root
  // would then fail.
  for (Vec answer : {no, yes}) {
    record({});
    guide->setInsertFail(12);
    guide->judgeIsInsertNeedGuide();
    EXPECT_EQ(step(), 202);
    rig.tap({160, 100});
    EXPECT_EQ(step(), 202);
    rig.tap(answer);
    EXPECT_EQ(step(), 0);
    EXPECT_EQ(main->getLayer(0) != nullptr, answer == yes);
  }
  // The record is not reset here, so the help already given in the last round keeps it from
  // starting again.
  guide->setInsertFail(12);
  guide->judgeIsInsertNeedGuide();
  EXPECT_EQ(step(), 0) << "once is enough";
}

// Alerts and pop-ups come first.
TEST_F(GuideTest, MakesWay) {
  guide->setGuideState(1061);
  // The guide's view is the last child of the scene just after the step begins; once the alert is
  // up, it would no longer be.
  auto* view = rig.scene()->childAt(rig.scene()->count() - 1);
  auto shown = alert("Something else");
  EXPECT_FALSE(view->visible());
  rig.tap({160, 300});
  EXPECT_EQ(step(), 1061);
  shown->remove();
  EXPECT_TRUE(view->visible());
  guide->setGuideState(301);
  // Only raises the count and shows no box, so the tap does reach the guide, which must still hold
  // its step. The count is lowered again below to stay balanced.
  GAlertView::countOpen(1); // one that lets touches through
  rig.tap({160, 300});
  EXPECT_EQ(step(), 301);
  GAlertView::countOpen(-1);
  guide->setGuideState(1061);

  guide->park();
  EXPECT_FALSE(guide->covers());
  guide->resume();
  EXPECT_EQ(step(), 1061);
  guide->park();
  // Stopping also drops a parked step, so resume() has nothing to bring back.
  guide->stop();
  guide->resume();
  EXPECT_EQ(step(), 0);

  user->setIsLoginRewards(1);
  const screens::Row reward("WDailyLogRewardLayer", [] { return make<Layer>(); });
  // The login reward goes first; the guide that is due is held back and begins only with resume().
  guide->judgeNewPlayer();
  EXPECT_EQ(step(), 0);
  guide->resume();
  EXPECT_EQ(step(), 1);
}

// From the menu a guide is shown again, however far it has come.
TEST_F(GuideTest, IsSeenAgain) {
  const screens::Row lottery("GLotteryList", [] { return make<Stages>(); });
  struct {
    const char* what;
    int level;
    float way; // of the finger
    int step;
  } cases[]{{"too early", 1, 0, 0}, {"a drag", 60, 40, 0}, {"a tap", 60, 0, 1105}};
  // Marks the guide as already seen, which must not matter when it is chosen from the menu.
  record({{33, "1"}});
  for (auto& c : cases) {
    KExpLevelSystem::shareKExpLevelSystem()->setLevel(c.level);
    main->setLayerNoVisible(make<KGuideMenu>());
    KScrollBoard* list = nullptr;
    // Climbs from every drawn node towards the scene until a scroll board turns up, so the test
    // does not depend on how deep the list lies.
    for (auto& one : rig.drawn())
      for (Node* node = one.node; node && !list; node = node->parent()) list = as<KScrollBoard>(node);
    ASSERT_TRUE(list);
    list->setContainerY(-60);
    const Vec row = list->childAt(0)->childAt(0)->childAt(6)->toWorld({20, 20});
    rig.down(row);
    // The refusal shows as soon as the finger goes down, whereas a guide starts only when it is
    // lifted without a drag.
    EXPECT_EQ(as<LPromptBox>(rig.scene()->childAt(rig.scene()->count() - 1)) != nullptr, c.level == 1) << c.what;
    rig.move(row + Vec{0, c.way});
    rig.up();
    EXPECT_EQ(step(), c.step) << c.what;
    // Gives the prompt time to go, since the next case looks at the topmost child again.
    rig.step(.1, 20);
  }
}

} // namespace
