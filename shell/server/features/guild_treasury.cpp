// What members give their guild, and what it gives them: levels, signets and the goods of its shop.
#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/guild.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

enum Currency { ForCoins = 1, ForDiamonds };
static const char* balanceOf(int currency) { return currency == ForCoins ? "coins" : "diamonds"; }

// Points for what is given; the client reckons in single precision, too.
static float pointsForCoin() {
  return std::strtof(config("Config_of_Guild_Contribute_Coin", "con_coin").c_str(), nullptr);
}
static float pointsForDiamond() {
  return std::strtof(config("Config_of_Guild_Contribute_Money", "con_money").c_str(), nullptr);
}

static Fields donate(Call& call) {
  enum Refusal { Failed = 1, InNoGuild, CannotBeGiven = 4, TooMuch, TooPoor };
  enum Kind { Coins = 1, Diamonds, Heroes = 4, Equipment };
  Player& player = *call.player;
  Record* guild = ownGuild(call);
  if (!guild) return {text(InNoGuild)};
  const int kind = std::atoi(call.field(0).c_str());
  const long long allowance = configNumber("Config_of_Guild_Contribute_Limit") - player.number("today-guild-gain");
  if (allowance <= 0) return {text(TooMuch)};

  long long points = 0, cost = 0;
  if (kind == Coins || kind == Diamonds) {
    cost = std::atoll(call.field(1).c_str());
    points = std::llround(float(cost) * (kind == Coins ? pointsForCoin() : pointsForDiamond()));
    if (cost <= 0 || points <= 0) return {text(Failed)};
    if (points > allowance) return {text(TooMuch)};
    if (!player.pay(balanceOf(kind), cost)) return {text(TooPoor)};
  } else if (kind == Heroes) {
    const auto cards = cardsOf(call, 2);
    if (cards.empty() || cards.size() + 2 != call.request.size() || std::ranges::any_of(cards, isProtected)) {
      tellAgain(call, {call.request.begin() + std::min<long>(2, std::ssize(call.request)), call.request.end()});
      return {text(CannotBeGiven)};
    }
    for (auto& card : cards) points += priceOf(player, card);
    points = (long long)(float(points) * pointsForCoin());
    removeCards(call, cards);
  } else if (kind == Equipment) {
    const Fields ids(call.request.begin() + std::min<long>(2, std::ssize(call.request)), call.request.end());
    std::size_t given = 0;
    for (auto& piece : pieces(player))
      if (std::ranges::count(ids, piece[PieceId]) && piece[PieceOwner] == "0") {
        points += piecePrice(piece);
        given++;
      }
    if (!given || given != ids.size()) {
      tellPiecesAgain(call, ids);
      return {text(CannotBeGiven)};
    }
    points = (long long)(float(points) * pointsForCoin());
    removeEquipment(call, ids);
  } else return {text(Failed)};

  points = std::min(points, allowance); // what is more counts for nothing; the player was asked
  for (auto value : {"guild-contribution", "guild-given", "today-guild-gain"}) player.add(value, points);
  gainGuildExperience(*call.world, *guild, points);
  return {"0",
          guild->text("experience"),
          guild->text("level"),
          player.text("guild-contribution"),
          text(allowance - points),
          text(cost ? kind : 0),
          text(cost)};
}

// A row tells the level of the guild, the currency and the price.
static Fields changeSignet(Call& call) {
  enum Refusal { InNoGuild = 2, NotNow = 4, LevelTooLow, TooPoor, NotAllowed };
  Record* guild = ownGuild(call);
  if (!guild) return {text(InNoGuild)};
  if (!leads(call, *guild)) return {text(NotAllowed)};
  const Fields row = split(config("Config_of_Guild_Logo", call.field(0)), '/');
  if (row.size() != 3 || call.field(0) == guild->text("signet")) return {text(NotNow)};
  if (guild->number("level") < std::stoll(row[0])) return {text(LevelTooLow)};
  if (!call.player->pay(balanceOf(std::stoi(row[1])), std::stoll(row[2]))) return {text(TooPoor)};
  guild->set("signet", call.field(0));
  lendGuildSkills(*call.world, *guild);
  return {"0", guild->text("signet"), row[1], row[2]};
}

// The client tells the price, too, but it is that of the table which counts.
static Fields exchange(Call& call) {
  enum Refusal { InNoGuild = 2, NoGoods = 4, LevelTooLow, TooPoor };
  const Record* guild = ownGuild(call);
  if (!guild) return {text(InNoGuild)};
  long long price = 0;
  std::vector<Reward> goods;
  for (std::size_t i = 1; i < call.request.size(); i++) {
    const Row* row = findRow("guild_exchange", call.request[i]);
    if (!row) return {text(NoGoods)};
    if (guild->number("level") < row->number("level")) return {text(LevelTooLow)};
    price += row->number("cost");
    goods.push_back({Reward::Kind(row->number("type")), row->text("thing"), row->number("count")});
  }
  if (goods.empty()) return {text(NoGoods)};
  if (!call.player->pay("guild-contribution", price)) return {text(TooPoor)};
  give(call, goods);
  Fields answer = {"0", text(price)};
  append(answer, goods, false);
  return answer;
}

const Commands guildTreasuryCommands = {{396, exchange}, {398, donate}, {399, changeSignet}};

} // namespace server
