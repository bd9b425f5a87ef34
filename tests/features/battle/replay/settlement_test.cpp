/*
 * Plays battles through the real scene to their end and checks which result screen opens and what
 * it is given. The rows below put makers under four screen names; each maker notes its name and
 * the value it receives in two variables shared by the whole file. The fixture prepares the
 * server's answers first, then a test starts a fight, and leadsTo presses on until the expected
 * name is noted. The name outlives a fight, so a test that expects the same screen twice has to
 * clear it in between.
 */
#include "battle/replay/controller.h"
#include "battle/replay/results.h"
#include "battle/replay/scene.h"
#include "battle/simulation/entry.h"
#include "battle/view/balance_data.h"
#include "heroes/stage_progress.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/play.h"
#include "player/teams.h"
#include "record.h"
#include "support/layout.h"
#include "ui/alerts.h"

using namespace eng;

namespace {

// What the battle hands to the screen that shows its result.
std::string shown;
Value result;
screens::Row::Maker screen(const char* name) {
  return [name](const Value& about) -> Ref<Node> {
    shown = name;
    result = about;
    return make<Layer>();
  };
}
const screens::Row onMap("GAccountUI", screen("map")), boss("ZWorldBossBattleResultView", screen("boss")),
    arena("WPvpIntegralAccountUI", screen("arena")), withFriend("PFriendAccountUi", screen("friend"));

class Settlement : public Play {
protected:
  Settlement() : Play({{"guide", {"0,0,0,0,0,0,0,4,0,0,55"}}}) {
    // Numbers that the tests look for later come from here: 12345 is the boss's total damage, 40
    // the arena score and 33 the loot of the friend's battle.
    for (const char* answer :
         {"165 2; 1; 60; 0; 1; 3; 2; 500; 12345; 1; 0; 0; 70; 5; 100", "212 0; 40; 7; 3; 0; 0; 0",
          "410 0; 0; 10; 1; 20; 1; 900; 5; 50; 40; 60; 0; 0; 0; 0; 0; 2", "418 0; somebody; 1; 33"})
      server->control(std::string("answer ") + answer);
    shown.clear();
    result = {};
    files::addPath("iphonehd");
    CCPDefine::unitIdentifier();
    // Fights need a connection and the player's data, and coins above zero show that these have
    // come. A constructor cannot hold an ASSERT, so a test goes on even if this fails.
    EXPECT_TRUE(soon([this] { return net->isConnected() && KCoinSystem::shareKCoinSystem()->getCoin() > 0; }));
  }
  // The value is static and would otherwise outlive the test that received it.
  ~Settlement() override { result = {}; }

  // One step is made with the new scene before time is sped up, and the scale is set again for
  // every fight.
  void fight(Ref<BattleInitInfo> battle) {
    stage().replace(make<BattleScene>(battle));
    rig.step();
    stage().timeScale = 4.5f;
  }
  void fight(int kind, bool won) { fight(make<BattleInitInfo>(BattleRecord(kind).wave().finished(won).bytes)); }
  // Through the end menu, when there is one.
  bool leadsTo(const char* screen) {
    // The press is repeated on each try, because the menu may not be there yet when the first one
    // is made.
    return soon([=, this] {
      press(rig, ContinueButton);
      return shown == screen;
    });
  }
};

TEST_F(Settlement, EachKindLeadsToItsResult) {
  fight(BossBattle, true);
  ASSERT_TRUE(leadsTo("boss"));
  EXPECT_EQ(result.as<ZWorldbossResultInfo>()->getTotalDamage(), 12345);
  EXPECT_EQ(result.as<ZWorldbossResultInfo>()->getDropArray().size(), 1u) << "the last group is cut short";

  // Defeat and victory open the same screen, so without clearing the name the second pass would be
  // content with the screen of the first.
  for (bool won : {false, true}) {
    shown.clear();
    fight(ArenaBattle, won);
    ASSERT_TRUE(leadsTo("arena"));
    EXPECT_EQ(result.as<WPvpIntegralResultInfo>()->getCurScore(), 40);
  }

  // The record says won, yet the result must say lost, so a result taken from the record would be
  // noticed here.
  fight(FairylandBattle, true);
  ASSERT_TRUE(leadsTo("map"));
  EXPECT_FALSE(result.as<YBalanceDataNode>()->getIsWin()) << "the server decides";
  EXPECT_EQ(result.as<YBalanceDataNode>()->getAdventureState(), 2);
  EXPECT_TRUE(StageProgress::shareStageProgress()->getIsFirstAdventureTask());

  // Its button skips the rest.
  shown.clear();
  // A thousand plain attacks follow the wave, which keeps the battle busy until its button is
  // tapped.
  BattleRecord endless(FairylandBattle);
  endless.wave();
  for (int i = 0; i < 1000; i++) endless.add(turn(Plain, {attack("r1", {{"b1"}})}));
  fight(make<BattleInitInfo>(endless.bytes));
  // The enemy's side exists once the battle is set up; the tap has to wait for that.
  ASSERT_TRUE(soon([] { return BattleLawController::getInstance()->getEnemyArrayNode(); }));
  rig.tap(DP(290, 260));
  EXPECT_TRUE(leadsTo("map"));

  fight(FriendBattle, true);
  ASSERT_TRUE(leadsTo("friend"));
  EXPECT_EQ(result.as<PFriendAccountBalanceDataNode>()->getLootCion(), 33);
}

TEST_F(Settlement, ABattleOfTheServerComesToItsEnd) {
  auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  ASSERT_TRUE(soon([&] { return !teams->getTeam(StageMode).heroes.empty(); }));
  // The request is given only a raw pointer to this target, so the test holds it in answers until
  // the battle has come.
  struct Answers : Object {
    Ref<BattleInitInfo> battle;
    void started(bool, const Fields& answer) { battle = BattleInitInfo::read(answer, 1); }
  };
  auto answers = make<Answers>();
  Fields request{100101, teams->getTeamId(StageMode)};
  auto places = teams->getTeam(StageMode).heroes;
  // The request carries six places whatever the size of the team; missing heroes are sent as "0".
  places.resize(6, "0");
  for (auto& hero : places) request.add(hero);
  for (int field : {0, 0, 0, 0}) request.add(field); // pets, time, no attempt bought
  net->setCallBackTargetAndProtocolList(answers.get(), {{55, &Answers::started}});
  net->sendDataAndTestTimeout(55, request);
  ASSERT_TRUE(soon([&] { return bool(answers->battle); }));

  fight(answers->battle);
  ASSERT_TRUE(leadsTo("map"));
  EXPECT_EQ(result.as<YBalanceDataNode>()->getStageName(), "Mill Path");
}

// The device computes it, and tells the server how it went.
TEST_F(Settlement, ABattleOfTheDeviceIsBooked) {
  const auto* stages = StageProgress::shareStageProgress();
  for (bool won : {false, true}) {
    shown.clear();
    auto setUp = YGameScene::getGameInfo();
    setUp->isGuideBattle = false;
    setUp->setStageInfo(stages->getStage(100101));
    setUp->setStageId(100101);
    // Each pass makes one side weak: a victory comes against one wave with a single monster, a
    // defeat from sending the hero of card 5 alone.
    if (won) setUp->setEnemyArray(*list({list({list({1001011, 0})})}));
    else setUp->setSelfArray(*list({KCardSystem::shareKCardSystem()->getCardInfoModelFromBattleDicByCardId("5")}));
    fight(BattleShow::of(make<YGameManager>(setUp, 1)));
    ASSERT_TRUE(leadsTo("map"));
    EXPECT_EQ(result.as<YBalanceDataNode>()->getIsWin(), won);
    EXPECT_EQ(result.as<YBalanceDataNode>()->getCoin() > 0, won);
    EXPECT_EQ(KPlayerGuideSystem::shareKPlayerGuideSystem()->getInsertFail(), won ? 0 : 11)
        << "there is room for more heroes";
    // The defeat comes first and leaves 11 behind, which would still be there when the victory is
    // checked for 0.
    KPlayerGuideSystem::shareKPlayerGuideSystem()->setInsertFail(0);
  }
}

TEST_F(Settlement, ABattleOfTheDeviceCanBeGivenUp) {
  auto setUp = YGameScene::getGameInfo();
  setUp->isGuideBattle = false;
  setUp->setStageId(100101);
  fight(BattleShow::of(make<YGameManager>(setUp, 1)));
  ASSERT_TRUE(soon([] { return BattleLawController::getInstance()->getEnemyArrayNode(); }));
  YGameScene::battleGG();
  ASSERT_TRUE(leadsTo("map"));
  EXPECT_FALSE(result.as<YBalanceDataNode>()->getIsWin());
}

TEST_F(Settlement, IsAskedForAgainWhenTheLineIsBack) {
  // The loss is arranged before the fight so that it hits the question for the result. The wait
  // below presses nothing, unlike leadsTo, so the screen has to come by asking again.
  loseNextAnswer();
  fight(FriendBattle, true);
  EXPECT_TRUE(soon([] { return shown == "friend"; })) << "without a touch";
}

TEST_F(Settlement, ARefusalLeadsHome) {
  fight(CampaignBattle, false); // the server knows of no such battle
  ASSERT_TRUE(soon([] { return GAlertView::open() > 0; }));
  // The name is still as the constructor cleared it: the alert takes the place of a result screen.
  EXPECT_EQ(shown, "");
}

} // namespace
