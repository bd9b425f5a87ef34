// The guide: what it begins for whom, what it records, how its steps end, and that it never holds the player up.
#include "navigation/guide.h"

#include "engine/core/text.h"
#include "navigation/guide_view.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "navigation/tab_bar.h"
#include "network/manager.h"
#include "player/hooks.h"
#include "player/user.h"
#include "support/systems.h"

using namespace eng;

namespace {

struct Stages : Layer {};

struct GuideTest : MainScene {
  KPlayerGuideSystem* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  KUserInformationModel* user = KUserInformationModel::shareKUserInformationModel();
  GuideTest() {
    systems::Hook<systems::Launch>::run(systems::Launch::Player, systems::Launch::Player);
    record({});
  }
  ~GuideTest() override {
    guideHooks = {};
    playerHooks = {};
    KPlayerGuideSystem::cleanKPlayerGuideSystem();
    KUserInformationModel::cleanKUserInformationModel();
  }
  void record(std::vector<std::pair<int, const char*>> states) {
    std::vector<std::string> all(39, "0");
    for (auto& [kind, state] : states) all[kind] = state;
    user->setGuideFinishStateArr(all);
  }
  int step() { return guide->getGuideSerialNum(); }
  KPlayerGuideView* view() { return as<KPlayerGuideView>(rig.scene()->childAt(rig.scene()->count() - 1)); }
};

TEST_F(GuideTest, BeginsWhatIsDue) {
  struct {
    int level;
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
      record({{GuideOpening, c.opening}, {GuideLevels, c.levels}});
      home ? guide->judgeNewPlayer() : guide->judgeIsInsertNeedGuide();
      EXPECT_EQ(step(), home ? c.atHome : c.atStages) << c.level << " " << c.opening << " " << c.levels << " " << home;
      guide->setGuideState(0);
    }
  }
  user->setGuideFinishStateArr({}); // not yet told by the server
  guide->judgeNewPlayer();
  EXPECT_FALSE(guideOnce(23, 1067));
  guide->setGuideState(1067);
  EXPECT_TRUE(user->getGuideFinishStateArr().empty());
}

TEST_F(GuideTest, RecordsHowFarThePlayerHasCome) {
  int uploads = 0;
  YNetManager::shareYNetManager()->setSataSimulationMode(true);
  YNetManager::hooks.busy = [&](bool on) { uploads += on; };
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
  YNetManager::cleanYNetManager();
}
TEST_F(GuideTest, AStepThatLeadsNowhereEnds) {
  main->gotoHomeMenuLayer();
  blocked();
  main->getTabBar()->setTabPage(1);
  for (bool there : {false, true}) {
    std::optional<screens::Row> row;
    if (there) row.emplace("LTollGateLayer", [] { return make<Stages>(); });
    guide->setGuideState(6);
    rig.step(.1, 12);
    rig.tap({160, 300}); // beside the hole
    EXPECT_EQ(step(), 6);
    Vec tab = main->getTabBar()->childAt(0)->childAt(1)->toWorld({20, 30});
    rig.down(tab); // a finger that drags must not carry the tab away from the hole
    rig.move(tab - Vec{40, 0});
    rig.up();
    rig.step(.1, 5);
    EXPECT_EQ(step(), 6);
    rig.tap(tab);
    EXPECT_EQ(step(), there ? 7 : 0);
    blocked();
  }
  rig.tap({160, 300});
  EXPECT_EQ(step(), 0) << "a tap anywhere ends it";
}

} // namespace
