// Battles that are shown while they are computed end as those that nobody sees.
#include "battle/field/formation.h"
#include "battle/record/frames.h"
#include "battle/replay/controller.h"
#include "battle/replay/scene.h"
#include "battle/replay/tower.h"
#include "battle/simulation/entry.h"
#include "engine/app/rig.h"
#include "engine/io/notices.h"
#include "engine/scene/stage.h"
#include "line_ups.h"
#include "support/layout.h"

using namespace eng;

// Steps the real scene on a rig and gives the tests both views of a battle: what the field shows
// and what the law has computed.
class ShownBattle : public LineUps {
protected:
  ShownBattle() {
    files::addPath("iphone");
    CCPDefine::unitIdentifier();
  }
  // The hooks are global and may hold a function that refers to a test's own variables, so they
  // are emptied before the next test.
  ~ShownBattle() override { battleHooks = {}; }

  // Until that happens, or for a quarter of an hour.
  bool shows(const std::function<bool()>& end) {
    // The condition is asked before each step, so one that already holds costs no time. The scale
    // is set back to 1 after every step, which keeps a step of .1 the same length even if the
    // scene has changed it.
    for (double time = 0; time < 900; time += .1) {
      if (end()) return true;
      rig.step(.1);
      stage().timeScale = 1;
    }
    return false;
  }
  // Needs a running scene with a battle, so it can be called only after the stage has been given
  // one.
  static YGameLawController& law() { return YGameScene::running()->battle().law(); }
  // Who is seen to stand on the field, and who does.
  static std::pair<int, int> left() {
    return {BattleLawController::getInstance()->getSelfArrayNode()->getCardNodeList().size(),
            law().getSelfArray().cards().size()};
  }

  Rig rig{{320, 480}};
};

TEST_F(ShownBattle, EndsAsTheComputedOne) {
  for (int type : {int(YGameInitDataNode::Stage), int(YGameInitDataNode::WorldBoss)})
    for (unsigned seed = 1; seed <= 6; seed++) {
      SCOPED_TRACE(seed);
      // One set-up and one seed serve both battles, so they have the same luck, and computing the
      // first must not alter what the second starts from.
      auto setUp = any(seed, type == YGameInitDataNode::WorldBoss, type);
      setUp->setIsKiller(seed % 2);
      auto computed = make<YGameManager>(setUp, seed);
      computed->calculateBattleResult();
      stage().replace(make<BattleScene>(BattleShow::of(make<YGameManager>(setUp, seed))));
      auto* battle = BattleLawController::getInstance();
      // A boss has no banner at his end.
      const auto isShown = [&] {
        if (type == YGameInitDataNode::Stage) return battle->getBattleUI() && battle->getBattleUI()->getDimLayer();
        // The computation runs ahead of the picture. The battle counts as shown when the law is
        // over and the field has as many heroes standing as the law.
        return law().isOver() && left().first == left().second;
      };
      ASSERT_TRUE(shows(isShown));
      EXPECT_EQ(left().first, left().second);
      EXPECT_EQ(law().getIsWin(), computed->law().getIsWin());
      EXPECT_EQ(law().getScore(), computed->law().getScore());
      EXPECT_EQ(law().getHurtValue(), computed->law().getHurtValue());
      EXPECT_EQ(law().starLevel, computed->law().starLevel);
      EXPECT_EQ(law().arrActionLog.size(), computed->law().arrActionLog.size());
      EXPECT_TRUE(type != YGameInitDataNode::Stage || battle->getIsWin() == computed->law().getIsWin());
    }
}

TEST_F(ShownBattle, WaitsWhileANewPlayerIsTaught) {
  auto setUp = any(1, true);
  // The computed battle gets the lesson as well, so the scores can be compared at the end.
  setUp->teachesConverge = true;
  auto computed = make<YGameManager>(setUp, 1);
  computed->calculateBattleResult();
  stage().replace(make<BattleScene>(BattleShow::of(make<YGameManager>(setUp, 1))));
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  for (int step : {21, 27}) {
    ASSERT_TRUE(shows([&] { return guide->covers(); }));
    EXPECT_EQ(guide->getGuideSerialNum(), step);
    // Time goes on while the guide covers the field, but the battle must not finish behind it.
    rig.step(.1, 100);
    EXPECT_FALSE(law().isOver());
    // The negative of the step marks it as done; without this the battle would keep waiting and
    // the next step would never come.
    guide->setGuideState(-step);
  }
  ASSERT_TRUE(shows([] { return BattleLawController::getInstance()->getBattleUI()->getDimLayer(); }));
  EXPECT_EQ(law().getScore(), computed->law().getScore());
}

TEST_F(ShownBattle, LetsTheClockRunDownWhenNobodyWins) {
  auto setUp = any(1, true);
  // Only the first wave has to lose its speed, because no wave ever falls.
  for (auto* side : {&setUp->selfArrayNode, &setUp->enemyArrayNodes[0]})
    for (auto* card : side->getTeamArr()) card->setCardSpeed(0);
  auto show = make<BattleShow>(make<YGameManager>(setUp, 1));
  float seconds = 0;
  // The show hands out its record in parts, and an empty part means that there are no more.
  for (std::string part = show->goOn(); !part.empty(); part = show->goOn()) {
    std::string_view rest = part;
    while (auto frame = battle::takeFrame(rest)) {
      const auto event = frame->event();
      // Moves carry their length in milliseconds. Added up over all parts, they must fill the
      // whole time limit, so the viewer sees the clock run out.
      if (auto* move = dynamic_cast<const battle::MoveEvent*>(event.get())) seconds += move->dt() / 1000;
    }
  }
  EXPECT_NEAR(seconds, show->timeLimit(), .1);
  EXPECT_FALSE(show->giveUp()) << "it is lost already";
}

TEST_F(ShownBattle, TheTowerGoesOnFloorByFloor) {
  // The seed is fixed, so every floor brings the same heroes and only the number and the enemies'
  // health differ.
  const auto floor = [&](int number, int health) {
    auto setUp = any(3, true, YGameInitDataNode::PushTower);
    auto about = make<YPushTowerBattleInfo>();
    about->setStageIndex(number);
    setUp->setPushTowerBattleInfo(about);
    setUp->setRushTowerEnemyArray({{1001011, 30, health, 100}, {1001012, 30, health, 100}}, false);
    return setUp;
  };
  int finished = 0;
  Fields told;
  battleHooks.tower.battleFinished = [&](bool, const Fields& fields) {
    finished++;
    told = fields;
  };

  stage().replace(make<BattleScene>(BattleShow::of(make<YGameManager>(floor(1, 300), 5))));
  ASSERT_TRUE(shows([&] { return finished == 1; }));
  EXPECT_TRUE(law().getIsWin());
  EXPECT_EQ(told.text(0), "0");
  // Kept from the end of the first floor, to be compared once the next enemies have come.
  const float wounded = law().getSelfArray().cards()[0]->bloodShare();

  // Nobody stands up to these; then the same heroes live again, and finish them.
  YGameScene::initNewEnemyArray(*floor(2, 100000000));
  EXPECT_FALSE(law().isOver());
  EXPECT_EQ(law().getSelfArray().cards()[0]->bloodShare(), wounded) << "wounds stay";
  // The defeat is declared here rather than fought out, as only what follows it matters.
  law().balanceAction(false);
  // The picture has to reach the end of the fight before the heroes are replaced.
  ASSERT_TRUE(shows([&] { return TowerMode::running() && !TowerMode::running()->isFighting(); }));
  YGameScene::initNewSelfArray(*floor(2, 1));
  // A share of 1 is full health: new heroes come without the wounds that the old ones carried from
  // floor to floor.
  EXPECT_EQ(law().getSelfArray().cards()[0]->bloodShare(), 1);
}
