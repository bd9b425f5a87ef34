// What the player's models need from the screens. Those that features still bring are opened by name.
#include "player/hooks.h"

#include "data/props.h"
#include "data/texts.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "navigation/server_gift.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/awards.h"

// These members are filled by a hook for Launch::Player, so a model that calls one before that
// step has run does not reach the functions below.
static const systems::Hook launch(systems::Launch::Player, [] {
  playerHooks.homeMenu = [] {
    if (auto* main = LTabBarController::shareLTabBarController()) main->gotoHomeMenuLayer();
  };
  // Captures the pointer and not the text, so the reason must outlive the question; a string
  // literal does.
  playerHooks.recharge = [](const char* reason) { ask("B-047", [reason] { openShop(reason); }); };
  playerHooks.kingReward = PKingRewardAlertView::show;
  playerHooks.awards = [](const Fields& rewards) {
    LAwardAlertView::shareAwardAlertView()->initWithAlertList(rewards, false);
  };
  playerHooks.gained = [](YDropNode& reward, const char* title) {
    LAwardAlertView::shareAwardAlertView()->gainAlert(&reward, words(title));
  };
  // For a name without a row screen() tells the player and returns none, which overlayScreen()
  // refuses.
  playerHooks.cardDetail = [](int hero) { overlayScreen(screen("GCardInforUI", hero)); };
  playerHooks.equipDetail = [](int equip) { overlayScreen(screen("KEquipDetail", equip)); };
  // Hands over the address of the model, so the model must live as long as the screen reads it.
  playerHooks.propDetail = [](KRewardItemInfoModel& prop) { overlayScreen(screen("KRewardItemDetail", &prop)); };
});
