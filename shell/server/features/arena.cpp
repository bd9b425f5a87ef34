// The arena. A season lasts a week. Who wins his first fight joins it, and then each fight brings points: more against
// stronger rivals. The people of the world fight, too, so that their points grow with the days.
#include "shell/server/battle/requests.h"
#include "shell/server/dice.h"
#include "shell/server/features/friends.h"
#include "shell/server/features/goods.h"
#include "shell/server/features/tasks.h"
#include "shell/server/features/vigour.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

static const When seasonEnds = weeklyAt(0, 22);

// Ranking.

// What has passed of the season, of 1. In the moment of its end it is over, and the next one has not begun.
static double passed() {
  // Asking for the end after now() - 1 makes the closing second count as a full season: that end
  // is now itself, so the result is 1. A second later it is almost 0, and on Thursday at 10:00,
  // after 84 of 168 hours, 0.5.
  constexpr double week = 7 * 24 * 3600;
  return std::clamp(1 - double(seasonEnds(now() - 1) - now()) / week, 0., 1.);
}

// A player's score is stored, while that of inhabitants is worked out anew from the time: with a
// success of 0.5, halfway through the season, 1200 * 0.5 * 0.5 = 300. So theirs needs no reset
// when a season ends.
static long long scoreOf(World& world, const Person& person, double passed = server::passed()) {
  constexpr double best = 1200; // of the best inhabitants, in a whole season
  if (!person.isInhabitant) return world.player(person.id).number("arena-score");
  return (long long)(best * passed * world.success(person, "arena"));
}

static long long killsOf(World& world, const Person& person, long long score) {
  constexpr long long scoreForKill = 60;
  return person.isInhabitant ? score / scoreForKill : world.player(person.id).number("arena-best-streak");
}

// The share of the season is taken once and used for each person, so that nobody is measured at a
// later second than his rivals.
static Ranking ranking(World& world) {
  return world.ranking([&, passed = passed()](const Person& person) { return scoreOf(world, person, passed); });
}

// What a rank, a score or victories in a row bring, by the tabs of the table.
enum Tab { Ranks = 1, Scores, Kills };
// For ranks, counts are upper bounds and the smallest that covers the rank wins: with rows 1, 3
// and 10, rank 2 gets row 3. For scores and streaks they are lower bounds and the largest one
// reached wins: with 100, 200 and 300, a score of 250 gets 200. A rank beyond the last row brings
// nothing.
static std::vector<Reward> rewardFor(Tab tab, long long reached) {
  const Row* best = nullptr;
  if (reached <= 0) return {};
  for (auto& [id, row] : table("pvp_score")) {
    const int count = row.number("count");
    if (row.number("tab") != tab || (tab == Ranks ? reached > count : reached < count)) continue;
    if (!best || (tab == Ranks) == (count < best->number("count"))) best = &row;
  }
  return best ? readRewards(best->text("rewards")) : std::vector<Reward>();
}

static const Moment seasonIsOver(seasonEnds, [](Call& call) {
  // The places must be fixed before the loop, because it sets scores back to 0 and later players
  // would otherwise move up.
  const Ranking final = ranking(*call.world);
  for (Player* player : call.players()) {
    const long long score = player->number("arena-score");
    if (score <= 0) continue;
    const int rank = final.placeOf(player->text("user-id"));
    for (auto& [letter, reward] : {std::pair{"600311", rewardFor(Ranks, rank)}, {"600312", rewardFor(Scores, score)}})
      if (!reward.empty()) sendReward(call, *player, letter, reward);
    player->set("arena-last", Fields{std::to_string(rank), std::to_string(score)});
    for (auto value : {"arena-score", "arena-streak", "arena-best-streak"}) player->set(value, 0);
  }
});

static Fields tellStanding(Call& call) {
  const Player& player = *call.player;
  const bool joined = player.number("arena-score") > 0;
  const std::string left = std::to_string(secondsUntil(seasonEnds));
  // Until he joins, he is shown how he stood last time. at() throws unless arena-last holds both
  // rank and score, so whatever writes it must store two values.
  const Fields& last = player.list("arena-last");
  if (!joined) return {"0", last.at(0), last.at(1), "1", "0", left};
  return {
      "0", std::to_string(ranking(*call.world).placeOf(player.text("user-id"))), player.text("arena-score"), "0", "1",
      left};
}

// As all lists tell of somebody.
static Fields describe(World& world, const Person& person, long long score) {
  return {person.id,
          person.name,
          std::to_string(person.level),
          person.hero,
          std::to_string(person.breakthroughs),
          std::to_string(person.experience),
          std::to_string(score),
          std::to_string(killsOf(world, person, score)),
          std::to_string(person.power)};
}

// The best ones, and the player himself.
static Fields tellRanking(Call& call) {
  constexpr std::size_t shown = 100;
  const Ranking all = ranking(*call.world);
  const std::string own = call.player->text("user-id");
  std::vector<Reward> rewards;
  if (const int rank = all.placeOf(own)) {
    rewards = rewardFor(Ranks, rank);
    add(rewards, rewardFor(Scores, call.player->number("arena-score")));
  }
  Fields answer = {"0", std::to_string(rewards.size())};
  append(answer, rewards, false);
  for (std::size_t i = 0; i < all.rows.size(); i++)
    if (const auto& [score, person] = all.rows[i]; i < shown || person.id == own) {
      // The place goes with each entry, since the player's own may follow after a gap: at rank 250
      // he is the 101st entry.
      answer.push_back(std::to_string(i + 1));
      append(answer, describe(*call.world, person, score));
    }
  return answer;
}

// Rivals.

enum Type { Strong, Equal, Weak, Qualifier };
// Against the player's own. He wins one fight in four, one in two, five in six, and nearly always.
static constexpr double strengths[] = {1.12, 1, .8, .62};

static std::string listOf(Type type) { return "arena-rivals-" + std::to_string(type); }

static Type typeFor(const Player& player, const std::string& asked) {
  if (player.number("arena-score") <= 0) return Qualifier;
  return asked == "0" ? Strong : asked == "2" ? Weak : Equal;
}

// Some of those who come nearest to the strength that is looked for, and not the same ones again.
static void findRivals(Call& call, Type type) {
  constexpr std::size_t near = 14, offered = 5;
  const std::string own = call.player->text("user-id");
  const double wanted = double(powerOf(*call.player)) * strengths[type];
  // This refers to the kept list itself. Its old ids are needed below to leave out the previous
  // rivals, so it is cleared only after the choice is made.
  Fields& rivals = call.player->change(listOf(type));
  auto people = call.world->people();
  std::erase_if(people, [&](auto& one) {
    return one.id == own || one.power <= 0 || one.hero == "0" || std::ranges::count(rivals, one.id);
  });
  std::ranges::stable_sort(people, {}, [&](auto& one) { return std::abs(double(one.power) - wanted); });
  // Of the 14 nearest, chance then strikes out people until 5 are left, which varies the offer
  // without straying far from the wanted power. With fewer candidates the list is shorter, or even
  // empty.
  people.resize(std::min(people.size(), near));
  while (people.size() > offered) people.erase(people.begin() + dice(int(people.size())));
  std::ranges::stable_sort(people, std::ranges::greater(), &Person::power);
  rivals.clear();
  for (auto& one : people) rivals.push_back(one.id);
}

// Falls below zero once the three free changes are used up; the price below counts on that.
static int freeLeft(const Player& player) { return 3 - int(player.number("today-arena-refreshes")); }
static Price priceOfOthers(const Player& player) {
  constexpr int forCoins = 3;
  // Negative while free changes are left, which gives the empty price. The fourth change of rivals
  // makes it 0 and costs 2000 coins, the fifth 4000, the sixth 6000, and from the seventh on it is
  // 5 diamonds.
  const int paid = -freeLeft(player);
  if (paid < 0) return {};
  return paid < forCoins ? Price{ForCoins, 2000 * (paid + 1)} : Price{ForDiamonds, 5};
}

static Fields tellRivals(Call& call, Type type, Price paid = {}) {
  // An empty list is filled here: at the first visit, after a fight, or when a change found nobody
  // new. As no previous rivals are excluded then, earlier ones can return.
  if (call.player->list(listOf(type)).empty()) findRivals(call, type);
  const Price next = priceOfOthers(*call.player);
  Fields answer = {"0"};
  for (int number :
       {int(type), paid.currency, paid.amount, std::max(0, freeLeft(*call.player)), next.currency, next.amount})
    answer.push_back(std::to_string(number));
  for (auto& id : call.player->list(listOf(type)))
    if (const Person person = call.world->person(id); !person.id.empty())
      append(answer, describe(*call.world, person, scoreOf(*call.world, person)));
  return answer;
}

static Fields offerRivals(Call& call) { return tellRivals(call, typeFor(*call.player, call.field(0))); }

static Fields offerOthers(Call& call) {
  const std::string priceHasChanged = "1", noDiamonds = "2", noCoins = "3";
  Player& player = *call.player;
  const Type type = typeFor(player, call.field(0));
  if (type == Qualifier) return tellRivals(call, type);
  const Price price = priceOfOthers(player);
  // The client sends the currency it has shown. If the price has meanwhile moved from free to
  // coins or on to diamonds, the request is refused before anything is taken; the amount itself is
  // not compared.
  if (call.field(1) != std::to_string(price.currency)) return {priceHasChanged};
  if (!pay(player, price)) return {price.currency == ForCoins ? noCoins : noDiamonds};
  player.add("today-arena-refreshes", 1);
  findRivals(call, type);
  return tellRivals(call, type, price);
}

// The bonus.

static Fields drawBonus(Call& call) {
  const std::string noCoins = "1", noDiamonds = "2", notNow = "3";
  Player& player = *call.player;
  const bool forDiamonds = call.field(0) == "1";
  // A request repeated after a lost answer must get the same draw and not pay for another.
  if (const Fields before = player.lostAnswer("arena-bonus-drawn", text(forDiamonds)); !before.empty()) return before;
  std::vector<const Row*> bonuses;
  std::vector<std::string> ids;
  for (auto& [id, row] : table("pvp_score_buff"))
    if (const int wheel = row.number("wheel"); wheel == 3 || wheel == (forDiamonds ? 1 : 2)) {
      bonuses.push_back(&row);
      ids.push_back(id);
    }
  // Must come before paying, and before the dice, which cannot roll with 0 sides.
  if (bonuses.empty()) return {notNow};
  const int price = std::stoi(split(config("Cost_Buf_of_PVP_SCORE"), ',').at(forDiamonds));
  if (!player.pay(forDiamonds ? "diamonds" : "coins", price)) return {forDiamonds ? noDiamonds : noCoins};
  const auto drawn = std::size_t(dice(int(bonuses.size())));
  player.set("arena-bonus", ids[drawn]);
  Fields answer = {"0", text(forDiamonds), "0", bonuses[drawn]->text("skill")};
  player.keepAnswer("arena-bonus-drawn", text(forDiamonds), answer); // which costs nothing the second time
  answer[2] = text(price);
  return answer;
}

// An amount with a star multiplies and one without adds: a value of 200 becomes 220 with "*1.1"
// and 215 with "15". The raises column must name one of the six values, else at() throws.
static void strengthen(combat::LineUp& team, const Row& bonus) {
  using combat::Strength;
  static const std::map<std::string, double Strength::*> values = {
      {"health", &Strength::health},         {"damage", &Strength::damage},     {"speed", &Strength::speed},
      {"protection", &Strength::protection}, {"critical", &Strength::critical}, {"dodge", &Strength::dodge}};
  const std::string& amount = bonus.text("amount");
  for (auto& card : team.cards) {
    double& value = card.strength.*values.at(bonus.text("raises"));
    value = amount.starts_with('*') ? value * std::atof(amount.c_str() + 1) : value + std::atof(amount.c_str());
  }
}

// Fights.

static int cheers(Call& call) { // of friends who are there
  constexpr long most = 5;
  return int(std::min(
      most, std::ranges::count_if(friendsOf(*call.player), [&](auto& id) { return call.world->person(id).isOnline; })));
}

// Points and honour, and how many victories in a row these are.
static long long book(Call& call, Type type, bool won) {
  Player& player = *call.player;
  // A defeat breaks the streak but not the best one, which the ranking shows.
  const long long kills = won ? player.number("arena-streak") + 1 : 0;
  player.set("arena-streak", kills);
  player.set("arena-best-streak", std::max(kills, player.number("arena-best-streak")));
  const char* const scores = won ? "Score_Reward_of_PVP_SCORE_WIN" : "Score_Reward_of_PVP_SCORE_FAIL";
  // A lost qualifier is multiplied by 0, and friends add nothing to a defeat, so the player's
  // score stays at 0 and he has not joined yet.
  const int points = type == Qualifier ? won * configNumber(scores, "2") : configNumber(scores, text(type));
  const int fromFriends = won ? cheers(call) : 0;
  // The first victory brings 4, the fifth in a row and later ones 8, a defeat 1.
  const long long honour = won ? 3 + std::min(5ll, kills) : 1;
  player.add("arena-score", points + fromFriends);
  player.add("honour", honour);
  player.set("arena-result", Fields{text(points), text(fromFriends), text(honour)});
  return kills;
}

// Each step of a streak pays once.
static std::vector<Reward> rewardForStreak(long long kills) {
  for (auto& [id, row] : table("pvp_score"))
    if (row.number("tab") == Kills && row.number("count") == kills) return readRewards(row.text("rewards"));
  return {};
}

// The request is the kind of rival, the rival, the team, six places and two pets.
static Fields fight(Call& call) {
  enum { AskedType, Rival, Team, Heroes, Pets = Heroes + 6, End = Pets + 2 };
  const std::string notNow = "2", badTeam = "5";
  Player& player = *call.player;
  if (player.number("level") < configNumber("Config_of_PVP_Score_Match", "limit_grade")) return {notNow};
  const std::string rival = call.field(Rival);
  // Comes before the checks on the rival, because the first run has emptied the list and the same
  // request would now be refused.
  if (const Fields before = player.lostFight("arena-fight", rival); !before.empty()) return before;
  // A season that has ended meanwhile leaves him the rival whom he has chosen.
  const int asked = std::atoi(call.field(AskedType).c_str());
  if (asked < Strong || asked > Qualifier) return {notNow};
  if (!std::ranges::count(player.list(listOf(Type(asked))), rival)) return {notNow};
  // The list is checked by what he asked, but points go by what he is now: if the season ended
  // after he chose a strong rival, the fight counts as a qualifier.
  const Type type = typeFor(player, call.field(AskedType));
  auto team = combat::chosenTeam(player, call.fields(Heroes, Pets), call.fields(Pets, End));
  if (team.fault) return {badTeam};
  // The last check, so that no refusal above costs energy.
  if (!payEnergy(player)) return {notNow};

  if (const Row* bonus = findRow("pvp_score_buff", player.text("arena-bonus"))) strengthen(team.lineUp, *bonus);
  player.set("arena-bonus", 0);
  // Forgets the draw as well as the bonus; otherwise the next draw would be answered with the old
  // one, which is used up.
  player.set("arena-bonus-drawn", Fields());
  player.set(listOf(Type(asked)), Fields());
  const auto battle = combat::battle(player, {.kind = combat::Arena,
                                              .red = team.lineUp,
                                              .blue = {combat::keptTeam(call.world->player(rival), combat::Arena)}});
  const long long kills = book(call, type, battle.won);
  const auto rewards = rewardForStreak(kills);
  give(call, rewards);
  did(call, "arena fought");
  for (auto deed : {"arena fight won", "rival beaten"})
    if (battle.won) did(call, deed);
  constexpr std::size_t energy = 4;
  Fields answer = {"0", "0", "0", "0", "0", text(kills), text(rewards.size())};
  append(answer, rewards, false);
  answer = joined(answer, combat::inPieces(battle.record));
  player.keepAnswer("arena-fight", rival, answer); // which costs nothing the second time
  answer[energy] = config("Consume_of_Vigor_PVP");
  return answer;
}

// The fight was booked when it was fought; this reports the result and drops the kept answer, so
// that the same rival can be fought anew. Asking twice tells the same and adds nothing.
static Fields settle(Call& call) {
  call.player->set("arena-fight", Fields());
  return joined(joined({"0"}, call.player->list("arena-result")), Fields(3, "0"));
}

// Without extern, a const at namespace scope is visible in its own file only, and gameCommands
// could not link to the table.
extern const Commands arenaCommands = {{205, drawBonus},   {206, tellStanding}, {207, tellRanking}, {208, offerRivals},
                                       {210, offerOthers}, {211, fight},        {212, settle}};

} // namespace server
