/*
 * Fills the result of a lost battle with shortcuts to screens where the player can improve his
 * heroes. addDefeatTips picks the buttons and their places by level, and addTip builds one of
 * them. A touch creates the target screen, closes the result, puts the target into the main scene,
 * marks its tab and at last runs an optional extra step.
 */
#include "stages/defeat_tips.h"

#include "engine/core/text.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "navigation/tab_bar.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/guide_hooks.h"

using namespace eng;

enum Tab { Home, Lottery = 2 };

static void addTip(Node* result, const char* name, Vec at, Tab tab, const char* target, Value about = {},
                   Call<void()> then = {}) {
  auto* button =
      put(result, LButton::create(fmt("battleFail_%s.png", name), fmt("battleFail_%s_tap.png", name)), {.at = at});
  const Vec foot{button->size().w / 2, D(14)};
  for (auto state : {Normal, Highlighted}) button->setSprite(state, picture(fmt("battleFail_%s_text.png", name)), foot);
  // The target is made before anything is closed, so the result stays open when there is none. The
  // button and this very function belong to the result, which must therefore be held until then()
  // has run.
  button->setTarget([=] {
    auto next = screen(target, about);
    if (!next) return; // it is not open yet
    Ref<Node> keep(result);
    closeScreen(result);
    auto* main = LTabBarController::shareLTabBarController();
    main->setLayerNoVisible(next);
    main->getTabBar()->setBtnSelected(tab);
    then();
  });
}

void addDefeatTips(Node* result) {
  put(result, picture("battleFail_info_text.png"), {.at = {result->size().w / 2, D(316)}});
  const int level = KExpLevelSystem::shareKExpLevelSystem()->getLevel();
  if (level <= 0) return;
  // Below level 5 there are two tips, from 5 three, from 30 four and from 35 five. The places
  // shift with the number, so a new threshold needs new coordinates for the other buttons too.
  const bool five = level >= 35, low = level >= 5;
  addTip(result, "glottery", DP(five ? 115 : 120, low ? 180 : 268), Lottery, "GLotteryList");
  addTip(result, "pet", DP(five ? 207 : 212, low ? 180 : 268), Lottery, "LPeckGiftsLayer", 3);
  if (!low) return;
  addTip(result, "hearUpgrade", five ? DP(71, 262) : DP(level < 30 ? 160 : 120, 258), Home, "LHearUpgrade", {},
         [] { guideDid({52}); });
  if (level < 30) return;
  // The extra step runs once the blacksmith's menu is in place, so the fusion screen comes to lie
  // on top of it.
  addTip(result, "equipStrength", five ? DP(164, 262) : DP(212, 258), Home, "KBlacksmithMenu", {}, [] {
    guideDid({111});
    pushScreen(screen("KEquipFusion"));
    guideDid({1098});
  });
  if (five)
    addTip(result, "cardBreaktrough", DP(255, 262), Home, "YCardIntensifyMenu", {}, [] {
      guideDid({96});
      pushScreen(screen("YCardBreakthrough"));
      guideDid({1072});
    });
}
