// week [DAYS [PLAYERS]]: plays the first days of new players with the server's own commands, and prints what each day
// brings. Look at the table before a feature goes out: there should always be something to do next, never a wall of
// more than an evening, and nothing that makes the rest worthless. "pause" and "wall" are minutes of play, and those of
// the player who has it worst.
//
// A feature joins in as a habit: a function that does once what a player would do there, and a row of `habits`.
#include "shell/server/commands.h"
#include "shell/server/dice.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/hire.h"
#include "shell/server/server.h"
#include "shell/server/tables.h"
#include "shell/server/world/inhabitants.h"

#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <utility>

using namespace server;

namespace {

// From whom heroes learn, the better one last.
const Fields teachers = {"2022114", "2024114", "2026114"};

// A server that has just begun, for one player. Its people lend their heroes and fight in guilds.
struct Place {
  Place() {
    clockTo(0);
    std::filesystem::remove_all(folder);
    world = std::make_unique<World>(World::Host{ANSWERS, folder, fresh, accounts, [](auto&) { return true; }});
    accounts["Alba"] = std::make_unique<Player>("", firstValues(ANSWERS, Account::Newcomer));
  }
  ~Place() { std::filesystem::remove_all(folder); }
  void clockTo(double minutes) {
    static const long long evening = readMoment("2027-02-01 18:00") - machineTime();
    putClock(evening + (long long)(minutes * 60));
  }

  const Values fresh = firstValues(ANSWERS, Account::Veteran);
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("week-" + std::to_string(getpid())); // others may run beside it
  std::map<std::string, std::unique_ptr<Player>> accounts;
  std::unique_ptr<World> world;
};

// What a day has brought.
struct Day {
  double minutes = 0, level = 0, stages = 0, battles = 0, defeats = 0;
  double coins = 0, diamonds = 0, strongest = 0;
  // The longest time without a new stage: he was too weak, or too low in level, or had won them all.
  double pause = 0;
  std::pair<double, std::string> wall; // the longest time from a defeat to the victory, and on which stage
};

class Week {
public:
  explicit Week(const std::string& hero) {
    player_.set("user-id", 1000001);
    ask(3, {hero});
    player_.set("nickname", "Alba");
  }

  Day play(int day);

  // For habits.

  Fields ask(int command, const Fields& request) {
    Player* whose = &player_;
    Call call = callOf(request, whose);
    return gameCommands().at(command)(call);
  }
  bool succeeds(int command, const Fields& request) { return ask(command, request).at(0) == "0"; }
  const Player& player() const { return player_; }
  Fields team() const { return player_.list("team-" + player_.list("team-of-mode").at(0)); }
  bool leadsGuild() { return succeeds(387, {}); }
  int wars = 0, warsWon = 0; // of his guild

private:
  Call callOf(const Fields& request, Player*& whose) {
    return {.request = request,
            .player = whose,
            .account = {},
            .holder = [](auto&, auto&) { return ""; },
            .file = [](auto&) { return Fields{"0"}; },
            .pushes = {},
            .tell = [](auto&, int, auto&) {},
            .players = [this] { return std::vector{&player_}; },
            .world = place_.world.get(),
            .isHere = [](auto&) { return true; }};
  }
  struct Battle {
    bool fought = false, won = false;
  };
  Battle fight(const std::string& stage);
  std::string next(); // the stage to win; none while they wait for his level or strength
  void pass(double minutes);
  void improve();
  Fields withoutHelp() const;
  Fields withHelp(); // of the best hired hero, in place of the weakest one, who stays behind

  Place place_;
  Player& player_ = *place_.accounts.at("Alba");
  double time_ = 0;                       // in minutes
  double minutes_ = 0;                    // that he has played in all
  double wonAt_ = 0;                      // the last new stage
  std::map<std::string, double> lostAt_;  // stages that he has not won since
  std::map<std::string, double> hopesAt_; // the strength with which he tries them again
};

struct Habit {
  const char* door; // its key in the configuration, "" for what is always open
  bool (*does)(Week&);
  double minutes;
};

// Heroes who are better than those of the beginning wait for a place in the team.
bool waits(const std::string& hero) {
  return hero.starts_with("10") && rowOf("hero_info", hero).number("quality") >= 3;
}

// The teachers go to who has learned least, others whom nobody needs to the captain.
bool raise(Week& week) {
  const Fields team = week.team(), &cards = week.player().list("cards");
  Fields spare;
  for (std::size_t i = 0; i < cards.size(); i += CardWidth)
    if (!std::ranges::count(team, cards[i]) && !waits(cards[i + CardHero])) spare.push_back(cards[i]);
  if (spare.empty()) return false;
  spare.resize(std::min<std::size_t>(spare.size(), 6));
  Fields heroes = team;
  std::ranges::stable_sort(heroes, {}, [&](auto& id) { return cardLevel(findCard(week.player(), id)); });
  for (auto& hero : heroes) {
    Fields request{hero};
    request.insert(request.end(), spare.begin(), spare.end());
    if (week.succeeds(33, request)) return true;
  }
  return false;
}

bool dress(Week& week) {
  for (auto& id : week.team()) {
    const Fields card = findCard(week.player(), id);
    const auto place = std::find(card.begin() + CardItems, card.end(), "0");
    if (place == card.end()) continue;
    for (auto& piece : pieces(week.player())) {
      constexpr int equipment = 1;
      if (piece[PieceOwner] != "0" || rowOf("item_info", piece[PieceItem]).number("type") != equipment) continue;
      if (week.succeeds(36, {id, std::to_string(place - card.begin() - CardItems + 1), piece[PieceId], "1"}))
        return true;
    }
  }
  return false;
}

// What the heroes wear, as far as the coins go.
bool strengthen(Week& week) {
  for (auto& piece : pieces(week.player()))
    if (const int level = std::stoi(piece[PieceLevel]);
        piece[PieceOwner] != "0" && level < week.player().number("level"))
      if (week.succeeds(42, {piece[PieceId], "1", std::to_string(level + 1)})) return true;
  return false;
}

// What costs nothing, and what the coins and diamonds suffice for, once he no longer saves them for a guild.
bool draw(Week& week) {
  for (auto door : {"1", "2"})
    if (week.succeeds(366, {door})) return true;
  constexpr int saves = 12; // from this level on
  if (week.player().number("level") >= saves && !week.leadsGuild()) return false;
  for (auto& [id, lottery] : table("lottery_info"))
    if (week.succeeds(84, {id})) return true;
  return week.player().number("today-login-card") && week.succeeds(26, {});
}

// Who has learned all that he can leaves his place to a better hero, who learns from then on.
bool choose(Week& week) {
  const auto row = [&](auto& id) -> const Row& { return rowOf("hero_info", findCard(week.player(), id)[CardHero]); };
  const auto quality = [&](auto& id) { return row(id).number("quality"); };
  Fields team = week.team(), spare;
  const Fields& cards = week.player().list("cards");
  for (std::size_t i = 0; i < cards.size(); i += CardWidth)
    if (cards[i + CardHero].starts_with("10") && !std::ranges::count(team, cards[i])) spare.push_back(cards[i]);
  const auto best = std::ranges::max_element(spare, {}, quality);
  for (auto& id : team)
    if (best != spare.end() && quality(*best) > quality(id) &&
        cardLevel(findCard(week.player(), id)) >= row(id).number("levelLimit")) {
      id = *best;
      Fields request{week.player().list("team-of-mode").at(0)};
      request.insert(request.end(), team.begin(), team.end());
      return week.succeeds(30, request);
    }
  return false;
}

// With the equipment that the new form needs.
bool evolve(Week& week) {
  for (auto& id : week.team()) {
    const Fields card = findCard(week.player(), id);
    const Row* rule = findRow("hero_evolve", std::to_string(std::stoi(card[CardHero]) + 1));
    if (!rule || cardLevel(card) < rowOf("hero_info", card[CardHero]).number("levelLimit")) continue;
    Fields request{id};
    for (auto item : {"item1", "item2", "item3", "item4", "item5", "item6"})
      for (auto& piece : pieces(week.player()))
        if (piece[PieceItem] == rule->text(item) && (piece[PieceOwner] == "0" || piece[PieceOwner] == id)) {
          request.push_back(piece[PieceId]);
          break;
        }
    if (week.succeeds(35, request)) return true;
  }
  return false;
}

bool make(Week& week) {
  for (auto& [item, recipe] : table("item_combine")) {
    Fields request{item};
    bool complete = recipe.number("open");
    for (auto part : {"1", "2", "3", "4"}) {
      int missing = recipe.number(std::string("count") + part);
      for (auto& piece : pieces(week.player()))
        if (missing > 0 && piece[PieceItem] == recipe.text(std::string("material") + part) &&
            piece[PieceOwner] == "0") {
          request.push_back(piece[PieceId]);
          missing--;
        }
      complete = complete && missing <= 0;
    }
    if (complete && week.succeeds(32, request)) return true;
  }
  return false;
}

bool learn(Week& week) {
  for (auto& id : week.team())
    for (auto place : {"1", "2", "3", "4"})
      if (week.succeeds(34, {id, place})) return true;
  return false;
}

bool claimTasks(Week& week) {
  for (auto& [id, task] : table("task_info"))
    if (!week.player().numberOf("claimed-tasks", id) && week.succeeds(38, {id})) return true;
  return false;
}

// The heroes and equipment that honour buys, the dearest first.
bool spendHonour(Week& week) {
  std::string best;
  int most = 0;
  for (auto& [id, goods] : table("honour_exchange"))
    if (const int cost = goods.number("cost");
        cost > most && cost <= week.player().number("honour") && goods.number("type") != 6) {
      best = id;
      most = cost;
    }
  return !best.empty() && week.succeeds(243, {best});
}

// What is bought, sold or given away to make room for more.
bool sellPieces(Week& week) {
  Fields all;
  if (placesTaken(week.player()) + 5 < week.player().number("bag-limit")) return false;
  for (auto& piece : pieces(week.player()))
    if (piece[PieceOwner] == "0") all.push_back(piece[PieceId]);
  all.resize(std::min<std::size_t>(all.size(), 30));
  return !all.empty() && week.succeeds(39, all);
}

// Who has learned all he can needs no teachers any more.
bool sellHeroes(Week& week) {
  const Fields team = week.team(), &cards = week.player().list("cards");
  if (cards.size() / CardWidth + 5 < std::size_t(week.player().number("card-limit"))) return false;
  Fields spare;
  for (std::size_t i = 0; i < cards.size() && spare.size() < 30; i += CardWidth)
    if (!std::ranges::count(team, cards[i])) spare.push_back(cards[i]);
  return week.succeeds(31, spare);
}

// Against the middle one of rivals who are about as strong as he is, until his energy is used up.
bool fightInArena(Week& week) {
  enum { Type = 1, Middle = 7 + 2 * 9 };
  const Fields rivals = week.ask(208, {"1"});
  if (rivals.size() <= Middle) return false;
  Fields request{rivals[Type], rivals[Middle], "1"}, places = week.team();
  places.resize(8, "0"); // with those of pets
  request.insert(request.end(), places.begin(), places.end());
  return week.succeeds(211, request);
}

// From gate to gate in the fairyland, until one of them is too strong for today.
bool explore(Week& week) {
  for (auto bag : {"1", "2", "3"})
    while (week.succeeds(413, {bag})) {}
  const int stage = configNumber("SecretPlace_Stageid") + int(week.player().number("fairyland-gate"));
  Fields request = week.team();
  request.resize(6, "0");
  request.insert(request.begin(), {std::to_string(stage), "1"});
  request.insert(request.end(), {"0", "0", "0"});
  return week.succeeds(409, request) && week.ask(410, {}).at(1) == "1";
}

// Up the tower, floor by floor, until all heroes have fallen. He takes what lies on the way.
bool climb(Week& week) {
  week.ask(192, {"1"}); // the blessing of the day
  Fields request = week.team();
  request.resize(12, "0");
  request.push_back("0");
  if (!week.succeeds(184, request)) return false;
  const bool won = week.ask(185, {"0"}).back() != "0";
  week.ask(186, {"0"});
  return won;
}

// With a guild of his own, which takes everybody in. Each day it goes to war with one of its neighbours.
bool leadGuild(Week& week) {
  enum { Kind, Number, Won = 5, Width = 13, Application = 1, Report = 6 };
  enum { Target = 3, Neighbours = 6, Next = 5 };
  if (!week.leadsGuild() && !week.succeeds(381, {"Night Owls", ""})) return false;
  const Fields letters = week.ask(384, {"1"});
  for (std::size_t at = 1; at + Width <= letters.size(); at += Width) {
    const int kind = std::stoi(letters[at + Kind]);
    if (kind == Application) week.ask(385, {"1", letters[at + Number]});
    if (kind != Report) continue;
    week.wars++;
    week.warsWon += letters[at + Won] == "1";
    week.ask(400, {letters[at + Number]});
  }
  const Fields page = week.ask(386, {});
  if (page.at(Target) == "0" && page.size() > Neighbours)
    week.ask(423, {page[Neighbours + Next * std::size_t(dice(int((page.size() - Neighbours) / Next)))]});
  Fields team = week.team();
  team.resize(7, "0");
  return week.succeeds(422, team);
}

const Habit habits[] = {
    {"", claimTasks, .2},
    {"", sellPieces, .5},
    {"Config_of_Guild_Open", leadGuild, 1},
    {"Config_of_HeroUpgrade", raise, .5},
    {"Config_of_Item", dress, .3},
    {"Config_of_HeroSkill", learn, .3},
    {"Config_of_HeroEvolve", evolve, 1},
    {"Config_of_ItemCombine", make, .5},
    {"", sellHeroes, .5},
    {"Config_of_PVP_Score_Match", fightInArena, 1},
    {"Config_of_SecretPlace", explore, 1.5},
    {"", choose, .2},
    {"Config_of_LotteryList", draw, .3},
    {"", spendHonour, .3},
    {"Config_of_EquipStrengthen", strengthen, .1},
    {"Config_of_PushTower", climb, .5},
};

int levelOf(const std::string& door) { return door.empty() ? 0 : configNumber(door, "limit_grade"); }

void Week::pass(double minutes) {
  const long long before = now();
  minutes_ += minutes;
  place_.clockTo(time_ += minutes);
  const Fields nothing;
  Player* nobody = nullptr;
  Call call = callOf(nothing, nobody);
  passMoments(before, now(), call);
  place_.world->passPlans(call);
}

std::string Week::next() {
  for (auto progress : {"stage", "challenge-stage"})
    if (const std::string stage = player_.text(progress); !stage.ends_with("00") &&
                                                          !player_.numberOf("stage-stars", stage) &&
                                                          double(powerOf(player_)) >= hopesAt_[stage])
      return stage;
  return "";
}

Fields Week::withoutHelp() const {
  Fields places = team();
  places.resize(6, "0");
  return places;
}

Fields Week::withHelp() {
  ask(23, {"0"});
  Fields places = withoutHelp();
  std::string best;
  long long most = 0; // strength has its price
  for (auto& field : player_.list("heroes-for-hire"))
    if (const long long fee = hireFee(player_, {field}); fee > most && fee <= player_.number("coins")) {
      best = field;
      most = fee;
    }
  if (best.empty()) return places;
  const auto level = [&](auto& id) { return id == "0" ? 0 : cardLevel(findCard(player_, id)); };
  auto weakest = std::ranges::min_element(places.begin(), places.end() - 1, {}, level);
  places.back() = std::exchange(*weakest, best);
  return places;
}

Week::Battle Week::fight(const std::string& stage) {
  for (auto& teacher : teachers) ask(234, {stage, "4", teacher}); // he hopes for one, if there is any
  const Fields places = lostAt_.contains(stage) ? withHelp() : withoutHelp();
  Fields request{stage, "1"};
  request.insert(request.end(), places.begin(), places.end());
  request.insert(request.end(), {"0", "0"});
  if (!succeeds(55, request)) return {};
  pass(1.5);
  const int stars = std::stoi(ask(56, {stage, "0"}).at(2));
  return {true, stars > 0};
}

void Week::improve() {
  for (auto& [door, does, minutes] : habits)
    while (player_.number("level") >= levelOf(door) && does(*this)) pass(minutes);
}

// One evening first, then three times a day, until the vigour is used up or he has enough. Who has lost practises where
// he can win, until he is stronger or comes back.
Day Week::play(int number) {
  Day day;
  const double before = minutes_;
  const auto stands = [&] {
    day.pause = std::max(day.pause, minutes_ - wonAt_);
    for (auto& [stage, since] : lostAt_) day.wall = std::max(day.wall, {minutes_ - since, stage});
  };
  const int visits = number == 0 ? 1 : 3;
  for (int visit = 0; visit < visits; visit++) {
    const double enough = minutes_ + (number == 0 ? 180 : 60);
    std::string tooHard = "2"; // to practise, this stage and all behind it, and the elite ones
    hopesAt_.clear();
    for (bool goesOn = true; goesOn && minutes_ < enough;) {
      player_.startDay();
      ask(10, {});
      improve();
      std::string stage = next();
      const bool isNew = !stage.empty();
      if (!isNew) {
        for (auto& [serial, boss] : table("boss_info"))
          if (serial < tooHard && player_.numberOf("stage-stars", serial) &&
              std::ranges::count(teachers, boss.text("drop3")))
            stage = serial;
        if (stage.empty()) stage = "100101";
      }
      const auto battle = fight(stage);
      goesOn = battle.fought;
      if (!goesOn) break;
      day.battles++;
      if (!isNew && !battle.won) tooHard = stage;
      day.defeats += !battle.won;
      if (isNew && battle.won) {
        day.stages++;
        stands();
        wonAt_ = minutes_;
        lostAt_.erase(stage);
      } else if (isNew) {
        hopesAt_[stage] = 1.04 * double(powerOf(player_));
        lostAt_.emplace(stage, minutes_);
      }
    }
    const double played = minutes_;
    pass(visit + 1 < visits ? 6 * 60 : 11 * 60); // comes back later
    minutes_ = played;
  }
  day.minutes = minutes_ - before;
  stands();
  day.level = double(player_.number("level"));
  day.coins = double(player_.number("coins"));
  day.diamonds = double(player_.number("diamonds"));
  for (auto& id : team()) day.strongest = std::max(day.strongest, double(cardLevel(findCard(player_, id))));
  return day;
}

void printDay(std::size_t number, const Day& day, const std::string& doors) {
  std::printf("%3zu %4.0f %4.1f  %4.1f %5.0f %4.0f  %4.0f %4.0f %6s  %4.0f %6.0f %5.0f  %s\n", number, day.minutes,
              day.level, day.stages, day.battles, day.defeats, day.pause, day.wall.first, day.wall.second.c_str(),
              day.strongest, day.coins, day.diamonds, doors.c_str());
}

// The doors that open between two levels.
std::string doorsBetween(double before, double now) {
  std::string doors;
  for (auto& [key, row] : table("base_config"))
    if (const int level = levelOf(key); key.starts_with("Config_of_") && level > before && level <= now)
      doors += (doors.empty() ? "" : " ") + key.substr(sizeof "Config_of_" - 1) + ":" + std::to_string(level);
  return doors;
}

} // namespace

int main(int count, char** arguments) {
  const int days = count > 1 ? std::atoi(arguments[1]) : 7, players = count > 2 ? std::atoi(arguments[2]) : 5;
  stopClock();
  for (const std::string hero : {"1006113", "1047123", "1038133"}) {
    std::vector<Day> all(std::size_t(std::max(days, 0)));
    int wars = 0, warsWon = 0;
    for (int i = 0; i < players; i++) {
      Week week(hero);
      for (int number = 0; number < days; number++) {
        const Day now = week.play(number);
        Day& day = all[std::size_t(number)];
        for (auto value : {&Day::minutes, &Day::level, &Day::stages, &Day::battles, &Day::defeats, &Day::coins,
                           &Day::diamonds, &Day::strongest})
          day.*value += now.*value / players;
        day.pause = std::max(day.pause, now.pause); // a mean would hide the worst
        day.wall = std::max(day.wall, now.wall);
      }
      wars += week.wars;
      warsWon += week.warsWon;
    }
    std::printf("\n%s, whose guild has won %d of %d wars\n"
                "day  min level  new battles lost pause wall before hero  coins  dia.  new doors\n",
                rowOf("hero_info", hero).text("name").c_str(), warsWon, wars);
    for (std::size_t day = 0; day < all.size(); day++)
      printDay(day + 1, all[day], doorsBetween(day ? all[day - 1].level : 0, all[day].level));
  }
}
