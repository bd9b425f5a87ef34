/*
 * Keeps the remaining time of the rebate card and reports the diamonds it brings. The load hook
 * sends request 174, and the answer reaches the callback set in init, which stores the time,
 * corrects the diamond balance, tells the player if there is news, and then tells the listeners.
 * Buying is a separate request, 92, whose approval opens the recharge screen.
 */
#include "shop/rebate_card.h"

#include "data/texts.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "support/systems.h"
#include "ui/alerts.h"

static const systems::Hook clean(systems::Clean::GiftBags, WPropsConnectServer::cleanWPropsConnectServer);
static const systems::Hook load(systems::Load::Props, [] {
  WPropsConnectServer::shareWPropsConnectServer()->requestRebateCardInfoProtocol();
});

bool WPropsConnectServer::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this,
                                                                    {{174, &WPropsConnectServer::protocolCallback174}});
  return true;
}

void WPropsConnectServer::requestRebateCardInfoProtocol() {
  YNetManager::shareYNetManager()->sendDataToGameConnectServer(174);
}

void WPropsConnectServer::startToBuy(int product) {
  YNetManager::shareYNetManager()->ask(92, {product}, {this, [](bool failed, const Fields& answer) {
                                                         if (!refused(answer.result(failed), {"B-186", "B-034"}))
                                                           overlayScreen(screen("WRechargeLayerAll"));
                                                       }});
}

void WPropsConnectServer::protocolCallback174(bool failed, const Fields& answer) {
  enum { State = 1, Diamonds, RemainTime };
  enum { BroughtDiamonds = 1, Changed };
  // A failed or refused answer ends here: time and balance stay as they were, and no listener is
  // told.
  if (answer.result(failed, Diamonds) != 0) return;
  const int diamonds = answer.num(Diamonds);
  if (answer.has(RemainTime)) remainTime_ = answer.num(RemainTime); // a notice may tell of the diamonds alone
  KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(diamonds);
  if (answer.num(State) == BroughtDiamonds) {
    const auto* user = KUserInformationModel::shareKUserInformationModel();
    // During a battle or before login the message is left out, and so is number 100, because tell
    // sends both.
    if (!user->getIsBattle() && user->getIsLogin()) tell(words("W-033", diamonds));
  } else if (answer.num(State) == Changed) {
    tell("B-188");
  }
  // Comes last, so that a listener that calls getRemainTime gets the new value.
  listeners_.tell(&RebateCardNotification::rebateCardNotification);
}

void WPropsConnectServer::tell(const std::string& message) {
  alert(message);
  YNetManager::shareYNetManager()->sendDataToGameConnectServer(100, {2}); // the player has seen it
}
