// What members give their guild, and what it gives them: levels, signets and the goods of its shop.
#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/goods.h"
#include "shell/server/features/guild.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Points for what is given; the client reckons in single precision, too.
static float pointsForCoin() {
  return std::strtof(config("Config_of_Guild_Contribute_Coin", "con_coin").c_str(), nullptr);
}
static float pointsForDiamond() {
  return std::strtof(config("Config_of_Guild_Contribute_Money", "con_money").c_str(), nullptr);
}

// What a gift is worth, or why it cannot be.
enum DonationRefusal { Failed = 1, InNoGuild, CannotBeGiven = 4, TooMuch, TooPoor };
struct Gift {
  long long points = 0;
  int refusal = 0;
};

static Gift giveMoney(Player& player, int currency, long long amount, long long allowance) {
  const long long points = std::llround(float(amount) * (currency == ForCoins ? pointsForCoin() : pointsForDiamond()));
  if (amount <= 0 || points <= 0) return {.refusal = Failed};
  if (points > allowance) return {.refusal = TooMuch};
  return pay(player, currency, amount) ? Gift{points} : Gift{.refusal = TooPoor};
}

static Gift giveHeroes(Call& call) {
  const auto cards = cardsOf(call, 2);
  if (cards.empty() || cards.size() + 2 != call.request.size() || std::ranges::any_of(cards, isProtected)) {
    tellAgain(call, call.fields(2));
    return {.refusal = CannotBeGiven};
  }
  long long coins = 0;
  for (auto& card : cards) coins += priceOf(*call.player, card);
  removeCards(call, cards);
  return {(long long)(float(coins) * pointsForCoin())};
}

static Gift giveEquipment(Call& call) {
  const Fields ids = call.fields(2);
  long long coins = 0;
  std::size_t given = 0;
  for (auto& piece : pieces(*call.player))
    if (std::ranges::count(ids, piece[PieceId]) && piece[PieceOwner] == "0") {
      coins += piecePrice(piece);
      given++;
    }
  if (!given || given != ids.size()) {
    tellPiecesAgain(call, ids);
    return {.refusal = CannotBeGiven};
  }
  removeEquipment(call, ids);
  return {(long long)(float(coins) * pointsForCoin())};
}

// The request is what is given, how much of it, and the heroes or pieces.
static Fields donate(Call& call) {
  enum Kind { Heroes = 4, Equipment }; // or a currency
  Player& player = *call.player;
  Record* guild = ownGuild(call);
  if (!guild) return {text(InNoGuild)};
  const int kind = std::atoi(call.field(0).c_str());
  const bool isMoney = kind == ForCoins || kind == ForDiamonds;
  const long long allowance = configNumber("Config_of_Guild_Contribute_Limit") - player.number("today-guild-gain");
  if (allowance <= 0) return {text(TooMuch)};
  const Gift gift = isMoney             ? giveMoney(player, kind, std::atoll(call.field(1).c_str()), allowance)
                    : kind == Heroes    ? giveHeroes(call)
                    : kind == Equipment ? giveEquipment(call)
                                        : Gift{.refusal = Failed};
  if (gift.refusal) return {text(gift.refusal)};

  const long long points = std::min(gift.points, allowance); // what is more counts for nothing; the player was asked
  for (auto value : {"guild-contribution", "guild-given", "today-guild-gain"}) player.add(value, points);
  gainGuildExperience(*call.world, *guild, points);
  return {"0",
          guild->text("experience"),
          guild->text("level"),
          player.text("guild-contribution"),
          text(allowance - points),
          text(isMoney ? kind : 0),
          isMoney ? call.field(1) : "0"};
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
  if (!pay(*call.player, std::stoi(row[1]), std::stoll(row[2]))) return {text(TooPoor)};
  guild->set("signet", call.field(0));
  lendGuildSkills(*call.world, *guild);
  return {"0", guild->text("signet"), row[1], row[2]};
}

// The client tells the price, too, but it is that of the table which counts.
static Fields exchangeContribution(Call& call) {
  enum Refusal { InNoGuild = 2, NoGoods = 4, LevelTooLow, TooPoor };
  const Record* guild = ownGuild(call);
  if (!guild) return {text(InNoGuild)};
  const Fields goods = call.fields(1);
  for (auto& id : goods)
    if (const Row* row = findRow("guild_exchange", id); row && guild->number("level") < row->number("level"))
      return {text(LevelTooLow)};
  const auto contents = [](const Row& row) {
    return std::vector{Reward{Reward::Kind(row.number("type")), row.text("thing"), row.number("count")}};
  };
  const Exchange bought = exchange(call, {"guild_exchange", "cost", "guild-contribution", contents}, goods);
  if (bought.refusal) return {text(bought.refusal == Exchange::TooPoor ? TooPoor : NoGoods)};
  Fields answer = {"0", text(bought.price)};
  append(answer, bought.rewards, false);
  return answer;
}

extern const Commands guildTreasuryCommands = {{396, exchangeContribution}, {398, donate}, {399, changeSignet}};

} // namespace server
