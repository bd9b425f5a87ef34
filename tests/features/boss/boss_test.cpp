// The way to the world boss and back; the test answers what the screens ask.
#include "boss/ranking.h"
#include "boss/report.h"
#include "boss/room.h"
#include "engine/core/clock.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "network/stand_in.h"
#include "player/hooks.h"
#include "player/lost_answers.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "ui/prompt.h"

using namespace eng;
using testing::ElementsAre;

namespace {

// Opens real screens while StandIn replies from answers, by request number, and asked lists the
// requests made. The clock reads now, so time passes only where a test moves it.
struct WorldBoss : MainScene, StandIn {
  WorldBoss() {
    setClock([this] { return now; });
    KUserInformationModel::shareKUserInformationModel()->setUserId("7");
    KExpLevelSystem::shareKExpLevelSystem()->setLevel(30);
  }

  // The fields a test varies are whether the event is open, the stage, the health and the seconds
  // until the player may fight again.
  static Fields event(bool open, int coolDown = 0, int stage = 400002, const char* health = "0.5") {
    return {0, open, 12, stage, 2, health, coolDown, 5, 20, 50};
  }
  // Clock and frames move together, second by second. Moving only one would leave a countdown and
  // the timers of the screen at odds.
  void wait(int seconds) {
    while (seconds-- > 0) {
      now += 1000;
      rig.step(1);
    }
  }
  int64_t now = 1900000000000;
};

} // namespace

TEST_P(LostAnswers, OfTheWorldBoss) {
  server->control("clock 20:30");
  server->control("clock +60");
  ASSERT_TRUE(upToDate());
  const Fields team{400001, 1, "card-2009331", 0, 0, 0, 0, 0, 0, 0, 1};
  const auto fight = [&](int revival) {
    // A copy, so that each fight sends the team with exactly one revival field behind it.
    Fields request = team;
    request.add(revival);
    net->ask(164, request, {});
  };
  const auto end = [&] { net->ask(165, {400001, 1}, {}); };
  // One ordinary battle is fought and ended first; the one with a revival, which costs something,
  // is then tried with its answer lost, and so is its end.
  fight(0);
  end();
  showsWhatIsTrue({{"a battle that costs something", [&] { fight(1); }}, {"its end", end}});
}

TEST_F(WorldBoss, TellsWhenHeComesAndOpensAtALevel) {
  // The third field is the time in seconds: 3725 = 3600 + 2 * 60 + 5, shown as 1:02:05.
  answers[161] = {0, 1, 3725};
  open(screen("TExperienceLayer"));
  EXPECT_TRUE(rig.shown("title_now_open_yellow"));
  EXPECT_TRUE(rig.shown("1:02:05"));
  answers[162] = event(true);
  rig.tap("worldboss_cell_title_worldboss");
  rig.settle();
  EXPECT_TRUE(rig.shown("worldboss_btnTitle_beginBattle"));

  // At level 30 the tap led into the room. At level 14 it brings a prompt, and the list stays
  // where it is.
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(14);
  answers[161] = {0, 0, 59};
  open(screen("TExperienceLayer"));
  EXPECT_TRUE(rig.shown("0:00:59"));
  rig.tap("worldboss_cell_title_worldboss");
  EXPECT_TRUE(LPromptBox::isOpen());
  rig.settle();
  EXPECT_TRUE(rig.shown("worldboss_experience")) << "still there";
}

TEST_F(WorldBoss, RoomShowsWhatThePlayerCanDo) {
  answers[161] = {0, 1, 900};
  // While the event is open, a waiting time of 30 offers the revival, and one of -3 counts as
  // over, like 0. When it is closed the last ranking is offered, even with 120 seconds still to
  // wait.
  const struct {
    Fields told;
    const char *shown, *hidden;
  } steps[] = {
      {event(true), "worldboss_btnTitle_beginBattle", "worldboss_btnTitle_reviveTime"},
      {event(true, 30), "worldboss_btnTitle_normalRevive", "worldboss_btnTitle_beginBattle"},
      {event(true, -3), "worldboss_btnTitle_beginBattle", "worldboss_btnTitle_normalRevive"},
      {event(false, 120), "worldboss_btnTitle_lastTimeRanks", "worldboss_btnTitle_normalRevive"},
  };
  answers[162] = steps[0].told;
  open(make<WWorldBossController>(true, 900));
  for (auto& [told, shown, hidden] : steps) {
    answers[162] = told;
    // Six seconds are enough for the open room to ask again and take up the new answer.
    wait(6);
    EXPECT_TRUE(rig.shown(shown)) << shown;
    EXPECT_FALSE(rig.shown(hidden)) << hidden;
  }
  // Forgets the requests made while the event was open, so that the next 20 seconds are judged
  // alone.
  asked.clear();
  wait(20);
  EXPECT_THAT(asked, testing::Not(testing::Contains(162))) << "nothing happens while he is away";
}

TEST_F(WorldBoss, RoomAsksAtOnceWhenHisHourHasCome) {
  answers[161] = {0, 1, 1800};
  answers[162] = event(true);
  // Closed with 0 seconds left means that the event is due, so the room asks without any wait. The
  // 1800 seconds of the new answer appear as 0:30:00.
  open(make<WWorldBossController>(false, 0));
  EXPECT_TRUE(rig.shown("worldboss_btnTitle_beginBattle"));
  EXPECT_TRUE(rig.shown("0:30:00"));
}

TEST_F(WorldBoss, RevivalNeedsItsPrice) {
  answers[162] = event(true, 100, 400001);
  std::string shortOf;
  playerHooks.recharge = [&](const char* reason) { shortOf = reason; };
  // 50 is just enough and 49 one short. The room is opened anew each time, because the paid
  // revival leads on into the battle, while a shortage only names its reason to the recharge hook.
  for (int diamonds : {49, 50}) {
    shortOf.clear();
    open(make<WWorldBossController>(true, 900));
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(diamonds);
    rig.tap("worldboss_btbTitle_superRevive");
    rig.settle();
    EXPECT_EQ(bool(rig.shown("btn_1_battlefield_normal")), diamonds == 50) << diamonds;
    EXPECT_EQ(shortOf, diamonds == 50 ? "" : "WorldBoss_Revial_Prepaid_Shortage");
  }
}

TEST_F(WorldBoss, ReportIsShownWithOrWithoutAPlaceAmongTheBest) {
  open(make<WWorldBossController>(false, 900));
  // The second field of the report is the rank. 10 is the last that gets the picture of the best,
  // 11 the first that gets the plain result. They are closed in different ways, by the button and
  // by the back key.
  for (int rank : {10, 11}) {
    answers[168] = {0, rank, 3, 900, 1, 1, 0, 1, 70, 8, 0, 1, 30};
    YTaskSystem::shareYTaskSystem()->requestWorldBossReport();
    rig.settle();
    EXPECT_EQ(bool(rig.shown("worldboss_title_Top10")), rank == 10);
    EXPECT_EQ(bool(rig.shown("worldboss_title_battleResult")), rank == 11);
    rig.tap("btn_title_share");
    rig.tap("info_close_left_btn");
    EXPECT_FALSE(rig.shown("share_title"));
    if (rank == 10) rig.tap("btn_confirm_normal");
    else rig.key(Key::Back);
    rig.settle();
    EXPECT_FALSE(rig.shown("btn_title_share"));
    EXPECT_TRUE(rig.shown("worldboss_btnTitle_killerGift")) << "the room stays";
  }
}

TEST_F(WorldBoss, LastRankingWaitsUntilItIsCounted) {
  // A first field of 1 means that the ranking is not ready. The screen counts down 30 seconds and
  // asks again, which is why the wait below is 31.
  answers[163] = {1, 0};
  answers[168] = {0, 0, 1, 0, 1, 500};
  open(screen("WWorldBossController"));
  rig.tap("worldboss_btnTitle_lastTimeRanks");
  rig.settle();
  EXPECT_TRUE(rig.shown("00:00:30"));
  // After the 2, the number of places, comes the slayer and then seven fields for each place.
  // Places 1 and 57 do not follow each other, so a break is drawn between them.
  answers[163] = {0,     2,       1, 4000001, 7,    "Alba", 1061214, 0,      0,       900, 1, 8,
                  "Bob", 1061214, 0, 0,       1000, 57,     7,       "Alba", 1061214, 0,   0, 900};
  wait(31);
  rig.settle();
  EXPECT_TRUE(rig.shown("worldboss_title_yellowKiller"));
  EXPECT_TRUE(rig.shown("worldboss_com_rank_break")) << "between the first place and his own";
  EXPECT_TRUE(rig.shown("500")) << "what he has got";
}

TEST_F(WorldBoss, LastRankingMayHaveNobody) {
  answers[163] = {1, 0};
  open(make<RWorldBossCompleteRankCom>());
  // Counted, but with no slayer and no places. This is a final answer, so no new request may
  // follow, even after more than another 30 seconds.
  answers[163] = {0, 0, 0};
  wait(31);
  EXPECT_TRUE(rig.shown("Nothing here yet"));
  asked.clear();
  wait(40);
  EXPECT_TRUE(asked.empty()) << "there is nothing to wait for";
}

TEST_F(WorldBoss, WhoHasOnlySlainABossFindsHisRewards) {
  // Player 7 is named as the slayer, but the only place belongs to player 8. Rewards must not
  // depend on being in the list.
  answers[163] = {0, 1, 1, 4000001, 7, "Alba", 1061214, 0, 0, 900, 1, 8, "Bob", 1061214, 0, 0, 1000};
  answers[168] = {0, 0, 1, 0, 1, 500};
  open(make<RWorldBossCompleteRankCom>());
  EXPECT_TRUE(rig.shown("world_self_reword"));
  EXPECT_TRUE(rig.shown("500"));
}
