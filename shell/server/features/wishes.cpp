// Once a day the player prays for the one thing that he has wished for, until it comes true.
#include "shell/server/dice.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/tasks.h"

#include <algorithm>

namespace server {

static constexpr int offersOfAKind = 6;
static constexpr long long dayLength = 86400;
static const std::string candle = "500006";

// Both the switch and the player's level decide, and every command asks this first, so a closed
// feature changes nothing.
static bool isOpen(const Player& player) {
  return configNumber("supplication_switch") &&
         player.number("level") >= configNumber("Config_of_Supplication", "limit_grade");
}

// Twice as many days as prayers are needed: a wish of 7 prayers lives 14 days, so with one prayer
// a day 7 days may be missed.
static std::string lifeOf(const Row& wish) { return std::to_string(2 * wish.number("prayers")); } // in days

// A day that has begun counts whole: 86401 seconds left make 2 days, one second makes 1. After the
// end it stays at 0.
static std::string daysLeft(const Player& player) {
  return std::to_string(std::max(0LL, (player.number("wish-end") - now() + dayLength - 1) / dayLength));
}

// Sorts the ids by kind, then draws up to six from each. A kind with fewer wishes offers all of
// them. The old offers are lost.
static void offerAnew(Player& player) {
  std::map<std::string, Fields> kinds;
  for (auto& [id, wish] : table("wishes")) kinds[wish.text("kind")].push_back(id);
  Fields& offers = player.change("wish-offers");
  offers.clear();
  for (auto& [kind, wishes] : kinds)
    for (int i = 0; i < offersOfAKind && !wishes.empty(); i++) {
      const auto chosen = wishes.begin() + dice(int(wishes.size()));
      offers.push_back(*chosen);
      // What is drawn leaves the list, so that no wish is offered twice.
      wishes.erase(chosen);
    }
}

// The request is 2 for the present offers, or 1 for new ones, which take a candle.
static Fields tellOffers(Call& call) {
  const std::string closed = "1", noCandle = "2";
  Player& player = *call.player;
  if (!isOpen(player)) return {closed};
  if (call.field(0) == "1") {
    // The candle is sought before anything changes, so who has none keeps his present offers.
    const auto all = pieces(player);
    const auto found = std::ranges::find(all, candle, [](auto& piece) { return piece[PieceItem]; });
    if (found == all.end()) return {noCandle};
    removeEquipment(call, {(*found)[PieceId]});
    offerAnew(player);
  }
  // Who has never had offers gets his first ones here without a candle.
  if (player.list("wish-offers").empty()) offerAnew(player);
  Fields answer = {"0"};
  for (auto& id : player.list("wish-offers")) {
    const Row& wish = rowOf("wishes", id);
    for (auto& field : {id, wish.text("kind"), std::string("0"), wish.text("prayers"), wish.text("thing"),
                        wish.text("count"), lifeOf(wish), wish.text("type")})
      answer.push_back(field);
  }
  return answer;
}

// "today-prayed" stays as it is, so giving up a wish and choosing another brings no second prayer
// on the same day.
static void forget(Player& player) {
  for (auto* value : {"wish", "wish-prayers", "wish-end"}) player.set(value, 0);
}

// The first condition is needed because a forgotten wish has 0 as its end, which would count as
// long past.
static bool hasEnded(const Player& player) { return player.number("wish") && player.number("wish-end") <= now(); }

static Fields tellWish(Call& call) {
  const std::string closed = "1", ended = "2";
  const Player& player = *call.player;
  if (!isOpen(player)) return {closed};
  const std::string mayPray = player.number("today-prayed") ? "0" : "1";
  if (hasEnded(player)) return {ended, mayPray}; // until he chooses again
  // As many fields as for a present wish; the fourth, "0" here and "1" below, tells the two apart.
  if (!player.number("wish")) return {"0", mayPray, "0", "0", "0", "", "0", "0"};
  const Row& wish = rowOf("wishes", player.text("wish"));
  return {"0",
          mayPray,
          player.text("wish-prayers"),
          "1",
          wish.text("prayers"),
          wish.text("thing"),
          daysLeft(player),
          wish.text("type")};
}

// The request is one of the offers, or 0 to give the present wish up.
static Fields choose(Call& call) {
  const std::string closed = "1", hasOne = "2", notOffered = "3", id = call.field(0);
  Player& player = *call.player;
  if (!isOpen(player)) return {closed};
  if (id == "0") {
    forget(player);
    return {"0", id};
  }
  // Must come before the next check, or the prayers of the ended wish would keep him from choosing
  // again.
  if (hasEnded(player)) forget(player);
  // Asks for prayers, not for a wish: until the first prayer he may still exchange his wish for
  // another offer, and its time then starts anew.
  if (player.number("wish-prayers")) return {hasOne};
  if (!std::ranges::count(player.list("wish-offers"), id)) return {notOffered};
  player.set("wish", id);
  player.set("wish-end", now() + dayLength * std::stoi(lifeOf(rowOf("wishes", id))));
  return {"0", id};
}

static Fields pray(Call& call) {
  const std::string closed = "1", noWish = "2", hasPrayed = "3", ended = "4";
  Player& player = *call.player;
  if (!isOpen(player)) return {closed};
  // Comes before the check for a wish, so that he hears once that it has ended; the next request
  // finds no wish.
  if (hasEnded(player)) {
    forget(player);
    return {ended};
  }
  if (!player.number("wish")) return {noWish};
  if (player.number("today-prayed")) return {hasPrayed};
  player.set("today-prayed", 1);
  player.add("wish-prayers", 1);
  did(call, "wish prayed for");
  const Row& wish = rowOf("wishes", player.text("wish"));
  // Kept as a copy, because the answer at the end still needs the number after forget has set the
  // value to 0.
  const std::string prayers = player.text("wish-prayers");
  // For a wish of 7 prayers, the first six end here with "1" and the days left; the seventh goes
  // on to the reward.
  if (std::stoi(prayers) < wish.number("prayers")) return {"0", "1", prayers, daysLeft(player)};
  const Reward reward{Reward::Kind(wish.number("type")), wish.text("thing"), wish.number("count")};
  give(call, {reward});
  forget(player);
  offerAnew(player);
  return {"0", "0", prayers, "0", reward.thing, wish.text("type"), "1", wish.text("count")};
}

extern const Commands wishCommands = {{95, tellOffers}, {96, tellWish}, {97, choose}, {98, pray}};

} // namespace server
