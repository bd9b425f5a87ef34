// How battles end whose features go on with them: the tower, the ladder, guilds and the war between servers.
#include "battle/field/formation.h"
#include "battle/replay/controller.h"
#include "battle/replay/scene.h"
#include "battle/replay/tower.h"
#include "battle/view/tower_ui.h"
#include "engine/io/notices.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "network/stand_in.h"
#include "record.h"
#include "ui/hero_card.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;
using Asked = std::vector<std::string>;

namespace {

Asked asked; // of the hooks, and of screens that show a result
// Builds a maker that logs its name and yields an empty layer, so a test sees which screen a
// battle has opened without needing the real one.
screens::Row::Maker screen(const char* name) {
  return [name]() -> Ref<Node> { return asked.push_back(name), make<Layer>(); };
}
const screens::Row ladder("WPvpLadderAccountUI", screen("ladder lost")), guild("NGuildAccountUI", screen("guild"));

class Modes : public MainScene {
protected:
  Modes() { asked.clear(); }
  // The hooks are global, and some capture variables of a test by reference; left in place, they
  // would reach into the next test.
  ~Modes() override { battleHooks = {}; }

  static auto note(const char* what) {
    return [what] { asked.push_back(what); };
  }
  // Puts a battle on the stage. The scale of time is set after a step, because the battle chooses
  // its own speed when it starts. The 7 comes back in the war's request as "435 7".
  void open(BattleRecord& record, int video = 0, bool mirrored = false) {
    auto battle = make<BattleInitInfo>(record.bytes);
    battle->setMultiSWarCount(7);
    battle->setIsKFZReplay(video == BattleScene::WarVideo);
    battle->setIsMultiSWar(mirrored);
    stage().replace(make<BattleScene>(battle));
    rig.step();
    stage().timeScale = 1;
  }
  void fight(int kind, bool won, bool mirrored = false) {
    open(BattleRecord(kind).wave().finished(won), 0, mirrored);
    run(14);
  }
  // Whose settlement stays unanswered; the touch that the battle then wants asks again.
  void asksAgain() {
    // Needs an empty log. The first touch comes while the request is still open and must do
    // nothing; after unanswered() the hint blinks, and the second touch takes it away and asks
    // anew, which the caller then finds in the log.
    rig.tap(Vec{10, 300});
    EXPECT_FALSE(blinks(rig, "X-054"));
    EXPECT_THAT(asked, ElementsAre()) << "the answer may still come";
    BattleMode::unanswered();
    EXPECT_TRUE(blinks(rig, "X-054"));
    rig.tap(Vec{10, 300});
    EXPECT_FALSE(rig.shown(words("X-054")));
  }
  void run(double seconds) { rig.step(1. / 30, int(seconds * 30)); }
  bool inBattle() { return as<BattleScene>(rig.scene()); }
};

// No hook is set here. Some kinds wait for the menu and others for a touch, so both are tried and
// the result of press() does not matter. The log shows that the guild opened its screen once per
// result, and that the lost ladder battle opened none.
TEST_F(Modes, EachKindLeadsHomeWhileItsFeatureIsMissing) {
  for (int kind : {int(TowerBattle), int(LadderBattle), int(GuildBattle), int(WarBattle), int(WarTurnBattle),
                   int(WarViewBattle), int(ReplayBattle)})
    for (bool won : {false, true}) {
      fight(kind, won);
      press(rig, ContinueButton);
      rig.tap(Vec{10, 300});
      run(1);
      EXPECT_FALSE(inBattle()) << kind;
    }
  EXPECT_THAT(asked, ElementsAre("guild", "guild"));
}

// Does without open(), which would set the speed itself. In the second pass one battle leaves
// while the other starts, and its leaving must not reset the new speed.
TEST_F(Modes, ABattleRightAfterAnotherOneHasItsSpeed) {
  for (int times = 0; times < 2; times++) {
    stage().replace(make<BattleScene>(make<BattleInitInfo>(BattleRecord(WarBattle).wave().bytes)));
    rig.step();
    EXPECT_GT(stage().timeScale, 1.2f);
  }
}

TEST_F(Modes, DemosEndWithTheirFirstWave) {
  for (int kind : {int(HomeDemoBattle), int(HeroDemoBattle)}) {
    open(BattleRecord(kind).wave().nextWave().wave());
    EXPECT_TRUE(inBattle());
    run(14);
    EXPECT_FALSE(inBattle()) << kind;
  }
}

// Leads one running tower battle through floors 19 to 21. The hooks log what the battle asks for,
// and notices play the feature's answers: the count after "won", the reward after "next step".
TEST_F(Modes, FloorsOfTheTowerFollowEachOther) {
  auto& tower = battleHooks.tower;
  tower.battleFinished = [](bool won, const Fields&) { asked.push_back(won ? "won" : "lost"); };
  tower.battleFinishedToNextStep = note("next step");
  tower.battleToNext = note("next floor");
  tower.reviveAllHero = note("revive");
  tower.cancelResurgence = note("give up");
  tower.battleToFormationInterface = note("line-up");
  // Compares the log and empties it, as asksAgain() needs it empty.
  const auto expect = [&](const Asked& what) { EXPECT_EQ(std::exchange(asked, {}), what); };
  const auto floor = [](int number, bool won) {
    BattleRecord record(TowerBattle);
    record.wave();
    auto battle = make<BattleInitInfo>((won ? record.nextWave() : record).finished(won).bytes);
    auto goal = make<YPushTowerBattleInfo>();
    goal->setStageIndex(number);
    battle->setPushTowerBattleInfo(goal);
    return battle;
  };
  const auto counted = [] {
    auto result = make<List>();
    for (int number : {0, 2}) result->add(number);
    notices::post("PTBattleBalanceFinished", result);
  };

  stage().replace(make<BattleScene>(floor(19, true)));
  rig.step();
  stage().timeScale = 1;
  run(12);
  // The mode stays the same object while the floors change, so this pointer serves until the end
  // of the test.
  auto* floors = TowerMode::running();
  ASSERT_TRUE(floors);
  expect({"won"});
  asksAgain();
  expect({"won"});
  counted();
  rig.tap(Vec{10, 300});
  expect({});
  run(5);
  expect({"next step"});
  asksAgain();
  expect({"next step"});
  auto reward = make<Node>();
  reward->setAt({160, 435});
  // The odd spelling belongs to the name of the notice. The reward travels along and must keep its
  // place when it gets onto the stage.
  notices::post("PTBatlleFinishedToNextStep", reward);
  EXPECT_TRUE(reward->onStage());
  EXPECT_EQ(reward->at(), Vec(160, 435));
  EXPECT_FALSE(press(rig, ReliveButton));
  EXPECT_TRUE(press(rig, ContinueButton));
  expect({"next floor"});

  // The boss's floor comes nearer, and goes badly.
  floors->initNewEnemyArray(floor(20, false));
  EXPECT_TRUE(floors->isFighting());
  EXPECT_FALSE(press(rig, ContinueButton));
  run(25);
  EXPECT_TRUE(press(rig, ReliveButton));
  expect({"revive"});
  floors->initNewSelfArray(floor(20, true));
  run(12);
  expect({"won"});

  // By itself, it goes on without a menu.
  floors->setAutoPower(1);
  counted();
  run(5);
  notices::post("PTBatlleFinishedToNextStep");
  EXPECT_FALSE(press(rig, ContinueButton));
  expect({"next step", "next floor"});
  floors->initNewEnemyArray(floor(21, false));
  run(12);
  EXPECT_TRUE(press(rig, ExitButton));
  expect({"give up"});
  // The defeat is reported when this notice comes, not when the button is pressed.
  notices::post("PTResurgenceHeroCancel");
  expect({"lost"});
  asksAgain();
  expect({"lost"});
}

// These hooks answer from within their own call, so the battle must cope with a notice before the
// hook has returned. The button is found twice, but the second press must not ask for the line-up
// again.
TEST_F(Modes, TheHeroesWalkBackToTheLineUpOnce) {
  battleHooks.tower.battleFinished = [] {
    auto result = make<List>();
    for (int number : {0, 0}) result->add(number);
    notices::post("PTBattleBalanceFinished", result);
  };
  battleHooks.tower.battleFinishedToNextStep = [] { notices::post("PTBatlleFinishedToNextStep"); };
  battleHooks.tower.battleToFormationInterface = note("line-up");
  auto battle = make<BattleInitInfo>(BattleRecord(TowerBattle).wave().finished(true).bytes);
  auto goal = make<YPushTowerBattleInfo>();
  goal->setStageIndex(3);
  battle->setPushTowerBattleInfo(goal);
  stage().replace(make<BattleScene>(battle));
  rig.step();
  run(20);
  for (int times = 0; times < 2; times++) EXPECT_TRUE(press(rig, EmbattleButton));
  run(5);
  EXPECT_THAT(asked, ElementsAre("line-up"));
}

// A usual battle stays until it is settled, whoever has won. A revenge goes home by itself without
// settling, and a lost one opens the ladder's screen. The "settle" in the last list is the one
// that asksAgain() left.
TEST_F(Modes, TheLadderSettlesWhatIsNoRevenge) {
  battleHooks.ladder = {[](bool won) { asked.push_back(won ? "settle" : "settle defeat"); }};
  fight(LadderBattle, false);
  EXPECT_TRUE(inBattle()) << "until it is settled";
  EXPECT_EQ(std::exchange(asked, {}), Asked{"settle defeat"});
  fight(LadderBattle, true);
  EXPECT_TRUE(inBattle());
  EXPECT_EQ(std::exchange(asked, {}), Asked{"settle"});
  asksAgain();
  EXPECT_THAT(asked, ElementsAre("settle"));
  for (bool won : {true, false}) {
    auto revenge = make<BattleInitInfo>(BattleRecord(LadderBattle).wave().finished(won).bytes);
    revenge->setIsAvenge(true);
    stage().replace(make<BattleScene>(revenge));
    run(14);
    EXPECT_FALSE(inBattle());
  }
  EXPECT_THAT(asked, ElementsAre("settle", "ladder lost"));
}

// Without an answer to 212 the hint appears. Running the hook of the screens plays the return of
// the line, which asks a second time; a count of three would mean that the touch had asked as
// well.
TEST_F(Modes, WhatWasSettledWhenTheLineCameBackIsSettledByNoTouch) {
  StandIn line;
  fight(ArenaBattle, true);
  EXPECT_TRUE(blinks(rig, "X-054"));
  line.answers[212] = {0, 40, 7, 3, 0, 0, 0};
  systems::Hook<systems::Load>::run(systems::Load::Screens, systems::Load::Screens);
  run(1);
  rig.tap(Vec{10, 300});
  EXPECT_EQ(std::ranges::count(line.asked, 212), 2);
  EXPECT_TRUE(press(rig, ContinueButton));
}

// The hook says yes twice and then no, which makes three battles. The first is won, so red stays
// and blue is replaced; the second is lost, so red makes room for the third. Weak references tell
// which side is gone without keeping it alive.
TEST_F(Modes, BattlesOfAGuildFollowEachOther) {
  int others = 2;
  auto& guild = battleHooks.guild;
  guild.requstNextFight = [&] {
    asked.push_back("next");
    return others-- > 0;
  };
  guild.cleanFightData = note("no more");
  fight(GuildBattle, true);
  bool stays = true;
  for (bool won : {false, true}) {
    EXPECT_TRUE(inBattle());
    auto* battle = BattleLawController::getInstance();
    Weak<Node> red = battle->getSelfArrayNode(), blue = battle->getEnemyArrayNode();
    notices::post("NGuildRefreshFightContinuNotify",
                  make<BattleInitInfo>(BattleRecord(GuildBattle).wave().finished(won).bytes));
    run(14);
    EXPECT_EQ(bool(red), stays) << "who has lost makes room";
    EXPECT_EQ(bool(blue), !stays);
    stays = won;
  }
  EXPECT_THAT(asked, ElementsAre("next", "next", "next"));
  EXPECT_TRUE(press(rig, ContinueButton));
  EXPECT_EQ(asked.back(), "guild");

  others = 1;
  asked.clear();
  fight(GuildBattle, true);
  rig.tap(Vec{290, 260});
  rig.step();
  EXPECT_THAT(asked, ElementsAre("next", "no more", "guild"));

  others = 2;
  asked.clear();
  fight(GuildBattle, true);
  BattleMode::unanswered();
  EXPECT_TRUE(blinks(rig, "X-054"));
  rig.tap(Vec{10, 300});
  EXPECT_THAT(asked, ElementsAre("next", "next")) << "none is left out";
  // A notice without a battle ends the series.
  notices::post("NGuildRefreshFightContinuNotify");
  run(14);
  EXPECT_TRUE(press(rig, ContinueButton));
  EXPECT_EQ(asked.back(), "guild");
}

// The move takes r1 and b1 to a distance of 310, where their place alone would give 100. The
// largest x among the heads has to pass 250, mirrored or not.
TEST_F(Modes, TheHeadsOfThoseBelowRun) {
  battle::MoveEvent far;
  far.set_dt(60000);
  for (auto id : {"r1", "b1"}) {
    *far.add_soldier() = BattleRecord::soldier(id, 1);
    far.mutable_soldier()->rbegin()->set_distance(310);
  }
  const auto furthest = [] {
    float x = 0;
    auto* hud = BattleLawController::getInstance()->getBattleUI();
    for (int i = 0; i < hud->count(); i++)
      if (as<LHearCard>(hud->childAt(i))) x = std::max(x, hud->childAt(i)->at().x);
    return x;
  };
  for (bool mirrored : {false, true}) {
    BattleRecord record(WarBattle);
    open(record.wave().add(far), 0, mirrored);
    run(60);
    EXPECT_GT(furthest(), 250) << mirrored;
  }
}

TEST_F(Modes, TheWarHearsWhoHasWonAndIsAskedOnTouch) {
  auto& war = battleHooks.war;
  war.setFightWin = [](bool won) { asked.push_back(won ? "won" : "lost"); };
  war.request435 = [](int count) { asked.push_back("435 " + std::to_string(count)); };
  war.goBackFight = [](int way) { asked.push_back("back " + std::to_string(way)); };
  // Returns what was logged up to and including the touch, and leaves the log empty for
  // asksAgain() or the next fight.
  const auto touch = [this] {
    EXPECT_TRUE(blinks(rig, "B-371"));
    rig.tap(Vec{10, 300});
    rig.step();
    return std::exchange(asked, {});
  };
  fight(WarBattle, true);
  EXPECT_THAT(touch(), ElementsAre("won", "435 7"));
  asksAgain();
  EXPECT_EQ(std::exchange(asked, {}), Asked{"435 7"});
  // Mirrored, a record that says won is a defeat to the war.
  fight(WarTurnBattle, true, true);
  EXPECT_THAT(touch(), ElementsAre("lost"));
  fight(WarViewBattle, true);
  EXPECT_THAT(touch(), ElementsAre("back 3"));
  open(BattleRecord(WarBattle).wave(), BattleScene::WarVideo);
  run(14);
  EXPECT_THAT(touch(), ElementsAre("lost")) << "its end is missing";
  EXPECT_FALSE(inBattle());
}

} // namespace
