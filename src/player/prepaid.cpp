/*
 * Keeps the balance of diamonds, tells its listeners of changes, and charges a price to the
 * balance that a currency names.
 */
#include "player/prepaid.h"

#include "player/coins.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Prepaid, KPrepaidSystem::cleanKPrepaidSystem);

void KPrepaidSystem::setPrepaid(int prepaid) {
  prepaid_ = prepaid;
  listeners_.tell(&KPrepaidSystemNotification::prepaidNotification);
}

void KPrepaidSystem::rectifyPrepaid(int change) { setPrepaid(std::max(0, prepaid_ + change)); }

void payWith(int currency, int64_t price) {
  enum { Coins = 1, Diamonds };
  // Any other currency takes nothing. A price of 30 against 20 diamonds leaves 0.
  if (currency == Coins) KCoinSystem::shareKCoinSystem()->rectifyCoin(-price);
  if (currency == Diamonds) KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-int(price));
}
