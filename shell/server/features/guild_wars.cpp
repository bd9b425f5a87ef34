// The wars of guilds. Each day their leaders choose a neighbour, members send a team, and in the evening it is fought:
// one against one, and who wins stays for the next.
#include "shell/server/battle/requests.h"
#include "shell/server/features/guild.h"
#include "shell/server/tables.h"

#include <algorithm>
#include <cmath>

namespace server {

constexpr int usualFighters = 5, mostFighters = 10;
constexpr int contributionForJoining = 50, contributionForVictory = 20;
static const When warBegins = dailyAt(20);

int guildPlaces() { return mostFighters; }

// Lots decide anew each day, or a guild would always meet its neighbour's strongest.
static Fields filledUp(Fields fighters, Fields members) {
  std::erase_if(members, [&](auto& id) { return std::ranges::count(fighters, id); });
  std::ranges::sort(members, {}, [today = day()](auto& id) { return std::hash<std::string>()(today + " " + id); });
  for (std::size_t i = 0; i < members.size() && std::ssize(fighters) < usualFighters; i++)
    fighters.push_back(members[i]);
  return fighters;
}

// Players first; those who live here fill up what is left.
Fields guildFighters(World& world, const Record& guild) {
  if (guild.text("target") == "0") return guild.list("fighters");
  Fields members = guild.list("members");
  std::erase_if(members, [&](auto& id) { return !world.person(id).isInhabitant; });
  return filledUp(guild.list("fighters"), members);
}

// Neighbours.

static double strengthOf(World& world, const Record& guild) { // of its members, on average, and never 0
  double power = 1;
  for (auto& id : guild.list("members")) power += double(world.person(id).power);
  return power / double(guild.list("members").size());
}

void findNeighbours(World& world, Record& guild, const Fields& known) {
  constexpr std::size_t most = 6;
  constexpr double farAway = 1000;
  Fields& neighbours = guild.change("neighbours");
  std::erase_if(neighbours, [&](auto& id) { return !world.guild(id); });
  if (!world.guild(guild.text("target"))) guild.set("target", 0);
  if (neighbours.empty()) {
    const double own = strengthOf(world, guild);
    std::vector<std::pair<double, std::string>> others; // by how much stronger or weaker they are, and luck
    for (const Record* other : world.allShared("guild"))
      if (other != &guild)
        others.push_back({100 * std::abs(std::log(strengthOf(world, *other) / own)) + dice(10) +
                              farAway * double(std::ranges::count(known, other->text("id"))),
                          other->text("id")});
    std::ranges::sort(others);
    for (std::size_t i = 0; i < std::min(most, others.size()); i++) neighbours.push_back(others[i].second);
  }
  // Leaders who live here have chosen before anybody looks.
  if (guild.text("target") == "0" && !neighbours.empty() && world.person(guild.text("leader")).isInhabitant)
    guild.set("target", neighbours[std::size_t(dice(int(neighbours.size())))]);
}

Fields describeNeighbours(World& world, const Record& guild) {
  Fields answer;
  for (auto& id : guild.list("neighbours"))
    if (const Record* other = world.guild(id))
      for (auto& field :
           {other->text("id"), other->text("name"), other->text("level"), other->text("signet"), guildResource(*other)})
        answer.push_back(field);
  return answer;
}

static Fields findOthers(Call& call) {
  enum Refusal { Failed = 1, InNoGuild, NotAllowed = 4, TooFewDiamonds = 6 };
  Record* guild = ownGuild(call);
  if (!guild) return {text(InNoGuild)};
  if (!leads(call, *guild)) return {text(NotAllowed)};
  const int price = configNumber("Config_of_Guild_Refresh_Neighbour_Cost");
  if (guild->text("target") != "0") return {text(Failed)};
  if (!call.player->pay("diamonds", price)) return {text(TooFewDiamonds)};
  const Fields known = guild->list("neighbours");
  guild->set("neighbours", Fields());
  findNeighbours(*call.world, *guild, known);
  Fields answer = describeNeighbours(*call.world, *guild);
  answer.insert(answer.begin(), {"0", text(price)});
  return answer;
}

static Fields chooseTarget(Call& call) {
  enum Refusal { InNoGuild = 2, NoNeighbour = 4, NotAllowed, ChosenAlready = 7 };
  Record* guild = ownGuild(call);
  const std::string target = call.field(0);
  if (!guild) return {text(InNoGuild)};
  if (!leads(call, *guild)) return {text(NotAllowed)};
  if (guild->text("target") != "0") return {text(ChosenAlready)};
  const Record* rival = std::ranges::count(guild->list("neighbours"), target) ? call.world->guild(target) : nullptr;
  if (!rival) return {text(NoNeighbour)};
  guild->set("target", target);
  for (auto& id : guild->list("members"))
    if (id != guild->text("leader"))
      sendGuildLetter(call, id,
                      {.kind = GuildLetter::WarBegins,
                       .guild = guild->text("name"),
                       .leader = guild->text("name"),
                       .newLeader = rival->text("name")});
  return {"0", target};
}

// The request is the team: five places, and the pets.
static Fields sendTeam(Call& call) {
  enum Refusal { InNoGuild = 2, JoinedAlready = 4, NoPlaceLeft, NotYet, WrongTeam };
  constexpr std::size_t places = 5;
  Player& player = *call.player;
  Record* guild = ownGuild(call);
  if (!guild) return {text(InNoGuild)};
  if (guild->text("target") == "0") return {text(NotYet)};
  if (std::ranges::count(guild->list("fighters"), player.text("user-id"))) return {text(JoinedAlready)};
  if (std::ssize(guild->list("fighters")) >= mostFighters) return {text(NoPlaceLeft)};
  if (combat::chosenTeam(player, call.fields(0, places), call.fields(places)).fault) return {text(WrongTeam)};
  player.set("guild-team", call.request);
  guild->change("fighters").push_back(player.text("user-id"));
  // Once for each war, so that nobody gains more by going back and forth between guilds.
  const long long evening = warBegins(now());
  const int contribution = player.number("guild-war-paid") == evening ? 0 : contributionForJoining;
  player.set("guild-war-paid", evening);
  player.add("guild-contribution", contribution);
  return {"0", text(contribution)};
}

// The war itself.

namespace {

// Each card keeps one id through the whole war. Whom its player has given away since does not fight.
combat::LineUp teamOf(World& world, const std::string& id) {
  constexpr std::size_t places = 5;
  const Player& player = world.player(id);
  const Fields& chosen = player.list("guild-team");
  const auto pets = chosen.begin() + long(std::min(places, chosen.size()));
  auto team = chosen.empty() ? combat::keptTeam(player, combat::Guild)
                             : combat::lineUp(player, {chosen.begin(), pets}, {pets, chosen.end()});
  const auto rename = [&](std::string& card) { card = id + "." + card; };
  for (auto* cards : {&team.cards, &team.links})
    for (auto& fighter : *cards) rename(fighter.id);
  for (auto& pet : team.pets) std::ranges::for_each(pet.strengthens, rename);
  return team;
}

// One fights after the other.
struct Army {
  Army(World& world, Fields fighters) : world(world), waiting(std::move(fighters)) { bringNext(); }
  void bringNext() {
    for (fighter.clear(); fighter.empty() && !waiting.empty(); waiting.erase(waiting.begin()))
      if (!(team = teamOf(world, waiting[0])).cards.empty()) fighter = waiting[0];
  }
  void keepStanding(const combat::Result& result) {
    std::erase_if(team.cards, [&](auto& card) { return !result.standing.contains(card.id); });
    for (auto& card : team.cards) card.health = result.standing.at(card.id);
  }
  World& world;
  Fields waiting;
  std::string fighter = {}; // none when all have lost
  combat::LineUp team = {};
};

struct War {
  bool won = false;
  std::vector<std::pair<std::string, Fields>> battles{}; // with who fought in them
  std::map<std::string, int> victories{};                // of each fighter
};

War fightOut(World& world, const Fields& attackers, const Fields& defenders) {
  const Player& first = world.player(attackers[0]);
  Army red(world, attackers), blue(world, defenders);
  War war;
  while (!red.fighter.empty() && !blue.fighter.empty()) {
    const auto result = combat::battle(first, {.kind = combat::Guild, .red = red.team, .blue = {blue.team}});
    Record& all = world.shared("world");
    all.add("battles", 1);
    world.shared("battle-" + all.text("battles")).set("record", result.record);
    war.battles.push_back({all.text("battles"), {red.fighter, blue.fighter}});
    Army &winner = result.won ? red : blue, &loser = result.won ? blue : red;
    war.victories[winner.fighter]++;
    winner.keepStanding(result);
    loser.bringNext();
  }
  war.won = !red.fighter.empty();
  return war;
}

std::string joined(const War& war, const std::string& fighter) { // those of one fighter, or all
  std::string text;
  for (auto& [battle, fighters] : war.battles)
    if (fighter.empty() || std::ranges::count(fighters, fighter)) text += (text.empty() ? "" : "/") + battle;
  return text;
}

int rewardFor(int kind) {
  static const std::map<int, int> counts = {
      {Reward::Coins, 20000},        {Reward::Diamonds, 20},    {Reward::CardCores, 200}, {Reward::SmeltPoints, 200},
      {Reward::RareSmeltPoints, 20}, {Reward::Singularity, 10}, {Reward::Honour, 100}};
  return counts.at(kind);
}

// What it was about, and how it went, for one of the guilds.
void report(Call& call, const Record& guild, const Record& rival, const War& war, bool won, bool attacked) {
  const int kind = std::stoi(guildResource(rival));
  for (auto& id : guild.list("members")) {
    if (call.world->person(id).isInhabitant) continue;
    const std::string own = joined(war, id);
    const Reward reward{Reward::Kind(kind), "0", won && attacked && !own.empty() ? rewardFor(kind) : 0};
    const auto victories = war.victories.find(id);
    GuildLetter letter{.kind = GuildLetter::WarReport,
                       .guild = guild.text("name"),
                       .leader = rival.text("name"),
                       .newLeader = text(won),
                       .contribution =
                           victories == war.victories.end() ? 0 : contributionForVictory * victories->second,
                       .reward = reward,
                       .fights = own + "-" + joined(war, "")};
    call.world->player(id).add("guild-contribution", letter.contribution);
    sendGuildLetter(call, id, letter);
    if (!reward.count) continue;
    letter.kind = GuildLetter::WarReward;
    sendGuildLetter(call, id, letter);
  }
}

} // namespace

// Only those wars are fought that a player takes part in.
static const Moment evening(warBegins, [](Call& call) {
  World& world = *call.world;
  for (Record* guild : world.allShared("guild")) {
    Record* rival = world.guild(guild->text("target"));
    if (rival && !guild->list("fighters").empty()) {
      const Fields defenders = filledUp(guildFighters(world, *rival), rival->list("members"));
      for (auto& battle : guild->list("battles")) world.remove("battle-" + battle);
      const War war = fightOut(world, guildFighters(world, *guild), defenders);
      guild->set("battles", Fields());
      for (auto& [battle, fighters] : war.battles) guild->change("battles").push_back(battle);
      report(call, *guild, *rival, war, war.won, true);
      report(call, *rival, *guild, war, !war.won, false);
    }
  }
  for (Record* guild : world.allShared("guild")) {
    for (auto& id : guild->list("fighters")) world.player(id).set("guild-team", Fields());
    guild->set("target", 0);
    for (auto list : {"neighbours", "fighters"}) guild->set(list, Fields());
    for (auto& id : guild->list("members")) tellGuildNews(call, id); // it can choose again
  }
});

// The request is the kind of battle, the letter that tells of it, and the battle.
Fields showGuildFight(Call& call) {
  const std::string gone = "1", battle = call.field(2);
  const Fields& letters = call.player->list("guild-letters");
  const bool isTold = std::ranges::any_of(letters, [&](auto& field) {
    const Fields fights = split(field, '-');
    return fights.size() == 2 && std::ranges::count(split(fights[1], '/'), battle);
  });
  if (battle.empty() || !isTold || !call.world->has("battle-" + battle)) return {gone};
  return joined({"0", call.field(0)}, combat::inPieces(call.world->shared("battle-" + battle).text("record")));
}

extern const Commands guildWarCommands = {{422, sendTeam}, {423, chooseTarget}, {424, findOthers}};

} // namespace server
