// Questions that open like screens: whether the player pays diamonds for vigour, for energy, and for room for more
// heroes.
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

namespace {

// Vigour, or energy: what both have in common, and the texts that differ.
struct Refill {
  RBuyType kind;
  const char *full, *question, *moreForVip, *noMore, *shopReason;

  static KVigorSystem* system() { return KVigorSystem::shareKVigorSystem(); }
  bool isFull() const {
    return kind == BuyVigor ? system()->getVigor() >= system()->getVigorMaxLimit()
                            : system()->getEnergy() >= system()->getEnergyMaxLimit();
  }
  int left() const { return kind == BuyVigor ? system()->getCanBuyVigorCount() : system()->getCanBuyEnergyCount(); }
  int price() const { return kind == BuyVigor ? system()->getVigorPrice() : system()->getEnergyPrice(); }

  void offerRecharge() const {
    ask(moreForVip, [reason = shopReason] { openShop(reason); });
  }
  // The refills of the day may have run out while the question was open.
  void buy() const {
    const int cost = price();
    if (left() <= 0) return offerRecharge();
    if (!canPay(cost, "Buy_Vigour")) return;
    if (kind == BuyEnergy) return system()->buyEnergy();
    system()->buyVigor();
    AppsFlyManager::addTrackEvent("Buy_Vigour", fmt("%d", cost));
  }
  void askFor(const char* text) const {
    ask(words(text, price()), [refill = *this] { refill.buy(); });
  }
  void open() const {
    constexpr int highVip = 7; // who has it cannot get more refills by paying
    if (isFull()) alert(full);
    else if (left() > 0) askFor(question);
    else if (KUserInformationModel::shareKUserInformationModel()->getRechargeLevel() < highVip) offerRecharge();
    else alert(noMore);
  }
};
constexpr Refill vigour{BuyVigor, "B-053", "B-091", "L-128", "B-111", "Buy_Vigour"};
constexpr Refill energy{BuyEnergy, "B-190", "B-192", "B-191", "B-193", "PVP_Buy_Vigour"};

const screens::Row vigourRow("LBuyVig", []() -> Ref<Node> {
  vigour.open();
  return nullptr;
});

// Without a number, because there is too little of it for a fight.
const screens::Row energyRow("RBuyPower", [](const Value& offered) -> Ref<Node> {
  if (offered) energy.open();
  else energy.askFor("B-189");
  return nullptr;
});

int priceOfRoom() { return config::num("Money_for_ExtendHeroMax"); }

const screens::Row room("LExpandTavern", []() -> Ref<Node> {
  constexpr int heroes = 5;
  ask(words("B-003", heroes, priceOfRoom()), [] {
    if (canPay(priceOfRoom(), "Expand_Tavern_Prepaid_Shortage"))
      KCardConnectionServer::shareKCardConnectionServer()->protocol_62_cardPackExtend();
  });
  return nullptr;
});

} // namespace
