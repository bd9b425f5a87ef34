/*
 * Asks the player to confirm the price, checks his VIP level and his money, and then has the team
 * manager open the place. The answer comes back as a notice to heard(), which tells him of a
 * refusal or requests the teams anew.
 */
#include "ui/locked_pet_place.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "player/coins.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/teams.h"
#include "player/user.h"
#include "ui/alerts.h"

namespace {

enum Currency { Coins = 1, Diamonds };
struct Price {
  int vip = 1, currency = 0, amount = 0;
};

Price price() {
  const auto told = config::list("Config_of_OpenPetSlot"); // the first may be missing
  const auto number = [&](size_t index) { return eng::toInt(told[index]); };
  // Two numbers are currency and amount, at VIP level 1: {2, 50} means 50 diamonds.
  if (told.size() == 2) return {1, number(0), number(1)};
  if (told.size() > 2) return {number(0), number(1), number(2)};
  return {};
}

void tellShortage(int currency) {
  if (currency == Diamonds) playerHooks.recharge("Unlock_Pet_Slot_Prepaid_Shortage");
  if (currency == Coins) alert("B-015");
}

void heard(const eng::Value& told) {
  enum { Opened, TooLittleMoney, AlreadyOpen, VipTooLow, OthersFirst };
  switch (told.list()->number(0)) {
  case Opened:
    // A shorter answer falls through and requests the teams, just as for a place already open.
    if (told.list()->count() >= 5) return; // the teams are on their way
    [[fallthrough]];
  case AlreadyOpen: return WHeroTeamManager::shareWHeroTeamManager()->requestTeamInfo();
  // Entry 2 of the answer names the currency that is short.
  case TooLittleMoney: return tellShortage(told.list()->number(2));
  case VipTooLow: alert("W-035"); break;
  case OthersFirst: alert("W-036"); break;
  }
}

void open(int place) {
  const auto [vip, currency, amount] = price();
  if (KUserInformationModel::shareKUserInformationModel()->getRechargeLevel() < vip) {
    alert("W-035");
  } else if ((currency == Diamonds && KPrepaidSystem::shareKPrepaidSystem()->getPrepaid() < amount) ||
             (currency == Coins && KCoinSystem::shareKCoinSystem()->getCoin() < amount)) {
    tellShortage(currency);
  } else {
    auto* teams = WHeroTeamManager::shareWHeroTeamManager();
    // Listens before it asks, so that the answer cannot come too early.
    eng::notices::once(teams, "W_Open_Slot_Notification", heard);
    teams->openSlot(WHeroTeamManager::PetSlot, place);
  }
}

} // namespace

void unlockPetPlace(int place) {
  const auto [vip, currency, amount] = price();
  ask(words(currency == Coins ? "W-031" : "W-030", vip, amount), [place] { open(place); });
}
