// What the shop sells. Gift packs hold what the table's remark says: kind, thing and number of each, as 10:12:1.
#include "shell/server/features/goods.h"

#include "shell/server/features/rewards.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Rooms and what follows are sold by other commands.
enum GoodsType { RebateCard, ThingsPack, ExpPack, CoinPack, Horn = 6, BigHorn, HeroRoom };
static const std::string unlimited = "-1";

// An empty name means that the goods run for no time: secondsLeft then gives 0, and sell prolongs
// nothing.
static std::string buffOf(const Row& goods) {
  const int type = goods.number("type");
  return type == ExpPack ? "exp-buff" : type == CoinPack ? "coin-buff" : "";
}
static bool isHorn(const Row& goods) { return goods.number("type") == Horn || goods.number("type") == BigHorn; }
// The player keeps the moment when the effect ends, not how long it lasts. An end in the past
// counts as 0.
static long long secondsLeft(const Player& player, const std::string& buff) {
  return buff.empty() ? 0 : std::max(0LL, player.number(buff) - now());
}
int timesNow(const Player& player, const std::string& buff) { return secondsLeft(player, buff) > 0 ? 2 : 1; }
// Adds to what is left instead of starting anew. At time 1000 with an end at 1600, 600 more
// seconds give 2200; had it ended at 900, they would give 1600.
long long prolong(Player& player, const std::string& buff, int more) {
  player.set(buff, now() + secondsLeft(player, buff) + more);
  return player.number(buff);
}

// Minutes for what runs for a time.
static std::string held(const Player& player, const Row& goods) {
  if (isHorn(goods)) return player.text("horns");
  // Rounded up, so that the last seconds still show as a minute: 61 seconds give 2, 1 gives 1 and
  // 0 gives 0.
  return std::to_string((secondsLeft(player, buffOf(goods)) + 59) / 60);
}
// Below 0: not limited.
static int purchasesLeft(const Player& player, const Row& goods) {
  if (goods.number("aDay") < 0) return -1;
  // With 3 a day and 1 bought, 2 are left. The bound matters because sell refuses at exactly 0,
  // while a negative number means no limit.
  return std::max(0, int(goods.number("aDay")) - player.numberOf("today-packs", goods.text("serial")));
}

// The percentage of the price that is still to be paid; an empty column means the full price.
static int discount(const Row& goods) { return goods.text("discount").empty() ? 100 : goods.number("discount"); }

static Fields tellGoods(Call& call) {
  Fields answer = {"0"};
  // The table's keys are text, which would put 10 before 2. Numbers as keys give the shop's true
  // order.
  std::map<int, Row> inOrder;
  for (auto& [serial, goods] : table("card_info")) inOrder[std::stoi(serial)] = goods;
  for (auto& [serial, goods] : inOrder) {
    const std::string left = std::to_string(purchasesLeft(*call.player, goods));
    append(answer, {std::to_string(serial), left, held(*call.player, goods), unlimited, goods.text("level"),
                    std::to_string(discount(goods)), unlimited, "0", goods.number("hot") ? "1" : "0"});
  }
  return answer;
}

// Two parts are a kind and a number without a thing: 1:500 is 500 of kind 1, with "0" as the
// thing. A part that isn't a number makes stoi throw.
static std::vector<Reward> contentsOf(const Row& goods) {
  std::vector<Reward> rewards;
  for (auto& one : split(goods.text("contents"), ',')) {
    const Fields parts = split(one, ':');
    rewards.push_back(
        {Reward::Kind(std::stoi(parts.at(0))), parts.size() > 2 ? parts[1] : "0", std::stoi(parts.back())});
  }
  return rewards;
}

// A bag is opened into its contents. Anything else is one reward, whose thing stands in the icon
// column.
std::vector<Reward> exchanged(const Row& goods) {
  if (goods.number("isBag")) return contentsOf(goods);
  return {{Reward::Kind(goods.number("type")), goods.text("icon"), goods.number("count")}};
}

// Adds everything up first, then pays once and gives once, so the player gets all that he marked
// or nothing. An id marked twice is paid for and given twice.
Exchange exchange(Call& call, const ExchangeShop& shop, const Fields& goods) {
  Exchange exchange;
  for (auto& id : goods) {
    const Row* row = findRow(shop.table, id);
    const auto contents = row ? shop.contents(*row) : std::vector<Reward>();
    // One unknown or unsold thing refuses the whole request. Nothing has been paid by then.
    if (contents.empty()) return {Exchange::NotForSale};
    exchange.price += row->number(shop.price);
    exchange.rewards.insert(exchange.rewards.end(), contents.begin(), contents.end());
  }
  // Reached with nothing in it when no goods were marked at all.
  if (exchange.rewards.empty()) return {Exchange::NotForSale};
  if (!call.player->pay(shop.balance, exchange.price)) return {Exchange::TooPoor};
  give(call, exchange.rewards);
  return exchange;
}

// Of a gift pack, or one of the goods that the guild's or the ladder's shop exchanges.
static std::vector<Reward> contentsOfBag(const std::string& bag) {
  // Without this, an empty request would match the first row that has no bag.
  if (bag.empty()) return {};
  // The tables are searched in turn and the first match wins. The guild's table names its thing in
  // another column than the ladder's, so each has its own way to the rewards.
  for (auto& [serial, pack] : table("card_info"))
    if (pack.text("bag") == bag) return contentsOf(pack);
  for (auto& [id, goods] : table("guild_exchange"))
    if (goods.text("bag") == bag)
      return {{Reward::Kind(goods.number("type")), goods.text("thing"), goods.number("count")}};
  for (auto& [id, goods] : table("honour_exchange"))
    if (goods.text("bag") == bag) return exchanged(goods);
  return {};
}

// One group of things, none of them by chance.
static Fields tellContents(Call& call) {
  const auto contents = contentsOfBag(call.field(0));
  if (contents.empty()) return {"1"};
  Fields answer = {"0", "0", "1", "0", "0", "0", std::to_string(contents.size())};
  for (std::size_t i = 0; i < contents.size(); i++)
    append(answer, {std::to_string(i + 1), contents[i].thing, std::to_string(contents[i].kind), "1",
                    std::to_string(contents[i].count), "100"});
  return answer;
}

bool pay(Player& player, int currency, long long price) {
  // Whatever is neither coins nor vigour is paid in diamonds, currency 0 too.
  if (currency != ForVigour) return player.pay(currency == ForCoins ? "coins" : "diamonds", price);
  if (player.number("vigour") < price) return false;
  player.change("vigour")[0] = std::to_string(player.number("vigour") - price); // behind it is the limit
  return true;
}

static Fields sell(Call& call) {
  const std::string tooFewDiamonds = "1", notForSale = "2";
  Player& player = *call.player;
  const Row* goods = findRow("card_info", call.field(0));
  // The missing row has to be checked first, as the other conditions read from it. All these
  // refusals give the same answer.
  if (!goods || goods->number("type") == RebateCard || goods->number("type") >= HeroRoom ||
      purchasesLeft(player, *goods) == 0 || player.number("level") < goods->number("level") ||
      player.number("vip") < goods->number("vip"))
    return {notForSale};
  const int currency = goods->number("currency");
  // Multiplied before it is divided, and rounded down: 99 at 85 percent costs 84.
  const int price = goods->number("price") * discount(*goods) / 100;
  // Only a lack of diamonds has an answer of its own; too few coins or too little vigour is told
  // as not for sale.
  if (!pay(player, currency, price)) return {currency == ForDiamonds ? tooFewDiamonds : notForSale};
  // Counted once it is paid, and before the answer is put together, so that the purchases left and
  // the time or horns held include this one.
  player.setNumberOf("today-packs", call.field(0), player.numberOf("today-packs", call.field(0)) + 1);
  if (const auto buff = buffOf(*goods); !buff.empty()) prolong(player, buff, goods->number("minutes") * 60);
  if (isHorn(*goods)) player.add("horns", 1);

  Fields answer = {"0",
                   goods->text("currency"),
                   std::to_string(price),
                   call.field(0),
                   std::to_string(purchasesLeft(player, *goods)),
                   held(player, *goods),
                   unlimited,
                   "0",
                   unlimited};
  const std::vector<Reward> rewards = contentsOf(*goods);
  append(answer, rewards, true);
  give(call, rewards);
  return answer;
}

extern const Commands goodsCommands = {{28, tellGoods}, {67, sell}, {240, tellContents}};

} // namespace server
