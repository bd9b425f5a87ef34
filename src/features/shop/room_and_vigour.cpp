// Questions that open like screens: whether the player pays diamonds for vigour, and for room for more heroes.
#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "navigation/screens.h"
#include "platform/tracking.h"
#include "player/card_requests.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "player/vigor.h"
#include "ui/alerts.h"

using namespace eng;

static bool canPay(int price, const char* reason) {
  if (KPrepaidSystem::shareKPrepaidSystem()->getPrepaid() >= price) return true;
  playerHooks.recharge(reason);
  return false;
}

static void offerRecharge() {
  ask("L-128", [] { openShop("Buy_Vigour"); });
}

// The refills of the day may have run out while the question was open.
static void buyVigour() {
  auto* vigour = KVigorSystem::shareKVigorSystem();
  const int price = vigour->getVigorPrice();
  if (vigour->getCanBuyVigorCount() <= 0) return offerRecharge();
  if (!canPay(price, "Buy_Vigour")) return;
  vigour->buyVigor();
  AppsFlyManager::addTrackEvent("Buy_Vigour", fmt("%d", price));
}

static const screens::Row vigour("LBuyVig", []() -> Ref<Node> {
  constexpr int highVip = 7; // who has it cannot get more refills by paying
  const auto* vigour = KVigorSystem::shareKVigorSystem();
  if (vigour->getVigor() >= vigour->getVigorMaxLimit()) alert("B-053");
  else if (vigour->getCanBuyVigorCount() > 0) ask(words("B-091", vigour->getVigorPrice()), buyVigour);
  else if (KUserInformationModel::shareKUserInformationModel()->getRechargeLevel() < highVip) offerRecharge();
  else alert("B-111");
  return nullptr;
});

static int priceOfRoom() { return config::num("Money_for_ExtendHeroMax"); }

static const screens::Row room("LExpandTavern", []() -> Ref<Node> {
  constexpr int heroes = 5;
  ask(words("B-003", heroes, priceOfRoom()), [] {
    if (canPay(priceOfRoom(), "Expand_Tavern_Prepaid_Shortage"))
      KCardConnectionServer::shareKCardConnectionServer()->protocol_62_cardPackExtend();
  });
  return nullptr;
});
