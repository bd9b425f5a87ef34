// The lotteries, as the table "lottery_info" describes them. What they bring belongs to the player before he hears of
// it, so nothing is lost when he does not.
#include "shell/server/dice.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/tasks.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

enum { TooFewDiamonds = 1, NotOpen, TooFewCoins }; // results
static const std::string hero = "4";

// All that a lottery can bring of one quality. Tutors, pets, monsters and materials are no prizes.
static const Fields& thingsOf(const std::string& kind, int quality) {
  static thread_local std::map<std::pair<std::string, int>, Fields> known;
  auto [found, isNew] = known.try_emplace({kind, quality});
  if (isNew)
    for (auto& [serial, row] : table(kind == hero ? "hero_info" : "item_info"))
      if (row.number("quality") == quality && serial.starts_with(kind == hero ? "10" : "130") &&
          (kind == hero || row.number("type") == 1))
        found->second.push_back(serial);
  return found->second;
}

// As the lottery's chances are.
static std::string drawThing(const Row& lottery, int atLeast) {
  std::vector<std::pair<int, int>> chances;
  int all = 0;
  for (auto& one : split(lottery.text("chances"), ',')) {
    const Fields parts = split(one, ':');
    if (std::stoi(parts[0]) < atLeast) continue;
    chances.emplace_back(std::stoi(parts[0]), std::stoi(parts[1]));
    all += chances.back().second;
  }
  int rolled = dice(all);
  for (auto& [quality, chance] : chances)
    if ((rolled -= chance) < 0) {
      const Fields& things = thingsOf(lottery.text("kind"), quality);
      return things.at(std::size_t(dice(int(things.size()))));
    }
  throw std::runtime_error("a lottery without chances");
}

// Also when his has fewer stars.
static bool isHis(const Player& player, const std::string& hero) {
  const Fields& cards = player.list("cards");
  for (std::size_t card = 0; card < cards.size(); card += CardWidth)
    if (rowOf("hero_info", cards[card + CardHero]).text("name") == rowOf("hero_info", hero).text("name")) return true;
  return false;
}

// Of a lottery that is open on some days only; 0 for others, and below 0 when it is closed.
static long long secondsOpen(const Row& lottery) {
  if (lottery.text("opens").empty()) return 0;
  const long long end = secondsUntil(weeklyAt(lottery.number("closes"), 0));
  return end < secondsUntil(weeklyAt(lottery.number("opens"), 0)) ? end : -1;
}

static int timesLeft(const Player& player, const Row& lottery) {
  return lottery.number("aDay") - player.numberOf("today-draws", lottery.text("id"));
}
static long long secondsToWait(const Player& player, const Row& lottery) {
  return lottery.number("aDay") > 0 && timesLeft(player, lottery) <= 0 ? secondsUntil(dailyAt(0)) : 0;
}

static Fields tellLotteries(Call& call) {
  const Player& player = *call.player;
  std::vector<const Row*> open;
  for (auto& [id, lottery] : table("lottery_info"))
    if (lottery.number("place") > 0 && secondsOpen(lottery) >= 0) open.push_back(&lottery);
  std::ranges::sort(open, {}, [](auto* lottery) { return lottery->number("place"); });
  Fields answer = {"0"};
  for (auto* lottery : open) {
    const auto add = [&](long long number) { answer.push_back(std::to_string(number)); };
    add(lottery->number("id"));
    add(lottery->number("type"));
    add(now());
    add(now() + secondsOpen(*lottery));
    add(std::max(0, timesLeft(player, *lottery)));
    add(secondsToWait(player, *lottery));
    add(0); // diamonds, for new cards
    add(lottery->number("refresh"));
    add(lottery->number("currency"));
    add(lottery->number("price"));
    add(player.number("lottery-hero"));
    add(player.number("lottery-luck"));
  }
  return answer;
}

// What the player pays with; "" and nothing changes when he cannot. Free draws take nothing.
static std::string pay(Player& player, const std::string& currency, long long price) {
  if (currency != "0" && currency != "1") return "0";
  if (player.pay(currency == "1" ? "coins" : "diamonds", price)) return "0";
  return std::to_string(currency == "1" ? TooFewCoins : TooFewDiamonds);
}

// Heroes whom the lucky value has reached, each time that it has.
static Fields payLuckOut(Player& player) {
  Fields heroes;
  const Row* wanted = findRow("lottery_heros", player.text("lottery-hero"));
  while (wanted && player.pay("lottery-luck", wanted->number("luck"))) heroes.push_back(wanted->text("hero"));
  return heroes;
}

static Fields draw(Call& call) {
  Player& player = *call.player;
  const Row* lottery = findRow("lottery_info", call.field(0));
  const std::string closed = std::to_string(NotOpen);
  if (!lottery || lottery->number("type") > 2 || secondsOpen(*lottery) < 0 || secondsToWait(player, *lottery) > 0)
    return {closed};
  if (const auto refusal = pay(player, lottery->text("currency"), lottery->number("price")); refusal != "0")
    return {refusal};
  const std::string id = lottery->text("id"), kind = lottery->text("kind");
  player.setNumberOf("today-draws", id, player.numberOf("today-draws", id) + 1);
  player.add("coins", lottery->number("reward"));

  const int things = lottery->number("things"), sure = dice(things);
  const bool isFirst = kind == hero && !timesDone(player, "hero drawn");
  Fields items;
  for (int i = 0; i < things; i++) {
    const int atLeast = i == sure ? lottery->number("atLeast") : 0;
    std::string thing = drawThing(*lottery, atLeast);
    for (int tries = 0; isFirst && isHis(player, thing) && tries < 50; tries++) thing = drawThing(*lottery, atLeast);
    std::string card = "0";
    if (kind == hero) tellCard(call, CardAdded, card = addCard(player, thing));
    else addEquipment(call, thing, 1);
    append(items, {kind, thing, "1", "1", card});
  }
  if (kind == hero) did(call, "hero drawn", things);
  const bool crit = lottery->number("luck") > 0 && dice(10) == 0;
  const int luck = lottery->number("luck") * things * (crit ? 3 : 1);
  player.add("lottery-luck", luck);
  const Fields lucky = luck > 0 ? payLuckOut(player) : Fields();
  for (auto& one : lucky) tellCard(call, CardAdded, addCard(player, one));

  Fields answer = {"0",
                   lottery->text("currency"),
                   std::to_string(lottery->number("price")),
                   crit ? "1" : "0",
                   player.text("lottery-luck"),
                   std::to_string(luck),
                   std::to_string(lucky.size())};
  append(answer, lucky);
  append(answer, items);
  return answer;
}

// The board.

enum BoardField { BoardEnd, BoardDraws, BoardCards };
enum { CardKind, CardThing, CardLevel, CardNumber, CardTaken, BoardCardWidth };

static const std::string taken = "1";

static void deal(Player& player, const Row& lottery) {
  Fields board = {std::to_string(now() + lottery.number("hours") * 3600LL), "0"};
  const int cards = lottery.number("things"), sure = dice(cards);
  for (int i = 0; i < cards; i++) {
    const std::string thing = drawThing(lottery, i == sure ? lottery.number("atLeast") : 0);
    append(board, {lottery.text("kind"), thing, "1", "1", "0"});
  }
  player.set("lottery-board", board);
}

static long long secondsLeft(const Player& player) {
  return player.list("lottery-board").empty() ? 0 : std::max(0LL, player.number("lottery-board") - now());
}
static std::string boardPrice(const Player& player, const Row& lottery) {
  const Fields& board = player.list("lottery-board");
  return std::to_string(lottery.number("price") + lottery.number("rise") * std::stoi(board.at(BoardDraws)));
}

static const Row* boardOf(const Call& call) {
  const Row* lottery = findRow("lottery_info", call.field(0));
  return lottery && lottery->number("type") == 3 ? lottery : nullptr;
}

// New cards lie there when the old ones have gone.
static Fields tellBoard(Call& call) {
  const Row* lottery = boardOf(call);
  if (!lottery) return {std::to_string(NotOpen)};
  Player& player = *call.player;
  if (secondsLeft(player) <= 0) deal(player, *lottery);
  const Fields& board = player.list("lottery-board");
  Fields answer = {"0", std::to_string(secondsLeft(player)), boardPrice(player, *lottery)};
  answer.insert(answer.end(), board.begin() + BoardCards, board.end());
  return answer;
}

static Fields dealOthers(Call& call) {
  const Row* lottery = boardOf(call);
  if (!lottery) return {std::to_string(NotOpen)};
  Player& player = *call.player;
  const std::string price = std::to_string(lottery->number("refresh"));
  if (!player.pay("diamonds", lottery->number("refresh"))) return {std::to_string(TooFewDiamonds)};
  player.add("coins", lottery->number("reward"));
  deal(player, *lottery);
  const Fields& board = player.list("lottery-board");
  Fields answer = {"0", "0", price, boardPrice(player, *lottery)};
  for (auto card = board.begin() + BoardCards; card != board.end(); card += BoardCardWidth)
    answer.insert(answer.end(), card, card + CardTaken);
  answer.push_back(std::to_string(secondsLeft(player)));
  return answer;
}

// Each card that still lies there has the same chance.
static Fields drawFromBoard(Call& call) {
  const Row* lottery = boardOf(call);
  if (!lottery) return {std::to_string(NotOpen)};
  Player& player = *call.player;
  std::vector<std::size_t> left;
  const std::size_t fields = secondsLeft(player) > 0 ? player.list("lottery-board").size() : 0;
  for (std::size_t card = BoardCards; card < fields; card += BoardCardWidth)
    if (player.list("lottery-board")[card + CardTaken] == "0") left.push_back(card);
  if (left.empty()) return {"0", lottery->text("currency"), "0", "0"}; // until others are dealt
  const std::string price = boardPrice(player, *lottery);
  if (const auto refusal = pay(player, lottery->text("currency"), std::stoi(price)); refusal != "0") return {refusal};
  Fields& board = player.change("lottery-board");
  const std::size_t won = left[std::size_t(dice(int(left.size())))];
  board[won + CardTaken] = taken;
  board[BoardDraws] = std::to_string(std::stoi(board[BoardDraws]) + 1);
  const Fields card(board.begin() + long(won), board.begin() + long(won) + BoardCardWidth);
  addEquipment(call, card[CardThing], std::stoi(card[CardNumber]));
  Fields answer = {"0", lottery->text("currency"), price, boardPrice(player, *lottery)};
  append(answer, card);
  return answer;
}

// The lucky hero.

// Eight others each day, and whoever was chosen.
static void offerHeroes(Player& player) {
  constexpr std::size_t heroes = 8;
  Fields offer = {std::to_string(dailyAt(0)(now()))};
  if (player.text("lottery-hero") != "0") offer.push_back(player.text("lottery-hero"));
  Fields all;
  for (auto& [serial, row] : table("lottery_heros")) all.push_back(serial);
  while (offer.size() <= heroes) {
    const std::string& one = all[std::size_t(dice(int(all.size())))];
    if (!std::ranges::count(offer, one)) offer.push_back(one);
  }
  player.set("lottery-offer", offer);
}

// The request is 1 for others, who cost diamonds, and 2 for those that are offered.
static Fields tellHeroes(Call& call) {
  Player& player = *call.player;
  const int fee = configNumber("Money_for_LuckyHeroes");
  const bool others = call.field(0) == "1";
  if (others && !player.pay("diamonds", fee)) return {std::to_string(TooFewDiamonds)};
  if (others || player.list("lottery-offer").empty() || player.number("lottery-offer") <= now()) offerHeroes(player);
  Fields answer = player.list("lottery-offer");
  answer[0] = std::to_string(player.number("lottery-offer") - now());
  answer.insert(answer.begin(), "0");
  answer.insert(answer.begin() + 2, {others ? std::to_string(fee) : "0", std::to_string(fee)});
  return answer;
}

static Fields chooseHero(Call& call) {
  const std::string notOffered = "1", chosen = call.field(0);
  const Fields& offer = call.player->list("lottery-offer");
  if (chosen != "0" && (offer.empty() || std::find(offer.begin() + 1, offer.end(), chosen) == offer.end()))
    return {notOffered};
  call.player->set("lottery-hero", chosen);
  return {"0", chosen};
}

extern const Commands lotteryCommands = {{80, tellBoard}, {81, dealOthers},  {82, drawFromBoard}, {83, tellLotteries},
                                         {84, draw},      {231, tellHeroes}, {232, chooseHero}};

} // namespace server
