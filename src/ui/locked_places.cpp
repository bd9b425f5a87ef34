/*
 * Offers to open a place for pets or for a hero, provided it has a price. Both ways lead through
 * offer(), where the player confirms, to open(), which checks his VIP level and money before it
 * asks the team manager. The answer arrives as a notice, which heard() handles here and
 * isPlaceOpen() reads for others.
 */
#include "ui/locked_places.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "player/coins.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/teams.h"
#include "player/user.h"
#include "ui/alerts.h"

#include <optional>

namespace {

enum Currency { Coins = 1, Diamonds };
struct Price {
  int vip = 1, currency = 0, amount = 0;
};

// A place that has no price stays locked.

std::optional<Price> priceOfPets() {
  const auto told = config::list("Config_of_OpenPetSlot"); // the first may be missing
  const auto number = [&](size_t index) { return eng::toInt(told[index]); };
  if (told.size() == 2) return Price{1, number(0), number(1)};
  if (told.size() > 2) return Price{number(0), number(1), number(2)};
  return std::nullopt;
}

// Told as "1/2/50".
std::optional<Price> priceOfHero(int place) {
  const std::string told = config::text("Config_of_OpenHeroSlot", place);
  // A missing slash gives npos, and adding 1 makes that 0, which the next line tests. For "1/2/50"
  // currency is 2 and amount 4, so the numbers are read from "1/2/50", "2/50" and "50", each up to
  // its slash.
  const size_t currency = told.find('/') + 1, amount = told.find('/', currency) + 1;
  if (!currency || !amount) return std::nullopt;
  return Price{eng::toInt(told), eng::toInt(told.substr(currency)), eng::toInt(told.substr(amount))};
}

void tellShortage(int currency) {
  if (currency == Diamonds) playerHooks.recharge("Unlock_Pet_Slot_Prepaid_Shortage");
  if (currency == Coins) alert("B-015");
}

// Both heard() and isPlaceOpen() compare the first number of the answer with these, so their order
// must not change.
enum { Opened, TooLittleMoney, AlreadyOpen, VipTooLow, OthersFirst }; // results

void heard(const eng::Value& told) {
  switch (told.list()->number(0)) {
  case Opened:
    if (told.list()->count() >= 5) return; // the teams are on their way
    [[fallthrough]];
  case AlreadyOpen: return WHeroTeamManager::shareWHeroTeamManager()->requestTeamInfo();
  case TooLittleMoney: return tellShortage(told.list()->number(2));
  case VipTooLow: alert("W-035"); break;
  case OthersFirst: alert("W-036"); break;
  }
}

void open(WHeroTeamManager::SlotKind kind, int place, const Price& price) {
  const auto [vip, currency, amount] = price;
  if (KUserInformationModel::shareKUserInformationModel()->getRechargeLevel() < vip) {
    alert("W-035");
  } else if ((currency == Diamonds && KPrepaidSystem::shareKPrepaidSystem()->getPrepaid() < amount) ||
             (currency == Coins && KCoinSystem::shareKCoinSystem()->getCoin() < amount)) {
    tellShortage(currency);
  } else {
    auto* teams = WHeroTeamManager::shareWHeroTeamManager();
    // Must come before openSlot(), or a prompt answer would be missed.
    eng::notices::once(teams, "W_Open_Slot_Notification", heard);
    teams->openSlot(kind, place);
  }
}

// The lambda copies price, since the player answers later and the reference may be gone by then. A
// price without a VIP level uses texts that take the amount alone.
void offer(WHeroTeamManager::SlotKind kind, int place, const Price& price) {
  const bool coins = price.currency == Coins;
  ask(price.vip > 0 ? words(coins ? "W-031" : "W-030", price.vip, price.amount)
                    : words(coins ? "L-143" : "L-144", price.amount),
      [=] { open(kind, place, price); });
}

} // namespace

void unlockPetPlace(int place) {
  if (const auto price = priceOfPets()) offer(WHeroTeamManager::PetSlot, place, *price);
}

void unlockHeroPlace(int place, int opened) {
  // With opened 3, place 3 is offered and place 4 is refused.
  if (place > opened) return void(alert("W-036"));
  if (const auto price = priceOfHero(place)) offer(WHeroTeamManager::HeroSlot, place, *price);
}

bool isPlaceOpen(const eng::Value& told) {
  const int result = told.list()->number(0);
  return result == Opened || result == AlreadyOpen;
}
