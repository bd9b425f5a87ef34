/*
 * Stores the balance before telling the listeners, so that getCoin() already gives them the new
 * amount.
 */
#include "player/coins.h"

#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Coins, KCoinSystem::cleanKCoinSystem);

void KCoinSystem::setCoin(int64_t coin) {
  coin_ = coin;
  listeners_.tell(&KCoinSystemNotification::coinNotification);
}

// With 30 coins, a change of -50 leaves 0.
void KCoinSystem::rectifyCoin(int64_t change) { setCoin(std::max<int64_t>(0, coin_ + change)); }
