/*
 * Shows the player why no battle begins: an alert, a screen that sells what is lacking, or a hook
 * that leads elsewhere.
 */
#include "team/refusals.h"

#include "navigation/screens.h"
#include "player/hooks.h"
#include "player/user.h"
#include "team/room_for_drops.h"
#include "ui/alerts.h"

#include <map>

void tellRefusal(int reason) {
  static const std::map<int, const char*> plain = {{1, "B-509"}, {2, "B-108"}, {9, "B-089"}};
  switch (reason) {
  case HeroesFull: showHeroFullAlert(); break;
  case BagFull: showPackFullAlert(); break;
  case NoVigour:
    overlayScreen(screen("LBuyVig"));
    KUserInformationModel::shareKUserInformationModel()->requestUserInformation(false);
    break;
  case TooHeavy: alert("B-027", [] { playerHooks.homeMenu(); }); break;
  case TooFewDiamonds: playerHooks.recharge("Stage_Prepaid_Shortage"); break;
  default:
    // Reached by numbers outside 3 to 7; one that plain lacks too, such as 20, shows nothing.
    if (const auto text = plain.find(reason); text != plain.end()) alert(text->second);
  }
}
