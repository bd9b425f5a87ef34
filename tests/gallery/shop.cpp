/*
 * Opens the shop and its neighbours as whole screens of a player. These functions take no scene,
 * so Page puts what they return between the bars of the main scene.
 */
#include "navigation/screens.h"
#include "page.h"
#include "player/user.h"

using namespace eng;

static Page hot("shop", [] { return screen("LPeckGiftsLayer"); });
static Page discounts("shop, discounts", [] { return screen("LPeckGiftsLayer", 1); });
static Page items("shop, items", [] { return screen("LPeckGiftsLayer", 2); });
static Page pets("shop, pets", [] { return screen("LPeckGiftsLayer", 3); });
static Page menu("shop, menu", [] { return screen("GShoppingMallUI"); });
static Page products("shop, diamonds", [] { return screen("WRechargeLayer_Others"); });

// These lie over everything by themselves.
static Page over(const char* name, const Value& about) {
  // The alert is made for its effect alone and its result dropped; the page gets the shop beneath.
  // The lambda copies its value, as it runs after over has returned.
  return {name,
          [=] {
            screen("WRechargeAlertView", about);
            return screen("LPeckGiftsLayer");
          },
          1.5};
}
static Page vip = over("shop, VIP", {});
static Page reached = over("shop, VIP level", 3);
static Page withShop = over("shop, VIP level with way to diamonds", list({4, 1}));
