/*
 * Sets up one battle, hands it to a controller that plays it, and registers this twice with
 * different numbers, 9 and 30.
 */
#include "battle/replay/controller.h"
#include "battle/simulation/entry.h"
#include "page.h"

using namespace eng;

// The show battle, which this device computes.
static void showBattle(Scene* scene) {
  auto battle = BattleShow::of(make<YGameManager>(YGameScene::getGameInfo(), 7));
  put(put(scene, make<Node>()), make<BattleLawController>(std::move(battle)))->startInitBattleAndPlay();
}
static Page opening("computed battle, both sides", showBattle, 9);
static Page turns("computed battle, later", showBattle, 30);
