// Players who tap, drag and press keys without sense: whatever they do, the game goes on and leads home again.
#include "engine/app/app.h"
#include "navigation/guide.h"
#include "navigation/home_menu.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "navigation/tab_bar.h"
#include "player/hooks.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/buttons.h"

#include <random>

using namespace eng;

namespace {

std::mt19937 dice;
int roll(int sides) { return int(dice() % unsigned(sides)); }

// Does at every tap what screens do to each other, also from inside their own callbacks.
template <int kind> struct Restless : Layer {
  Restless() {
    takeTouches({.priority = -10});
    if (roll(4) == 0) after(.05f * float(roll(30)), {this, &Restless::act});
  }
  bool ccTouchBegan(const Touch&) override { return roll(2); }
  void ccTouchEnded(const Touch&) override { act(); }
  void onExit() override {
    Layer::onExit();
    if (roll(8) == 0) act();
  }
  void act() {
    auto* main = LTabBarController::shareLTabBarController();
    if (!main) return;
    switch (roll(12)) {
    case 0: return pushScreen(make<Restless>());
    case 1: return main->goBackLayer();
    case 2: return overlayScreen(make<Restless>());
    case 3: return main->closeShowLayer();
    case 4: return main->closeShowLayerToLayer(this);
    case 5: return main->setLayerNoVisible(make<Restless>());
    case 6: return void(openScreen(make<Restless<1 - kind>>()));
    case 7: return main->pushLayerNoVisible(make<Restless>());
    case 8: return main->addLayerAndSetUnVisiable(make<Restless>());
    case 9: return main->closeShowLayerAndSetVisiable();
    case 10: return remove();
    case 11: return main->gotoHomeMenuLayer();
    }
  }
};

struct MonkeyTest : MainScene, testing::WithParamInterface<unsigned> {
  MonkeyTest() { systems::Hook<systems::Launch>::run(systems::Launch::Player, systems::Launch::Player); }
  ~MonkeyTest() override {
    guideHooks = {};
    playerHooks = {};
  }
};

TEST_P(MonkeyTest, NeverLosesItsWay) {
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(30);
  std::vector<std::unique_ptr<screens::Row>> rows;
  for (auto name : {"LTollGateLayer", "GLotteryList", "RPvpInter", "GFriendView", "YMyTavern", "KEquipPack"})
    rows.push_back(std::make_unique<screens::Row>(
        name, [] { return roll(2) ? Ref<Node>(make<Restless<0>>()) : Ref<Node>(make<Restless<1>>()); }));
  dice.seed(GetParam());
  main->gotoHomeMenuLayer();
  for (int i = 0; i < 1000; i++) {
    const Vec at{float(roll(320)), float(roll(3) ? roll(480) : roll(60))};
    switch (roll(10)) {
    case 0: rig.key(Key::Back); break;
    case 1: rig.down(at, roll(2)); break;
    case 2: rig.move(at, roll(2)); break;
    case 3: rig.up(roll(2)); break;
    case 4: stage().cancelTouches(); break; // the app goes to the background
    default: rig.tap(at);
    }
    if (roll(50) == 0) guide->setGuideState(1045);
    if (roll(3)) rig.step(.01 * roll(40));
    if (stage().ended()) return; // he has left the game
    if (!LTabBarController::shareLTabBarController()) main = open(LTabBarController::scene());
  }
  stage().cancelTouches();
  guide->stop();
  rig.step(.1, 60);
  if (!LTabBarController::shareLTabBarController() || GAlertView::open()) return; // he is about to leave it
  for (int i = 0; i < 30 && !GAlertView::open(); i++) {
    rig.key(Key::Back);
    rig.step(.1, 12);
  }
  EXPECT_TRUE(GAlertView::open()) << "at home he is asked whether he wants to leave";
  EXPECT_NE(as<LHomeMenu>(main->getLayer(0)), nullptr);
  EXPECT_FALSE(LNoClickLayer::getIsExist());
}
INSTANTIATE_TEST_SUITE_P(Players, MonkeyTest, testing::Range(0u, 4u));

} // namespace
