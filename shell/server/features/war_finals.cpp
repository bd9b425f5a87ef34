/*
 * Works out a knockout of 64 fighters over six days, on demand: constructing WarFinals fights
 * every fight whose end has passed, and the results can then be read. The record keeps the first
 * list of fighters, a string of results for each pair and day, and a count of fights done; pairs()
 * replays these to find who meets whom. The last day sets the champion and then hands out rewards,
 * and a champion in the record stops further work. A timer does the same at the end of a day if
 * some player is concerned.
 */
#include "shell/server/features/war_finals.h"

#include "shell/server/battle/requests.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/mail.h"
#include "shell/server/features/tasks.h"

#include <algorithm>
#include <ranges>

namespace server {

static constexpr std::size_t lastFighters = 64;
static constexpr int heroes = 5, winsInGroups = 3; // who has them is in the finals
static constexpr int days = WarMonth::days, fightsADay = WarMonth::fights;

// Teams.

// Those of a team who have not gone since.
static Fields stillThere(const Player& player, Fields team) {
  for (std::size_t i = 0; i < team.size(); i++) {
    // Places are told apart by position: entries 0 to 4 are heroes, entry 5 is the first pet. A
    // locked pet place must stay "-1" here, since a plain "0" would make it look free.
    const bool pet = i >= heroes, locked = pet && player.list("team-pets-1").at(i - heroes) == "-1";
    const bool there = pet ? std::ranges::count(player.list("pets"), team[i]) : !findCard(player, team[i]).empty();
    if (!there) team[i] = locked ? "-1" : "0";
  }
  return team;
}

Fields warTeam(const Player& player) {
  const Fields chosen = stillThere(player, player.list("war-team"));
  // One remaining hero is enough to keep the chosen team; with none, the other team stands in,
  // even if pets are left.
  if (std::ranges::any_of(chosen | std::views::take(heroes), [](auto& id) { return id != "0"; })) return chosen;
  const std::string& kept = player.list("team-of-mode").at(1); // the one that fights other players
  Fields team = player.list("places-" + kept);
  // Exactly five heroes have to precede the pets, because stillThere and warLineUp split the list
  // at that index.
  team.resize(heroes);
  const Fields& pets = player.list("team-pets-" + kept);
  append(team, pets);
  return stillThere(player, team);
}

combat::LineUp warLineUp(const Player& player) {
  const Fields team = warTeam(player);
  return combat::lineUp(player, Fields(team.begin(), team.begin() + heroes), Fields(team.begin() + heroes, team.end()));
}

int warServerOf(Call& call, const Person& person) {
  constexpr int servers = 3;
  // Spreads inhabitants by id, so that 7 gives 7 % 3 + 1 = 2 each time.
  if (person.isInhabitant) return int(std::atoll(person.id.c_str()) % servers) + 1;
  return !person.id.empty() && call.world->player(person.id).number("veteran") ? 2 : 1;
}

// Pairs.

int WarFinals::Pair::wins(int member) const {
  // With "a" member 0 has -1 and member 1 the full 3, with "b" the reverse, so winner() needs no
  // case of its own for an absence.
  if (fights == "a" || fights == "b") return (fights == "a") == (member == 0) ? gaveUp : enough;
  return int(std::ranges::count(fights, member ? '1' : '0'));
}
int WarFinals::Pair::winner() const { return wins(0) == enough ? 0 : wins(1) == enough ? 1 : -1; }

// Replays all rounds from the first list. Winners keep the order of their pairs, so pairs 1 and 2
// of one day supply pair 1 of the next, and 32 pairs on day 1 shrink to one on day 6. The swap has
// to come out the same on each replay, because the stored '0' and '1' refer to the sides after it.
std::vector<WarFinals::Pair> WarFinals::pairs(int day) const {
  Fields members = record_.list("fighters");
  std::vector<Pair> pairs;
  for (int round = 1; round <= day; round++) {
    pairs.clear();
    const Fields& fights = record_.list("fights-" + std::to_string(round));
    for (std::size_t i = 0; i + 1 < members.size(); i += 2) {
      Pair& pair = pairs.emplace_back(Pair{{members[i], members[i + 1]}, i / 2 < fights.size() ? fights[i / 2] : ""});
      // Players see themselves on the lower side.
      if (call_.world->person(pair.members[1]).isInhabitant) std::swap(pair.members[0], pair.members[1]);
    }
    members.clear();
    for (auto& pair : pairs)
      if (pair.winner() >= 0) members.push_back(pair.members[pair.winner()]);
    // Winners of a half-finished round would be paired wrongly, so later days get nothing; the day
    // asked for may itself have open pairs.
    if (members.size() < pairs.size() && round < day) return {}; // that round is still open
  }
  return pairs;
}

// The champion gets 0 as well, since no pair has him as its loser.
int WarFinals::lostOn(const std::string& id) const {
  if (!std::ranges::count(record_.list("fighters"), id)) return -1;
  for (int day = 1; day <= days; day++)
    for (auto& pair : pairs(day))
      if (const int member = pair.memberOf(id); member >= 0 && pair.winner() == 1 - member) return day;
  return 0;
}

// Day 2, pair 5 becomes 205. The month is not part of the name, which is why choose() first
// removes the fights of the war before.
static std::string recordOf(int day, int pair) { return "war-fight-" + std::to_string(day * 100 + pair); }

std::string WarFinals::fight(int day, int pair, int fight) const {
  if (day < 1 || day > days) return "";
  const auto all = pairs(day);
  if (pair < 1 || pair > std::ssize(all)) return "";
  const std::string& fights = all[std::size_t(pair - 1)].fights;
  // "a" and "b" are one character long and would otherwise pass for a pair with one fight.
  if (fight < 1 || fight > std::ssize(fights) || fights == "a" || fights == "b") return "";
  return call_.world->shared(recordOf(day, pair)).text("record-" + std::to_string(fight));
}

// The rounds.

WarFinals::WarFinals(Call& call, const WarMonth& month)
    : call_(call), month_(month), record_(call.world->shared("war-" + std::to_string(month.number))) {
  if (!month.row || now() < month.at("finals")) return;
  if (!champion().empty()) return;
  if (record_.list("fighters").empty()) {
    if (now() >= month.ends) {
      crown();
      return;
    }
    choose();
  }
  // The count runs over all days, up to 6 * 5 = 30: 7 means that day 2, fight 3 is next. It rises
  // only after fightOut and, on the fifth fight, endDay are through.
  for (int next; (next = int(record_.number("fought"))) < days * fightsADay; record_.add("fought", 1)) {
    const int day = next / fightsADay + 1, fight = next % fightsADay + 1;
    if (now() < month_.fightEnds(day, fight)) return;
    fightOut(day, fight);
    if (fight == fightsADay) endDay(day);
  }
}

// Of a month in which nobody has looked at the war, only its champion is known.
void WarFinals::crown() {
  constexpr int strongest = 5;
  const auto best = call_.world->ranking([](const Person& person) { return person.isInhabitant ? person.power : 0; });
  record_.set("champion", best.rows.at(std::size_t(dice(strongest))).person.id);
  // There is no list of fighters here, so lostOn gives -1 and whoever joined is paid for place 0.
  reward();
}

// Players who have won their way there, and the strongest of all others. Players stand in the first pairs, each against
// one of the others as long as there are any.
void WarFinals::choose() {
  for (int day = 1; day <= days; day++)
    for (int pair = 1; pair <= int(lastFighters) >> day; pair++) call_.world->remove(recordOf(day, pair));
  Fields players, fighters;
  for (Player* player : call_.players())
    if (player->number("war-month") == month_.number && !player->number("war-lost") &&
        std::stoi(player->list("war-wins").at(1)) >= winsInGroups)
      players.push_back(player->text("user-id"));
  const auto best = call_.world->ranking([](const Person& person) { return person.isInhabitant ? person.power : 0; });
  for (auto& row : best.rows) fighters.push_back(row.person.id);
  players.resize(std::min(players.size(), lastFighters));
  // If there are too few others, this fills up with empty ids, which fightOut treats as absent.
  fighters.resize(lastFighters - players.size());
  for (std::size_t i = fighters.size(); i > 1; i--) std::swap(fighters[i - 1], fighters[std::size_t(dice(int(i)))]);
  // Players go to indices 1, 3, 5, the lower side of the first pairs. With 40 players and 24
  // others, the first 24 meet one of the others each, and min() appends the remaining 16, who meet
  // among themselves.
  for (std::size_t i = 0; i < players.size(); i++)
    fighters.insert(fighters.begin() + long(std::min(2 * i + 1, fighters.size())), players[i]);
  record_.set("fighters", fighters);
}

// Each open pair gets one more digit or a final "a" or "b". After five calls for a day none is
// open, as three of five digits must be alike.
void WarFinals::fightOut(int day, int fight) {
  const auto all = pairs(day);
  Fields& fights = record_.change("fights-" + std::to_string(day));
  fights.resize(all.size());
  for (std::size_t i = 0; i < all.size(); i++) {
    if (all[i].winner() >= 0) continue;
    const std::string &upper = all[i].members[0], &lower = all[i].members[1];
    // Since pairs() puts a player on the lower side, an inhabitant there means that both are
    // inhabitants. Only they may stay away by chance, and only from the first fight.
    const bool amongThemselves = call_.world->person(lower).isInhabitant; // else nobody stays away without need
    const auto comes = [&](const std::string& id) {
      constexpr int oneIn = 40;
      if (id.empty() || (amongThemselves && fight == 1 && dice(oneIn) == 0)) return false;
      return !warLineUp(call_.world->player(id)).cards.empty();
    };
    // If neither would come, the upper one gives up first, so the lower one goes on and the next
    // round has no gap.
    if (const bool upperComes = comes(upper); !upperComes || !comes(lower)) {
      // This replaces earlier digits, so an absence decides the pair even at 2 to 0.
      fights[i] = upperComes ? "b" : "a";
      continue;
    }
    Player &red = call_.world->player(upper), &blue = call_.world->player(lower);
    combat::LineUp others = warLineUp(blue);
    combat::applyOdds(blue, others);
    const auto result =
        combat::battle(red, {.kind = combat::LastWar, .red = warLineUp(red), .blue = {std::move(others)}});
    fights[i] += result.won ? '0' : '1';
    call_.world->shared(recordOf(day, int(i) + 1)).set("record-" + std::to_string(fight), result.record);

    // The copy in all has the score from before this fight, so the pair is built anew to see
    // whether this fight decided it.
    const Pair pair{{upper, lower}, fights[i]};
    if (pair.winner() < 0) continue;
    const int left = int(lastFighters) >> (day - 1);
    for (int member : {0, 1})
      if (!call_.world->person(pair.members[member]).isInhabitant)
        tellOfBattle(call_, call_.world->player(pair.members[member]),
                     {.kind = BattleNews::WarRound,
                      .from = pair.members[1 - member],
                      .won = pair.winner() == member,
                      .round = day == days ? "Final" : "Top " + std::to_string(left),
                      .canRevenge = member == 1,
                      .record = result.record});
  }
}

// Who has backed somebody hears how it went.
void WarFinals::endDay(int day) {
  const auto all = pairs(day);
  for (Player* player : call_.players()) {
    if (player->number("war-month") != month_.number) continue;
    const Fields& predictions = player->list("war-predictions");
    // Predictions lie flat: a day, then the id backed for it.
    for (std::size_t i = 0; i + 1 < predictions.size(); i += 2) {
      if (predictions[i] != std::to_string(day)) continue;
      const auto pair = std::ranges::find_if(all, [&](auto& one) { return one.memberOf(predictions[i + 1]) >= 0; });
      if (pair == all.end()) continue;
      // Using winner() as an index relies on this being called after the day's fifth fight, when
      // no pair is open.
      const bool right = pair->members[pair->winner()] == predictions[i + 1];
      const std::string backed = call_.world->person(predictions[i + 1]).name;
      const std::string other = call_.world->person(pair->members[1 - pair->memberOf(predictions[i + 1])]).name;
      tellOfBattle(
          call_, *player,
          {.kind = BattleNews::WarPrediction,
           .from = right ? "You were right: " + backed + " has beaten " + other + ". Your reward is in your mail."
                         : "You backed " + backed + ", but " + other + " has won.",
           .won = right,
           .canRevenge = false});
      const std::string letter = "600902";
      if (right) sendReward(call_, *player, letter, readRewards(rowOf("task_info", letter).text("rewards")));
    }
  }
  if (day < days) return;
  // Has to be set before reward(), which looks up the champion's server.
  record_.set("champion", all.at(0).members[std::max(0, all[0].winner())]);
  reward();
}

// The rewards of a place, as the client lists them.
static std::vector<Reward> rewardsOf(int place) {
  std::vector<Reward> rewards;
  for (auto& [id, row] : table("across_bonus")) {
    if (place < row.number("first") || place > row.number("last")) continue;
    // The three columns share keys from 'a' on, and the first key without a kind ends the list.
    for (char key = 'a'; !entry(row.text("kinds"), {key}).empty(); key++)
      rewards.push_back({Reward::Kind(std::stoi(entry(row.text("kinds"), {key}))), entry(row.text("things"), {key}),
                         std::stoi(entry(row.text("captions"), {key}).substr(1))}); // such as x500
  }
  return rewards;
}

void WarFinals::reward() {
  const int champions = warServerOf(call_, call_.world->person(champion()));
  for (Player* player : call_.players()) {
    const std::string id = player->text("user-id");
    // Stands before the check below because the gift goes to all players of that server, whether
    // they joined or not.
    if (warServerOf(call_, call_.world->person(id)) == champions) player->set("server-gift", 1);
    if (player->number("war-month") != month_.number || !player->number("war-joined")) continue;
    // Losing on day 1 gives place 64 / 2 + 1 = 33, losing the final 64 / 64 + 1 = 2.
    const int lost = lostOn(id);
    sendReward(call_, *player, "600901",
               rewardsOf(lost < 0    ? 0
                         : lost == 0 ? 1
                                     : (int(lastFighters) >> lost) + 1)); // the first place that he shares
  }
}

// Fights are reckoned when somebody asks, and at the end of each day for those who take part or could ask.
static long long nextDayEnds(long long after) {
  for (long long time = after;;) {
    const WarMonth month(time);
    if (!month.row) return never;
    for (int day = 1; day <= WarMonth::days; day++)
      if (const long long end = month.fightEnds(day); end > after) return end;
    // The end of a month is the first second of the next, so the search moves on until a month has
    // no war.
    time = month.ends;
  }
}
static const Moment dayEnds(nextDayEnds, [](Call& call) {
  const WarMonth month;
  const auto isConcerned = [&](const Player* player) {
    return player->number("war-month") == month.number || call.isHere(*player);
  };
  // Making the object is enough, as its constructor fights what is due.
  if (std::ranges::any_of(call.players(), isConcerned)) WarFinals(call, month);
});

std::vector<WarChampion> warChampions(Call& call) {
  std::vector<WarChampion> champions;
  const long long since = call.world->shared("world").number("since");
  for (WarMonth month(since); month.begins <= now(); month = WarMonth(month.ends)) {
    // The row is tested first because fightEnds reads it. Skipped months use up no session number.
    if (!month.row || month.fightEnds(WarMonth::days) < since || month.fightEnds(WarMonth::days) > now()) continue;
    // This also finishes a past war that nobody has looked at, before its champion is read.
    const std::string champion = WarFinals(call, month).champion();
    champions.push_back({int(champions.size()) + 1, champion});
  }
  return champions;
}

} // namespace server
