// The world boss, whom everybody on the server fights together, at the times that the configuration names. When one has
// fallen, the next one comes. What the inhabitants do is reckoned when somebody asks.
#include "shell/server/features/world_boss.h"

#include "shell/server/battle/requests.h"
#include "shell/server/features/tasks.h"
#include "shell/server/tables.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <random>

namespace server {

static constexpr int pause = 120;       // between two battles of a player
static constexpr int plainRevival = 20; // diamonds for a battle before that is over,
static constexpr int superRevival = 50; // and with stronger heroes
static constexpr int countingTime = 60; // from the end until the rewards

enum Attacks { Began, InEvent, Boss, OnBoss }; // of a player

// The calendar, as "20:30-21:00".

enum End { Comes, Goes };
static std::vector<When> times(End end) {
  std::vector<When> times;
  for (auto& time : split(config("Boss_Time"), ',')) {
    const Fields clock = split(split(time, '-').at(end), ':');
    times.push_back(dailyAt(std::atoi(clock.at(0).c_str()), std::atoi(clock.at(1).c_str())));
  }
  return times;
}
static long long next(End end, long long after) {
  long long first = never;
  for (auto& time : times(end)) first = std::min(first, time(after));
  return first;
}
static long long lastBeginning() {
  long long began = 0;
  for (auto& time : times(Comes)) began = std::max(began, last(time));
  return began;
}

// The inhabitants come when they like, and strike again after a while. The event alone tells who does what when.

struct Blow {
  long long time;
  std::string who;
  long long damage;
};
static std::vector<Blow> blows(World& world, long long began, long long after, long long until) {
  std::vector<Blow> blows;
  const int level = configNumber("Boss_Parameter", "check_lv");
  for (auto& person : world.people()) {
    if (!person.isInhabitant || person.level < level) continue;
    std::minstd_rand numbers(unsigned(std::hash<std::string>()(person.id + " " + text(began)))); // quickly made
    const auto between = [&](double low, double high) {
      return low + (high - low) * double(numbers()) / double(std::minstd_rand::max());
    };
    if (between(0, 1) < .3) continue; // has no time today
    const double pace = between(pause * 1.1, pause * 2.5);
    for (double at = double(began) + between(5, 600); at <= double(until); at += pace) {
      const double damage = std::pow(double(person.power), 1.5) * between(.12, .28); // as battles bring
      if (at > double(after)) blows.push_back({(long long)at, person.id, std::max(1LL, (long long)damage)});
    }
  }
  std::ranges::sort(blows, {}, &Blow::time);
  return blows;
}

// The event.

static Fields bosses() { return split(config("Boss_Monsters_Group"), ','); } // their stages
static const Row& bossOf(std::size_t number) { return rowOf("boss_info", bosses().at(number)); }

static double healthLeft(const Record& event) { // of 1
  return double(event.number("health")) / double(std::max(1LL, event.number("most-health")));
}

// Each is a little stronger than the one before. The last one only falls when players help.
static void bringBoss(Record& event, World& world) {
  static constexpr double shares[] = {.18, .24, .3, .36};
  const long long began = event.number("began");
  long long power = 0;
  for (auto& blow : blows(world, began, began, next(Goes, began))) power += blow.damage;
  const auto number = std::min(std::size_t(event.number("fallen")), std::size(shares) - 1);
  const std::string all = text(std::max(1LL, (long long)(double(power) * shares[number])));
  for (auto name : {"health", "most-health"}) event.set(name, all);
}

// Whether the blow has slain him. What goes beyond his health does not count.
static bool strike(Record& event, World& world, const std::string& who, long long damage, long long when) {
  damage = std::min(damage, event.number("health"));
  constexpr long long most = std::numeric_limits<int>::max();
  event.setNumberOf("damage", who, int(std::min(most, event.numberOf("damage", who) + damage)));
  event.add("health", -damage);
  if (event.number("health") > 0) return false;
  event.change("killers").push_back(who);
  event.add("fallen", 1);
  if (std::size_t(event.number("fallen")) < bosses().size()) bringBoss(event, world);
  else event.set("ended", when);
  return true;
}

static void count(Call& call, Record& event);
static void countLater(Call& call, const Record& event);

// The event as it stands now.
static Record& eventNow(Call& call) {
  Record& event = call.world->shared("world-boss");
  if (const long long began = lastBeginning(); event.number("began") != began) {
    if (event.number("began")) count(call, event);
    for (auto name : {"ended", "counted", "fallen"}) event.set(name, 0);
    for (auto name : {"killers", "damage"}) event.set(name, Fields());
    for (auto name : {"began", "reckoned"}) event.set(name, began);
    bringBoss(event, *call.world);
  }
  if (event.number("ended")) return event;
  const long long end = next(Goes, event.number("began")), until = std::min(now(), end);
  if (event.number("reckoned") < until) {
    for (auto& blow : blows(*call.world, event.number("began"), event.number("reckoned"), until)) {
      strike(event, *call.world, blow.who, blow.damage, blow.time);
      if (event.number("ended")) break;
    }
    event.set("reckoned", until);
  }
  if (!event.number("ended") && now() >= end) event.set("ended", end);
  if (event.number("ended")) countLater(call, event);
  return event;
}
static bool isOpen(const Record& event) { return !event.number("ended"); }

static long long secondsLeft(const Record& event) {
  return (isOpen(event) ? next(Goes, event.number("began")) : next(Comes, now())) - now();
}

struct Place {
  std::string who;
  long long damage;
};
static std::vector<Place> ranking(const Record& event) {
  std::vector<Place> ranking;
  const Fields& damage = event.list("damage");
  for (std::size_t i = 0; i + 1 < damage.size(); i += 2)
    ranking.push_back({damage[i], std::atoll(damage[i + 1].c_str())});
  std::ranges::stable_sort(ranking, std::ranges::greater(), &Place::damage);
  return ranking;
}
static int placeOf(const std::vector<Place>& ranking, const std::string& who) {
  const auto found = std::ranges::find(ranking, who, &Place::who);
  return found == ranking.end() ? 0 : int(found - ranking.begin()) + 1;
}

long long bossDamage(Call& call, const std::string& id) { return eventNow(call).numberOf("damage", id); }

// Rewards.

static int coinsFor(long long damage) { return int(std::min(50000LL, 200 + damage / 100)); }

// The player's battle is open from its beginning until somebody hears what it has brought: he himself at its end, or
// his mailbox. The value "boss-battle" alone tells that.
enum Battle { Stage, Slain, Coins, Rewards };

// Closes it, and keeps the answer for who asks at its end.
static std::vector<Reward> takeSpoils(Call& call) {
  Player& player = *call.player;
  const Fields battle = player.list("boss-battle");
  if (battle.empty()) return {};
  const Record& event = eventNow(call);
  const std::string id = player.text("user-id");
  auto rewards = Reward::read(battle, Rewards);
  Fields answer = {"0",
                   text(isOpen(event)),
                   text(secondsLeft(event)),
                   rowOf("boss_info", battle[Stage]).text("monster"),
                   battle[Slain],
                   text(placeOf(ranking(event), id)),
                   player.list("boss-attacks").at(InEvent),
                   battle[Coins],
                   text(event.numberOf("damage", id))};
  append(answer, rewards, false);
  player.keepAnswer("boss-result", "", answer);
  for (auto over : {"boss-battle", "boss-battle-record"}) player.set(over, Fields());
  rewards.push_back({Reward::Coins, "0", std::atoi(battle[Coins].c_str())});
  return rewards;
}
static void mailSpoils(Call& call) {
  if (const auto rewards = takeSpoils(call); !rewards.empty()) sendReward(call, *call.player, "600401", rewards);
}

static constexpr long head = 4; // of a report, before its rewards

// For all players who took part. Who is there is told that his report is ready; others find a letter.
static void count(Call& call, Record& event) {
  constexpr int reportIsReady = 7;
  if (event.number("counted")) return;
  event.set("counted", 1);
  const auto places = ranking(event);
  for (Player* player : call.players()) {
    const auto write = [&](const Fields& rewards) { sendReward(call, *player, "600401", Reward::read(rewards, 0)); };
    const Fields old = player->list("boss-report"); // which he has never asked for
    if (!old.empty()) write({old.begin() + head, old.end()});
    player->set("boss-report", Fields());

    const std::string id = player->text("user-id");
    const int place = placeOf(places, id);
    if (!place) continue;
    const long long damage = places[std::size_t(place) - 1].damage;
    const auto own = readAwards("1/" + text(coinsFor(damage)) + "/8/" + text(std::min(20LL, 1 + damage / 50000)));
    Fields report = {text(place), player->list("boss-attacks").at(InEvent), text(damage), text(std::ssize(own))};
    append(report, own, true);
    append(report, readAwards(config("Top10_Award_Txt", text(place))), true);
    player->set("boss-rewards", Fields(report.begin() + head, report.end()));
    if (call.isHere(*player)) {
      player->set("boss-report", report);
      call.tell(id, 9, {text(reportIsReady)});
    } else write(player->list("boss-rewards"));
  }
}
static bool isCounted(Call& call, Record& event) {
  if (!isOpen(event) && now() >= event.number("ended") + countingTime) count(call, event);
  return event.number("counted");
}

static long long nextCounting(long long after) { return next(Goes, after - countingTime) + countingTime; }
// An event that no player has seen can wait until somebody asks.
static const Moment counts(nextCounting, [](Call& call) {
  if (call.world->shared("world-boss").number("began") == lastBeginning()) isCounted(call, eventNow(call));
});

// When the last boss has fallen, nobody waits for the hour.
static void countLater(Call& call, const Record& event) {
  call.world->later(event.number("ended") + countingTime, [](Call& call) { isCounted(call, eventNow(call)); });
}

// Commands.

// Who was away when his battle ended sees it again, as long as the same boss stands there; later he finds a letter.
std::string bossBattleLeft(Call& call) {
  const std::string stage = call.player->text("boss-battle");
  if (!call.player->mayHaveMissed("boss-battle-record")) return "";
  const Record& event = eventNow(call);
  if (isOpen(event) && stage == bosses().at(std::size_t(event.number("fallen")))) return stage;
  const bool mayStillWatch = now() < call.player->number("boss-ready"); // when only his line has broken
  if (!mayStillWatch) mailSpoils(call);
  return "";
}

static Fields tellActivity(Call& call) {
  const Record& event = eventNow(call);
  bossBattleLeft(call);
  return {"0", text(isOpen(event)), text(secondsLeft(event))};
}

static Fields tellEvent(Call& call) {
  constexpr int interval = 5;
  const Record& event = eventNow(call);
  bossBattleLeft(call);
  const auto number = std::min(std::size_t(event.number("fallen")), bosses().size() - 1);
  return {"0",
          text(isOpen(event)),
          text(std::ssize(event.list("damage")) / 2),
          bosses()[number],
          text(std::ssize(bosses()) ? (long long)(number) + 1 : 0),
          std::to_string(healthLeft(event)),
          text(std::max(0LL, call.player->number("boss-ready") - now())),
          text(interval),
          text(plainRevival),
          text(superRevival)};
}

// Rank or boss, number, name, hero, breakthroughs, experience and damage.
static void tell(Fields& answer, World& world, const std::string& first, const Place& place) {
  const Person person = world.person(place.who);
  for (auto& field : {first, place.who, person.name, person.hero, text(person.breakthroughs), text(person.experience),
                      text(place.damage)})
    answer.push_back(field);
}

static Fields tellRanking(Call& call) {
  constexpr int shown = 20; // and the player himself
  Record& event = eventNow(call);
  if (!isOpen(event) && !isCounted(call, event))
    return {"1", text(std::max(0LL, event.number("ended") + countingTime - now()))};
  const auto places = ranking(event);
  const Fields& killers = event.list("killers");
  Fields answer = {"0", text(std::ssize(places)), text(std::ssize(killers))};
  for (std::size_t i = 0; i < killers.size(); i++)
    tell(answer, *call.world, bossOf(i).text("monster"), {killers[i], event.numberOf("damage", killers[i])});
  for (int place = 1; place <= std::ssize(places); place++) {
    const Place& one = places[std::size_t(place) - 1];
    if (place <= shown || one.who == call.player->text("user-id")) tell(answer, *call.world, text(place), one);
  }
  return answer;
}

// The first time it brings the rewards; later it only tells of them, and is read by its length.
static Fields tellReport(Call& call) {
  Player& player = *call.player;
  Record& event = eventNow(call);
  isCounted(call, event);
  constexpr int soon = 120; // after the push; later he only looks at the ranking
  if (now() < event.number("ended") + countingTime + soon)
    if (const Fields before = player.lostAnswer("boss-report-told"); !before.empty()) return before;
  const Fields report = player.list("boss-report");
  const bool isNew = !report.empty();
  Fields answer = {"0"};
  if (isNew) {
    append(answer, {report.begin(), report.begin() + head});
    player.set("boss-report", Fields());
  } else answer.push_back("0");
  const bool tookPart = player.list("boss-attacks").at(Began) == event.text("began");
  const auto rewards = isNew || tookPart ? Reward::read(player.list("boss-rewards"), 0) : std::vector<Reward>();
  append(answer, rewards, false);
  if (!isNew) return answer;
  give(call, rewards);
  return player.keepAnswer("boss-report-told", "", answer);
}

// Battles.

static const std::string done = "0";

// Who does not wait until his heroes have rested pays, with diamonds.
enum Revival { None, Plain, Super };
static std::string payFor(Revival revival, Player& player) {
  const std::string noDiamonds = "6", notNow = "8";
  const bool rests = player.number("boss-ready") > now();
  if (rests && revival != Plain && revival != Super) return notNow;
  return player.pay("diamonds", revival == Super ? superRevival : rests ? plainRevival : 0) ? done : noDiamonds;
}
static void strengthen(combat::LineUp& team) {
  const double stronger = std::atof(config("Boss_Parameter", "attribute_bonus").c_str());
  for (auto& fighter : team.cards)
    for (double* value : {&fighter.strength.health, &fighter.strength.damage}) *value *= stronger;
}

// The result is how often he has fought the boss who stands there.
static std::string countAttack(Player& player, const Record& event) {
  Fields& attacks = player.change("boss-attacks");
  if (attacks.at(Began) != event.text("began")) attacks = {event.text("began"), "0", "0", "0"};
  if (attacks[Boss] != event.text("fallen")) attacks[OnBoss] = "0";
  attacks[Boss] = event.text("fallen");
  for (auto which : {InEvent, OnBoss}) attacks[which] = text(std::atoll(attacks[which].c_str()) + 1);
  return attacks[OnBoss];
}

static void keepSpoils(Player& player, std::size_t boss, bool slain, long long damage) {
  auto rewards = readAwards(slain ? config("Kill_Award_Txt", bosses().at(boss)) : "8/2"); // or some souls
  const int coins = coinsFor(damage) + takeCoins(rewards);
  Fields battle = {bosses().at(boss), text(slain), text(coins)};
  append(battle, rewards, true);
  player.set("boss-battle", battle);
}

// The request is the stage, the team, six places, the pets, the time, and how he has come back to life.
static Fields start(Call& call) {
  constexpr std::size_t firstHero = 2, firstPet = 8, atEnd = 2;
  const std::string notOpen = "1", over = "2", tooHeavy = "5", noTeam = "13";
  Player& player = *call.player;
  if (const Fields left = player.lostAnswer("boss-battle-record", call.field(0)); !left.empty()) return left;
  Record& event = eventNow(call);
  if (player.number("level") < configNumber("Boss_Parameter", "check_lv")) return {notOpen};
  if (!isOpen(event)) return {over};
  if (call.request.size() < firstPet + atEnd) return {noTeam};
  auto team =
      combat::chosenTeam(player, call.fields(firstHero, firstPet), call.fields(firstPet, call.request.size() - atEnd));
  if (team.fault) return {team.fault == combat::Team::TooLittleLeadership ? tooHeavy : refusalOf(team.fault)};
  const auto revival = Revival(std::atoi(call.request.back().c_str()));
  if (auto why = payFor(revival, player); why != done) return {why};
  if (revival == Super) strengthen(team.lineUp);

  const auto boss = std::size_t(event.number("fallen"));
  const std::string stage = bosses().at(boss);
  auto waves = combat::enemies(stage);
  waves.back().cards.back().strength.health = double(event.number("health"));
  const Fields before = {done, text(bosses().size()), text(boss + 1), std::to_string(healthLeft(event)),
                         countAttack(player, event)};
  const auto result = combat::battle(player, {.kind = combat::WorldBoss,
                                              .stage = std::atoi(stage.c_str()),
                                              .red = std::move(team.lineUp),
                                              .blue = std::move(waves)});
  mailSpoils(call); // of a battle whose end he never saw
  // His blows count from now on, whatever becomes of the line while he watches.
  const bool slain = strike(event, *call.world, player.text("user-id"), result.damage, now());
  if (!isOpen(event)) countLater(call, event);
  keepSpoils(player, boss, slain, result.damage);
  player.set("boss-ready", now() + pause);
  return player.keepAnswer("boss-battle-record", stage, joined(before, combat::inPieces(result.record)));
}

// The request is the stage and the time.
static Fields finish(Call& call) {
  Player& player = *call.player;
  if (const auto rewards = takeSpoils(call); !rewards.empty()) {
    give(call, rewards);
    player.set("boss-ready", now() + pause);
  }
  return player.answerTo("boss-result", "", {"1"});
}

extern const Commands worldBossCommands = {{161, tellActivity}, {162, tellEvent}, {163, tellRanking},
                                           {164, start},        {165, finish},    {168, tellReport}};

} // namespace server
