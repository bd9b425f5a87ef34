// The HUD: what it tells the battle below it, and when.
#include "battle/view/battle_ui.h"

#include "app/game_application.h"
#include "battle/view/boss_ui.h"
#include "battle/view/tower_ui.h"
#include "data/device.h"
#include "data/settings.h"
#include "engine/app/rig.h"
#include "engine/io/files.h"
#include "engine/io/sound.h"
#include "navigation/guide.h"
#include "places.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/guide_hooks.h"

#include <gmock/gmock.h>

using namespace eng;

namespace {

// Stands in for the battle and writes down each call with the time at which it came. The time is
// counted by Hud::run, not by the stage, so a changed speed does not stretch it.
struct Battle : Node, BattleHost {
  int type = 0;
  std::string told;
  double time = 0;
  int speed = 1;
  bool halved = false;
  void note(const char* what) { told += fmt("%s %.1f; ", what, time); }
  int getBattleType() const override { return type; }
  // Chosen speed and slowdown are kept apart and multiplied here, so a level chosen during a
  // slowdown survives it: level 2 halved runs at 1, and at 2 afterwards.
  void setBattleSpeed(int level) override { stage().timeScale = (halved ? .5f : 1) * float(speed = level); }
  void halveSpeed(bool on) override {
    halved = on;
    setBattleSpeed(speed);
  }
  void addRateStar() override { note("star"); }
  void addVipScore() override { note("bonus"); }
  void sendBalanceData() override { note("settled"); }
};

struct Hud : Device {
  explicit Hud(Size design = {320, 480}) : rig(design) {
    files::setPackage(places::package);
    files::addPath("iphone");
    CCPDefine::unitIdentifier();
    // The battle sits in a node of its own below the scene. The tree holds it, and the plain
    // pointer is good as long as it stays there.
    battle = put(put(rig.scene(), make<Node>()), make<Battle>());
    hud = YBattleUI::create();
    hud->setHost(battle);
  }
  // Tests leave the stage at other speeds; this sets it back for whatever runs next.
  ~Hud() override { stage().timeScale = 1; }
  // Kept out of the constructor so that a test can set maxSpeedLevel or start a new HUD before
  // initUI runs.
  void show() {
    hud->initUI();
    put(battle, hud);
    rig.step();
  }
  void run(double seconds) {
    // Adding .05 again and again is not exact; the margin of .01 keeps rounding from causing one
    // step too many.
    for (const double end = battle->time + seconds; battle->time < end - .01;) {
      battle->time += .05;
      rig.step(.05);
    }
  }
  Rig rig;
  std::unique_ptr<GameApplication> app = std::make_unique<GameApplication>();
  Battle* battle;
  Ref<YBattleUI> hud;
};

TEST_F(Hud, SpeedsGoRound) {
  hud->maxSpeedLevel = 0;
  show();
  const Vec button{300, 460};
  // Each round ends at level 1, where the next one starts. With a most of 1 the button stays at 1.
  struct {
    int most;
    std::vector<int> levels;
  } cases[] = {{4, {2, 3, 4, 1}}, {3, {2, 3, 1}}, {2, {2, 1}}, {1, {1, 1}}};
  for (auto& [most, levels] : cases) {
    hud->maxSpeedLevel = most;
    for (int level : levels) {
      rig.tap(button);
      EXPECT_EQ(stage().timeScale, float(level));
      EXPECT_EQ(YSettingSystem::shareYSettingSystem()->battleSpeed, level);
    }
  }
}

TEST_F(Hud, AFlashKeepsTheSpeedThatWasChosenMeanwhile) {
  show();
  hud->convergeAnimation({20, 460});
  EXPECT_EQ(stage().timeScale, .5f);
  rig.tap(Vec{300, 460});
  EXPECT_EQ(stage().timeScale, 1);
  // A second flash on top of the first must not halve again: the scale stays at 2 * .5 = 1 and
  // returns to 2 once both are over.
  hud->convergeAnimation({300, 20}); // before the first one has ended
  EXPECT_EQ(stage().timeScale, 1);
  run(2);
  EXPECT_EQ(stage().timeScale, 2);
  EXPECT_EQ(battle->toWorld(Vec{}), Vec{}) << "the battle is back in its place";
}

// Each battle is settled once.
TEST_F(Hud, TheBannerSettlesTheBattle) {
  // For battle type 0 the mode is the number of stars. A lost battle tells neither stars nor
  // bonus, whatever it is given, and the winning streak of type 4 gets no bonus either. The bonus
  // comes after the stars and delays the settling from 4.0 to 5.4.
  struct {
    int type;
    bool win;
    int mode;
    float bonus;
    const char* told;
  } cases[] = {
      {0, false, 3, .05f, "settled 2.0; "},
      {0, true, 0, 0, "settled 2.5; "},
      {0, true, 1, 0, "star 2.7; settled 2.9; "},
      {0, true, 3, 0, "star 2.7; star 3.1; star 3.8; settled 4.0; "},
      {0, true, 3, .05f, "star 2.7; star 3.1; star 3.8; bonus 5.4; settled 5.4; "},
      {4, true, YBattleUI::WinningStreak, .05f, "settled 2.5; "},
  };
  for (auto& [type, win, mode, bonus, told] : cases) {
    KUserInformationModel::shareKUserInformationModel()->battleScoreBonus = bonus;
    // Takes the HUD of the last case out of the battle, so that only the new one can report.
    battle->clear();
    battle->told.clear();
    battle->type = type;
    battle->time = 0;
    hud = YBattleUI::create();
    hud->setHost(battle);
    show();
    hud->balanceAnimation(win, mode, 3);
    // Longer than the slowest case, so a second settling would still be seen.
    run(8);
    EXPECT_EQ(battle->told, told);
  }
}

TEST_F(Hud, AFloorOfTheTowerEndsWithItsStars) {
  auto floor = make<YPushTowerBattleInfo>();
  // Starts at 5 and ends at 10: the won floors add 0, 2 and 3, and the lost one adds nothing for
  // its 3.
  floor->setStarNum(5);
  const float music = sound::musicVolume();
  struct {
    bool win;
    int stars;
    const char* told;
  } cases[] = {
      {false, 3, "settled 2.0; "}, {true, 0, "settled 2.5; "}, {true, 2, "settled 3.3; "}, {true, 3, "settled 4.0; "}};
  for (auto& [win, stars, told] : cases) {
    auto tower = YPushTowerBattleUI::create();
    tower->setHost(battle);
    tower->setStageGoal(floor);
    put(battle, tower);
    battle->time = 0;
    tower->balanceAnimation(win, stars);
    run(6);
    EXPECT_EQ(std::exchange(battle->told, ""), told);
    tower->remove();
  }
  EXPECT_EQ(floor->getStarNum(), 10);
  EXPECT_EQ(sound::musicVolume(), music) << "the next floor has its music";
}

TEST_F(Hud, ABossSpeaksAndCanBeSkipped) {
  auto* boss = put(battle, ZWorldbossBattleUI::create());
  boss->setHost(battle);
  boss->showBossDialog("", {}, [this] { battle->note("spoken"); });
  const Vec skip{36, 389};
  run(2);
  rig.tap(skip);
  run(2);
  // The first tap cuts the speech short. Of these two at 4.0 seconds only one may count, so the
  // battle is settled once, at 5.0.
  for (int times = 0; times < 2; times++) rig.tap(skip);
  run(3);
  EXPECT_EQ(battle->told, "spoken 3.8; settled 5.0; ");
}

TEST_F(Hud, GainsOfOneBurstAreShownTogether) {
  show();
  const int before = hud->count();
  // Each gain starts the wait anew. After .2 seconds of quiet nothing is shown yet, after .35
  // there is one label for all three.
  for (int points : {10, 20, 30}) {
    hud->showScoreLabel(points);
    rig.step(.2);
  }
  EXPECT_EQ(hud->count(), before);
  rig.step(.15);
  EXPECT_EQ(hud->count(), before + 1);
  rig.settle();
  // The sum 60 has two digits.
  EXPECT_EQ(as<LNumberAtlas>(hud->getScoreAtlas())->getBit(), 2);
}

TEST_F(Hud, TheBackKeyPausesTheBattleAndAsks) {
  show();
  // The second press must not open a second alert. Going round twice shows that the key works
  // again once the alert is answered.
  for (int times = 0; times < 2; times++) {
    rig.key(Key::Back);
    rig.key(Key::Back);
    EXPECT_EQ(GAlertView::open(), 1);
    EXPECT_TRUE(stage().paused());
    rig.step(); // lets the alert be answered
    rig.tap(Vec{220, 190});
    EXPECT_EQ(GAlertView::open(), 0);
    EXPECT_FALSE(stage().paused());
  }
  rig.key(Key::Back);
  // The alert is still open here; losing its scene must end the pause too, or the next scene would
  // stand still.
  stage().replace(make<Scene>()); // the connection is lost
  rig.step();
  EXPECT_FALSE(stage().paused());
}

} // namespace
