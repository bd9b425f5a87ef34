/*
 * Fills an exchange screen from the goods table, sends the chosen goods to the server and books
 * its answer. The tears shown are read from the user's model, at the start, at its notifications
 * and after an exchange.
 */
#include "fairyland/shop.h"

#include "fairyland/goods.h"
#include "network/manager.h"
#include "tasks/task_info.h"
#include "ui/alerts.h"

using namespace eng;

static KUserInformationModel* user() { return KUserInformationModel::shareKUserInformationModel(); }

PMysteryShop::PMysteryShop()
    : ExchangeShop({.title = "fairyland_mystery_shop__title.png", .currency = "nvshenzhilei.png"}) {
  std::vector<Goods> goods;
  // The table also holds goods of other sellers; type 1 picks those of this shop.
  for (auto& row : make<Table<PFairylandShpInfo>>("mystic_goods")->rows())
    if (row->getShopType() == 1)
      goods.push_back(
          {.id = row->getGoodsId(),
           .icon = {.type = tDropType(row->getGoodsType()), .thing = row->getIconId(), .color = row->getColor()},
           .name = row->getGoodsDis(),
           .count = row->getShowNum(),
           .price = row->getGoodsPrice()});
  showGoods(goods);
  setOwned(user()->getGoddessTear());
  user()->registerNotificationList(this);
}

void PMysteryShop::userInformationNotification(int) { setOwned(user()->getGoddessTear()); }

// The cost is left unused, as the answer brings the new number of tears.
void PMysteryShop::exchange(const std::vector<int>& goods, int) {
  Fields ids;
  for (int id : goods) ids.add(id);
  YNetManager::shareYNetManager()->ask(408, ids, {this, &PMysteryShop::exchanged});
}

void PMysteryShop::exchanged(bool failed, const Fields& answer) {
  if (refused(answer.result(failed, 1), {"Z-771", "B-681"})) return;
  // Field 1 replaces the old number instead of being subtracted, and the rewards start at field 2.
  user()->setGoddessTear(answer.num(1));
  takeRewards(answer, 2, "");
  setOwned(user()->getGoddessTear());
  alert("Z-410");
}
