// What players do on the screens of the campaign faster than they move, or when little is open yet.
#include "navigation/at_home.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "stages/boss_info.h"
#include "stages/result.h"
#include "stages/stage_screen.h"
#include "stages/star_rewards.h"

using namespace eng;

namespace {

struct StageScreens : MainScene {
  StageProgress* progress = StageProgress::shareStageProgress();
  StageScreens() { progress->setCurrPlainProgressID(100103); }
};

TEST_F(StageScreens, StayInPlaceWhenLeftWhileTheySlide) {
  main->setLayerNoVisible(make<LTollGateLayer>());
  rig.step(.1);
  Node* screen = main->getLayer(0);
  const Vec place = screen->at();
  const Size area = screen->size();
  const Vec firstRow = screen->toWorld({area.w / 2, area.h - DP(0, 90).y}),
            back = screen->toWorld({area.w - 15, area.h - 15});
  rig.tap(firstRow);
  rig.step(.1);
  EXPECT_NE(screen->at(), place);
  rig.tap(back + (screen->at() - place));
  rig.settle();
  EXPECT_EQ(screen->at(), place);
}

TEST_F(StageScreens, TheStarsOfAChapterShowTheirRewards) {
  main->setLayerNoVisible(make<LTollGateLayer>());
  rig.step(.1);
  Node* screen = main->getLayer(0);
  rig.tap(screen->toWorld({screen->size().w - DP(55, 0).x, screen->size().h - DP(0, 90).y}));
  EXPECT_TRUE(as<WTollGateRewardLayer>(main->getLayer(1)));
}

TEST_F(StageScreens, LuckMayBeToldLate) {
  main->setLayerNoVisible(make<LBossInfoLayer>(progress->getStage(100101)));
  rig.step(.1);
  EXPECT_FALSE(rig.shown("7/"));
  progress->protocolCallback233(false, {0, 100101, 7, 5, 130035});
  rig.step(.1);
  EXPECT_TRUE(rig.shown("7/"));
}

TEST_F(StageScreens, ADefeatStaysUntilItsTipsLeadSomewhere) {
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(3);
  main->addLayer(make<GAccountUI>(YBalanceDataNode::create()));
  rig.step(1);
  const Vec pets = DP(212, 268);
  rig.tap(pets);
  EXPECT_TRUE(as<GAccountUI>(main->getShowLayer(0)));

  struct Pets : Layer {};
  const screens::Row row("LPeckGiftsLayer", [] { return make<Pets>(); });
  rig.tap(pets);
  EXPECT_FALSE(main->getShowLayer(0));
  EXPECT_TRUE(as<Pets>(main->getLayer(0)));
}

// All may be asked anew between the battle's end and its result.
TEST_F(StageScreens, WhatANewLevelGivesCountsOnce) {
  auto* levels = KExpLevelSystem::shareKExpLevelSystem();
  auto* heroes = KCardSystem::shareKCardSystem();
  for (const bool renewed : {false, true}) {
    levels->setLevel(7);
    heroes->setCardPackLimit(50);
    const auto won = YBalanceDataNode::readStage(
        {0, 0, 3, 6, 500, 1, 40, 1, 9000, 8, 700, 650, 800, 10, 1, 0, 1, 0, 4, 0, 0, 30, 9});
    won->setIsWin(true);
    if (renewed) {
      levels->setLevel(8);
      heroes->setCardPackLimit(51);
    }
    main->addLayer(make<GAccountUI>(won));
    EXPECT_EQ(heroes->getCardPackLimit(), 51) << renewed;
    rig.step(.1, 70);
    EXPECT_TRUE(rig.shown("50") && rig.shown("51")) << renewed;
    main->getShowLayer(0)->remove();
  }
}

// He has beaten the boss of the second chapter, and the first one of the elite chapters.
struct BetweenChapters : AtHome {
  BetweenChapters()
      : AtHome({{"level", {"10"}},
                {"stage", {"100208"}},
                {"challenge-stage", {"200105"}},
                {"stage-stars", {"100107", "3", "100207", "3", "100208", "3", "200105", "3"}}}) {}
};

TEST_F(BetweenChapters, TheNextStageTellsTheLevelThatItWaitsFor) {
  StageProgress::shareStageProgress()->setCurrTollID(100208);
  const auto comeBack = [&] {
    openScreen(screen("LTollGateLayer", "last stage"));
    rig.settle();
    ASSERT_TRUE(upToDate());
    rig.settle();
  };
  comeBack();
  EXPECT_TRUE(rig.shown("Old Kings' Road") && rig.shown("Needs Lv. 12"));
  rig.tap("Old Kings' Road");
  rig.settle();
  EXPECT_TRUE(rig.shown("Whispering Forest")) << "nothing opens";

  server->control("set level 12"); // reached elsewhere
  comeBack();
  EXPECT_FALSE(rig.shown("Needs Lv. 12"));
  tap("Old Kings' Road");
  EXPECT_TRUE(rig.shown("First Milestone"));
}

TEST_F(BetweenChapters, SoDoesTheNextEliteStage) {
  StageProgress::shareStageProgress()->setCurrTollID(200105);
  openScreen(screen("LTollGateLayer", "last stage"));
  rig.settle();
  EXPECT_TRUE(rig.shown("Needs Lv. 25"));
}

} // namespace
