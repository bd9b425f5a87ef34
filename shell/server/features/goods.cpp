// What the shop sells. Gift packs hold what the table's remark says: kind, thing and number of each, as 10:12:1.
#include "shell/server/features/goods.h"

#include "shell/server/features/rewards.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

enum GoodsType { ThingsPack = 1, ExpPack, CoinPack };
static const std::string unlimited = "-1";

static std::string buffOf(const Row& goods) {
  const int type = goods.number("type");
  return type == ExpPack ? "exp-buff" : type == CoinPack ? "coin-buff" : "";
}
static long long secondsLeft(const Player& player, const std::string& buff) {
  return buff.empty() ? 0 : std::max(0LL, player.number(buff) - now());
}
int timesNow(const Player& player, const std::string& buff) { return secondsLeft(player, buff) > 0 ? 2 : 1; }
long long prolong(Player& player, const std::string& buff, int more) {
  player.set(buff, now() + secondsLeft(player, buff) + more);
  return player.number(buff);
}

static std::string minutesLeft(const Player& player, const Row& goods) {
  return std::to_string((secondsLeft(player, buffOf(goods)) + 59) / 60);
}
static int purchasesLeft(const Player& player, const Row& goods) {
  return goods.number("aDay") - player.numberOf("today-packs", goods.text("serial"));
}

static Fields tellGoods(Call& call) {
  Fields answer = {"0"};
  for (auto& [serial, goods] : table("card_info")) {
    const std::string left = std::to_string(purchasesLeft(*call.player, goods)), undiscounted = "100";
    answer.insert(answer.end(), {serial, left, minutesLeft(*call.player, goods), unlimited, goods.text("level"),
                                 undiscounted, unlimited, "0", goods.number("hot") ? "1" : "0"});
  }
  return answer;
}

static Fields sell(Call& call) {
  const std::string tooFewDiamonds = "1", notForSale = "2";
  Player& player = *call.player;
  const Row* goods = findRow("card_info", call.field(0));
  if (!goods || purchasesLeft(player, *goods) <= 0 || player.number("level") < goods->number("level") ||
      player.number("vip") < goods->number("vip"))
    return {notForSale};
  const bool inCoins = goods->number("currency") == 1;
  if (!player.pay(inCoins ? "coins" : "diamonds", goods->number("price")))
    return {inCoins ? notForSale : tooFewDiamonds};
  player.setNumberOf("today-packs", call.field(0), player.numberOf("today-packs", call.field(0)) + 1);
  if (const auto buff = buffOf(*goods); !buff.empty()) prolong(player, buff, goods->number("minutes") * 60);

  Fields answer = {"0",
                   goods->text("currency"),
                   goods->text("price"),
                   call.field(0),
                   std::to_string(purchasesLeft(player, *goods)),
                   minutesLeft(player, *goods),
                   unlimited,
                   "0",
                   unlimited};
  std::vector<Reward> rewards;
  for (auto& one : split(goods->text("contents"), ',')) {
    Fields parts = split(one, ':');
    parts.resize(3);
    rewards.push_back({Reward::Kind(std::atoi(parts[0].c_str())), parts[1], std::atoi(parts[2].c_str())});
  }
  append(answer, rewards, true);
  give(call, rewards);
  return answer;
}

const Commands goodsCommands = {{28, tellGoods}, {67, sell}};

} // namespace server
