// Heroes who are made of their fragments, and the two shops where those are exchanged for souls and for diamonds. The
// value "fragment-shop-0" of the first one, and that of the other, holds when others come, and pairs of a fragment and
// its price.
#include "shell/server/dice.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/tasks.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

static Fields combine(Call& call) {
  const std::string tooFewFragments = "2", unknownHero = "3", tooFewCoins = "4";
  const Row* recipe = findRow("hero_chip", call.field(0));
  if (!recipe) return {unknownHero};
  const Fields needs = split(recipe->text("needs"), '+'); // 7*10+8*20
  const auto count = [](const Fields& need) { return std::atoi(need.at(1).c_str()); };
  for (auto& need : needs)
    if (const Fields parts = split(need, '*'); call.player->numberOf("fragments", parts[0]) < count(parts)) {
      for (auto& piece : needs) addFragments(call, split(piece, '*')[0], 0); // tells how many there are
      return {tooFewFragments};
    }
  if (!call.player->pay("coins", recipe->number("coins"))) return {tooFewCoins};
  for (auto& need : needs) {
    const Fields parts = split(need, '*');
    addFragments(call, parts[0], -count(parts));
  }
  const std::string card = addCard(*call.player, call.field(0));
  tellCard(call, CardAdded, card);
  did(call, "hero called");
  return {"0", std::to_string(cardLevel(findCard(*call.player, card)))};
}

static bool isShop(const std::string& shop) { return shop == "0" || shop == "1"; }
static std::string valueOf(const std::string& shop) { return "fragment-shop-" + shop; }
static const char* currencyOf(const std::string& shop) { return shop == "0" ? "card-cores" : "diamonds"; }

// At first; each exchange makes it dearer by as much.
static int priceOf(const std::string& shop, const std::string& fragment) {
  const int souls = rowOf("chip_info", fragment).number("souls");
  return shop == "0" ? souls * 4 : souls * 2;
}

// Four others. Every second one belongs to a hero of whom the player has something.
static void offer(Player& player, const std::string& shop) {
  Fields all, begun;
  for (auto& [serial, row] : table("chip_info")) {
    all.push_back(serial);
    for (auto& [other, piece] : table("chip_info"))
      if (piece.text("hero") == row.text("hero") && player.numberOf("fragments", other) > 0) {
        begun.push_back(serial);
        break;
      }
  }
  Fields goods = {player.text(valueOf(shop))};
  for (int i = 0; i < 4; i++) {
    const Fields& from = i % 2 == 0 && !begun.empty() ? begun : all;
    std::string fragment;
    do fragment = from[std::size_t(dice(int(from.size())))];
    while (std::ranges::count(goods, fragment));
    append(goods, {fragment, std::to_string(priceOf(shop, fragment))});
  }
  player.set(valueOf(shop), goods);
}

// Others come every six hours. Those that a new player finds stay for the first of them.
static void startPeriod(Player& player, const std::string& shop) {
  constexpr long long period = 6 * 3600;
  const long long time = now(), end = player.number(valueOf(shop));
  if (end > time) return;
  if (end > 0) offer(player, shop);
  player.change(valueOf(shop))[0] = std::to_string((time / period + 1) * period);
}

static Fields tellOffers(Call& call) {
  const std::string closed = "1", shop = call.field(0);
  if (!isShop(shop)) return {closed};
  startPeriod(*call.player, shop);
  const Fields& goods = call.player->list(valueOf(shop));
  const bool free = call.player->numberOf("today-free-fragments", shop) == 0;
  Fields answer = {"0", shop, free ? "1" : "0", std::to_string(std::stoll(goods[0]) - now())};
  answer.insert(answer.end(), goods.begin() + 1, goods.end());
  return answer;
}

// One a day is free in each shop.
static Fields exchange(Call& call) {
  const std::string tooFewSouls = "1", notFree = "2", tooFewDiamonds = "3", otherGoods = "4", closed = "5";
  Player& player = *call.player;
  const std::string shop = call.field(0), fragment = call.field(1);
  const bool free = call.field(2) == "0";
  if (!isShop(shop)) return {closed};
  startPeriod(player, shop);
  Fields& goods = player.change(valueOf(shop));
  auto found = goods.begin() + 1;
  while (found != goods.end() && *found != fragment) found += 2;
  if (found == goods.end()) return {otherGoods};
  int price = 0;
  if (free) {
    if (player.numberOf("today-free-fragments", shop) > 0) return {notFree};
    player.setNumberOf("today-free-fragments", shop, 1);
  } else {
    price = std::stoi(found[1]);
    if (!player.pay(currencyOf(shop), price)) return {shop == "0" ? tooFewSouls : tooFewDiamonds};
    found[1] = std::to_string(price + priceOf(shop, fragment));
  }
  addFragments(call, fragment, 1);
  return {"0", shop, std::to_string(price), found[1], fragment, free ? "0" : "1"};
}

static Fields offerOthers(Call& call) {
  const std::string closed = "1", cannotPay = "2", shop = call.field(0);
  if (!isShop(shop)) return {closed};
  startPeriod(*call.player, shop); // or the next one would take them away at once
  const int fee = configNumber("Hero_Chip_Refresh_Interval", shop == "0" ? "soul" : "money");
  if (!call.player->pay(currencyOf(shop), fee)) return {cannotPay};
  if (shop == "1") call.player->add("card-cores", configNumber("Hero_Chip_Refresh_Reward"));
  offer(*call.player, shop);
  Fields answer = call.player->list(valueOf(shop));
  answer[0] = shop;
  answer.insert(answer.begin(), "0");
  return answer;
}

extern const Commands fragmentCommands = {{131, combine}, {132, tellOffers}, {133, exchange}, {136, offerOthers}};

} // namespace server
