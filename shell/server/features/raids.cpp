// Everybody's bottle fills with coins. Who beats a friend's team gets a part of those in his.
#include "shell/server/battle/requests.h"
#include "shell/server/dice.h"
#include "shell/server/features/friends.h"
#include "shell/server/features/mail.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

constexpr double share = .5;             // of the coins, for who wins
// In seconds, like the times that it limits.
constexpr long long longest = 24 * 3600; // a bottle takes no more

// Inhabitants empty their bottles whenever they are there.
static long long secondsFilled(World& world, const Person& person) {
  Player& owner = world.player(person.id);
  // A player whose bottle has never been looked at starts with an empty one now, instead of one
  // filled since time 0.
  if (!person.isInhabitant && !owner.number("bottle-since")) owner.set("bottle-since", now());
  // For an inhabitant the later of the two times counts: the last raid, or when he was last there.
  const long long since = std::max(owner.number("bottle-since"), person.isInhabitant ? person.seen : 0);
  return std::clamp(now() - since, 0LL, longest);
}

// Ten coins for each hour and level: a full day at level 30 gives 86400 * 30 * 10 / 3600 = 7200.
// It multiplies before it divides, so that parts of an hour count. An unknown id has 0 coins.
static long long coinsIn(World& world, const std::string& id) {
  constexpr long long anHourAndLevel = 10;
  const Person person = world.person(id);
  return person.id.empty() ? 0 : secondsFilled(world, person) * person.level * anHourAndLevel / 3600;
}

// The bottle stores no coins, only a time, so taking a share means moving that time forward. A
// bottle left for three days counts as 86400 seconds; after half is taken it counts as filling
// since 43200 seconds ago.
static void take(World& world, const std::string& id, double share) {
  const double left = double(secondsFilled(world, world.person(id))) * (1 - share);
  world.player(id).set("bottle-since", now() - (long long)(left));
}

// Never below 0, even if the configured number is lowered after raids were made today.
static int raidsLeft(const Player& player) {
  return std::max(0, configNumber("grab_of_number") - int(player.number("today-raids")));
}

static Fields tellBottles(Call& call) {
  Fields answer = {"0", std::to_string(raidsLeft(*call.player))};
  for (auto& id : call.request) {
    // Ids of strangers are left out of the answer, so it may have fewer pairs than the request has
    // ids.
    if (id != call.player->text("user-id") && !isFriend(*call.player, id)) continue;
    for (auto& field : {id, std::to_string(coinsIn(*call.world, id))}) answer.push_back(field);
  }
  return answer;
}

static Fields tellBottle(Call& call) {
  const std::string id = call.field(0);
  return {"0", id, std::to_string(coinsIn(*call.world, id))};
}

static Fields collect(Call& call) {
  const std::string own = call.player->text("user-id");
  // Must be reckoned before the time is reset below, which empties the bottle.
  const long long coins = coinsIn(*call.world, own);
  call.player->add("coins", coins);
  call.player->set("bottle-since", now());
  return {"0", std::to_string(coins)};
}

// Raids. He has the coins at once, and hears of them at the end of the battle.

static Fields fight(Call& call) {
  enum { NotNow = 1, NoneLeft, BadTeam };
  enum { Friend, Mode, Heroes, Pets = Heroes + 5 };
  Player& player = *call.player;
  const std::string id = call.field(Friend);
  // A fight whose answer the client lost is not fought again: it gets the kept answer, and neither
  // coins nor raids change a second time. The record stays until settle clears it.
  if (const Fields before = player.lostFight("raid-record", id); !before.empty()) return before;
  // Taken before the battle, as the loot is reckoned from the full bottle and take() shortens it.
  const long long coins = coinsIn(*call.world, id);
  if (!isFriend(player, id) || coins < configNumber("down_limit_of_friends"))
    return {std::to_string(NotNow), std::to_string(coins)};
  if (raidsLeft(player) == 0) return {std::to_string(NoneLeft)};
  // Five heroes from field 2 and two pets from field 7. A team that is refused costs no raid,
  // since the raid is counted only further down.
  const auto team = combat::chosenTeam(player, call.fields(Heroes, Pets), call.fields(Pets, Pets + 2));
  if (team.fault) return {std::to_string(BadTeam)};

  const auto battle = combat::battle(player, {.kind = combat::Friends,
                                              .red = team.lineUp,
                                              .blue = {combat::keptTeam(call.world->player(id), combat::Friends)}});
  // Counts whether he wins or loses.
  player.add("today-raids", 1);
  // Rounded down: of 7201 coins the winner gets 3600.
  const long long loot = battle.won ? (long long)(double(coins) * share) : 0;
  if (battle.won) take(*call.world, id, share);
  player.add("coins", loot);
  // The owner hears of it from his side, so his "won" is the opposite of the attacker's.
  if (!call.world->person(id).isInhabitant)
    tellOfBattle(call, call.world->player(id),
                 {.kind = BattleNews::Raid,
                  .from = player.text("user-id"),
                  .won = !battle.won,
                  .lost = loot,
                  .record = battle.record});
  // Kept for settle, which tells the outcome after the battle has been shown.
  player.set("raid", Fields{id, std::to_string(battle.won), std::to_string(loot)});
  return player.keepAnswer("raid-record", id,
                           joined({"0", id, text(battle.won), text(loot)}, combat::inPieces(battle.record)));
}

// Clearing the record lets the next fight against the same friend be a new one. The coins were
// added in fight, so settling twice pays nothing twice.
static Fields settle(Call& call) {
  call.player->set("raid-record", Fields());
  return joined({"0"}, call.player->list("raid"));
}

// Once a day, one of his friends comes for the coins of each player.
static void raid(Call& call, Player& player) {
  const std::string id = player.text("user-id");
  const Fields friends = friendsOf(player);
  // The same lower limit as for raids by players; a bottle with less is left alone.
  const long long coins = coinsIn(*call.world, id);
  if (friends.empty() || coins < configNumber("down_limit_of_friends")) return;
  // One draw only: if it falls on a friend who is no inhabitant, nobody comes that day.
  const Person robber = call.world->person(friends[std::size_t(dice(int(friends.size())))]);
  if (!robber.isInhabitant) return; // he comes himself
  Player& attacker = call.world->player(robber.id);
  // Both sides fight with the teams that they keep for friends, as nobody is there to choose.
  const auto battle = combat::battle(attacker, {.kind = combat::Friends,
                                                .red = combat::keptTeam(attacker, combat::Friends),
                                                .blue = {combat::keptTeam(player, combat::Friends)}});
  const long long loot = battle.won ? (long long)(double(coins) * share) : 0;
  if (battle.won) take(*call.world, id, share);
  // The robber's "today-raids" is not touched, so this raid does not count against his number.
  attacker.add("coins", loot);
  tellOfBattle(
      call, player,
      {.kind = BattleNews::Raid, .from = robber.id, .won = !battle.won, .lost = loot, .record = battle.record});
}
// Players below the configured level are passed over before their bottles are looked at.
static const Moment friendsCome(dailyAt(18, 14), [](Call& call) {
  for (Player* player : call.players())
    if (player->number("level") >= configNumber("Config_of_LootFriends", "limit_grade")) raid(call, *player);
});

extern const Commands raidCommands = {
    {415, tellBottles}, {416, collect}, {417, fight}, {418, settle}, {419, tellBottle}};

} // namespace server
