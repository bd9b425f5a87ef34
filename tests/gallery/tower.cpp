/*
 * Registers gallery pages for the tower, in two ways. Pages for the player run a step on the
 * shared tower manager through after() and let it open its own screen over a home menu. The others
 * build a pop-up from fixed offers or rewards and lay it on the bare scene with over(), so they
 * need no tower manager set up here.
 */
#include "battle/view/sweep_animation.h"
#include "engine/scene/stage.h"
#include "navigation/home_menu.h"
#include "navigation/screens.h"
#include "page.h"
#include "tower/controller.h"
#include "tower/jump.h"
#include "tower/line_up.h"
#include "tower/rewards.h"
#include "tower/shop.h"

using namespace eng;

// What the tower itself opens, once the server has answered.
static std::function<Ref<Node>()> after(std::function<void(ZPushTowerManager&)> step) {
  // The step is copied into the page's function and runs only when the page is shown, not when it
  // is registered. The home menu is made after the step.
  return [step] {
    step(*ZPushTowerManager::getInstance());
    return make<LHomeMenu>();
  };
}

static Page start(
    "player, tower", [] { return screen("RPushTowerStartLayer"); }, 1);
// `tower` refers to the shared manager itself, so the inner function may still use it when the
// answer comes after the outer one has returned.
static Page blessings("player, tower blessings",
                      after([](auto& tower) { tower.lookAround([&] { tower.beginInterfaceToNewInterface(); }); }), 3);
static Page floors("player, tower floors", after([](auto& tower) { tower.selectedBasicBuff(HpBuff); }), 2);
static Page lineUp("player, tower line-up", after([](auto& tower) { tower.openFormationInterface(); }), 2);

// Cuts the fixed list from its end: 2 keeps the coins and the card cores, 5 keeps everything. A
// count above 5 would add null entries.
static std::vector<Ref<YDropNode>> rewards(size_t count) {
  std::vector<Ref<YDropNode>> all{make<YDropNode>(DropCoin, 0, 0, 12000), make<YDropNode>(DropCardCore, 0, 0, 30),
                                  make<YDropNode>(DropPrepaid, 0, 0, 25), make<YDropNode>(DropSmelt, 0, 0, 5),
                                  make<YDropNode>(DropMarking, 0, 0, 40)};
  all.resize(count);
  return all;
}
// Shared by both forms of the shop and by the jump bonus, so a change here shows on three pages.
static const std::vector<ZPushTowerBuffInfo> offers{ZPushTowerBuffInfo({20, 0, 0, 0, 0}),
                                                    ZPushTowerBuffInfo({35, 5, 0, 1, 3000}),
                                                    ZPushTowerBuffInfo({60, 10, 600099, 2, 10})};

static void over(Scene* scene, Ref<Node> page) {
  keepSheets();
  put(scene, page);
}
static Page shop("tower shop", [](Scene* scene) { over(scene, make<RPushTowerShopPop>(offers, true)); });
static Page automatic("tower shop by itself",
                      [](Scene* scene) { over(scene, make<RPushTowerShopPop>(offers, false)); });
static Page few("tower rewards",
                [](Scene* scene) { over(scene, make<RPushTowerjumpRewardLayer>(rewards(2), Call<void()>{})); });
static Page many("tower rewards, many",
                 [](Scene* scene) { over(scene, make<RPushTowerjumpRewardLayer>(rewards(5), Call<void()>{})); });
// The callback is empty here, as on the reward and bonus pages: these show the pop-up and lead no
// further.
static Page jump("tower jump", [](Scene* scene) { over(scene, make<RPushTowerJumpAlert>(57, Call<void()>{})); });
static Page bonus("tower jump bonus",
                  [](Scene* scene) { over(scene, make<RPushTowerJumpSelectReward>(offers, Call<void(int)>{})); });
static Page sweep(
    "tower sweep", [](Scene* scene) { over(scene, make<RSweepAnimation>(1)); }, 1.4);
