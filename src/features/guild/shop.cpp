// The guild's shop, which takes contribution. Some goods wait for a higher level of the guild.
#include "data/texts.h"
#include "engine/io/notices.h"
#include "guild/guild.h"
#include "navigation/screens.h"
#include "shop/exchange.h"

using namespace eng;

static auto* guild() { return NGuildManager::shareGuildSystem(); }

namespace {

// One row of the "guild_exchange" table. The number in each CELL is the place of the value in the
// row, and the name gives the getter, as getGUID for cell 0, so both have to fit the table.
class GuildShopItemBag : public Object {
  CELL(0, int, GUID)
  CELL(1, int, Level) // of the guild
  CELL(2, int, BagId)
  CELL(3, int, TabType)
  CELL(4, int, Cost)
  CELL(5, std::string, Icon)    // the serial of a thing, or the picture of a prop without a row
  CELL(6, std::string, Context) // its name
  CELL(7, int, Count)
  CELL(8, int, GoodsType) // as rewards are numbered
  CELL(9, int, Qua)
};

// ExchangeShop shows the goods and handles the choice; this class supplies the goods and the
// balance, and turns an exchange into a request. The goods are built once, so their locks follow
// the guild's level at opening, while the balance is set again at each "guild" notice.
class GuildShopLayer : public ExchangeShop {
public:
  GuildShopLayer()
      : ExchangeShop({.title = "title_textguild_shop.png",
                      .currency = "ico_contribution.png",
                      .tooDear = "guild_shopgongxianbuzu.png",
                      .tabs = 3,
                      .cost = "A-170",
                      .owned = "A-169",
                      .nothingMarked = "B-253",
                      .costInk = {220, 220, 220},
                      .ownedInk = {255, 215, 80}}) {
    std::vector<Goods> goods;
    // Icon is read twice, as a number for the thing and as text for the picture's path. The lock
    // compares levels: in a guild of level 3, goods of level 5 get the text "B-252" with a 5, and
    // goods of level 3 get none.
    for (auto& row : make<Table<GuildShopItemBag>>("guild_exchange")->rows())
      goods.push_back({.id = row->getGUID(),
                       .icon = {.type = tDropType(row->getGoodsType()),
                                .thing = toInt(row->getIcon()),
                                .color = row->getQua(),
                                .iconPath = row->getIcon()},
                       .name = row->getContext(),
                       .count = row->getCount(),
                       .price = row->getCost(),
                       .tab = row->getTabType(),
                       .bag = row->getBagId(),
                       .lock = row->getLevel() > guild()->getGuildLevel() ? words("B-252", row->getLevel()) : ""});
    showGoods(goods);
    notices::on(this, "guild", [this] { setOwned(guild()->getGuildContribution()); });
    // The notice covers later changes only, so the present contribution is set once by hand.
    setOwned(guild()->getGuildContribution());
  }

private:
  // The request takes the ids as decimal text, so 12 and 7 go out as "12" and "7". The cost is
  // passed on as the base class gives it.
  void exchange(const std::vector<int>& goods, int cost) override {
    std::vector<std::string> ids;
    for (const int id : goods) ids.push_back(fmt("%d", id));
    guild()->request396(ids, cost);
  }
};

const screens::Row row("GuildShopLayer", [] { return make<GuildShopLayer>(); });

} // namespace
