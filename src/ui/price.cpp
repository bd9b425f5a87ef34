/*
 * Shows a price with its currency's picture and tells whether the player can pay it; nothing is
 * deducted here. Currency 1 means coins, any other number diamonds.
 */
#include "ui/price.h"

#include "engine/core/text.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "ui/alerts.h"

static constexpr int coins = 1;

eng::Ref<NumberSlot> priceSlot(int currency, int amount, float width, std::string_view slot) {
  return eng::make<NumberSlot>(currency == coins ? "jinbi.png" : "mozuan.png", width, eng::fmt("%d", amount), slot);
}

bool diamondsSuffice(int64_t price, const char* reason) {
  const bool enough = KPrepaidSystem::shareKPrepaidSystem()->getPrepaid() >= price;
  // A refusal also calls the recharge hook, so this is more than a question.
  if (!enough) playerHooks.recharge(reason);
  return enough;
}

bool canPay(int currency, int64_t price, const char* reason) {
  return currency == coins ? coinsSuffice(price) : diamondsSuffice(price, reason);
}
