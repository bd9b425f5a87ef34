// The shop of the ladder, which takes honour.
#include "data/table.h"
#include "ladder/screens.h"
#include "player/user.h"
#include "shop/exchange.h"

using namespace eng;

static KUserInformationModel* user() { return KUserInformationModel::shareKUserInformationModel(); }

namespace {

// The first number of a CELL is its column, so these have to follow the order of the table.
class RCCpvpHonUseItemBag : public Object {
  CELL(0, int, Id)
  CELL(1, int, BagId) // names its contents
  CELL(2, int, Level) // its tab
  CELL(3, int, HonCount)
  CELL(4, std::string, Icon) // a serial, or the picture of a bag
  CELL(5, std::string, BagName)
  CELL(6, int, BagCount)
  CELL(7, bool, IsBag)
  CELL(8, int, GoodsType) // as rewards are numbered
  CELL(9, int, Qua)
};

// Turns the rows of the table into goods for ExchangeShop, which calls exchange() for a purchase.
// The amount the player owns is read from the user model and not counted down here.
class RCCpvpHonUse : public ExchangeShop, public KUserInformationNotification {
public:
  RCCpvpHonUse()
      : ExchangeShop({.title = "pvp_duihuangshdian.png",
                      .currency = "pvp_honour.png",
                      .tooDear = "pvp_rongytubuzu.png",
                      .tabs = 4}) {
    std::vector<Goods> goods;
    // A bag brings its own picture, so its icon is the path and its thing is 0. For anything else
    // the same column holds a serial, which toInt() turns into the thing.
    for (auto& row : make<Table<RCCpvpHonUseItemBag>>("honour_exchange")->rows())
      goods.push_back({.id = row->getId(),
                       .icon = {.type = row->getIsBag() ? DropProp : tDropType(row->getGoodsType()),
                                .thing = row->getIsBag() ? 0 : toInt(row->getIcon()),
                                .color = row->getQua(),
                                .iconPath = row->getIcon()},
                       .name = row->getBagName(),
                       .count = row->getBagCount(),
                       .price = row->getHonCount(),
                       .tab = row->getLevel(),
                       .bag = row->getBagId()});
    showGoods(goods);
    user()->registerNotificationList(this);
    // The notification tells of later changes; the first amount has to be set by hand.
    setOwned(user()->getMarking());
  }

private:
  // Needs no callback: request243() itself stores the new honour, hands out the rewards and shows
  // the messages.
  void exchange(const std::vector<int>& goods, int) override { request243(goods, {}); }
  void refreshMarkingNotification() override { setOwned(user()->getMarking()); }
};

} // namespace

Ref<Node> honourShop() { return make<RCCpvpHonUse>(); }
