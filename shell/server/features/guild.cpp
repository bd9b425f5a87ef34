// Guilds: who is in one, what they tell of themselves, and how one is founded and found.
#include "shell/server/features/guild.h"

#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Keeps guilds as shared records of the world, changes them and tells clients about them. Requests
// arrive through the command table at the end and are answered with a flat list of strings, a code
// first. Those about the asker's own guild go through ownGuild, which first disbands the guilds
// whose end has come. Membership is written in the guild, but the skills it lends are copied to
// each player, so whoever changes level or signet, or adds a member, must call lendGuildSkills
// afterwards.
static const std::string inNoGuild = "2", gone = "3"; // answers of most commands

// What hangs on a guild.

static void endThoseDue(Call& call) {
  for (Record* guild : call.world->allShared("guild"))
    if (guild->number("ends") && guild->number("ends") <= now()) disband(call, *guild);
}

// All guilds that are due end first, not just his own. So the pointer is also null for a player
// whose guild has ended in this very call.
Record* ownGuild(Call& call) {
  endThoseDue(call);
  return call.world->guildOf(call.player->text("user-id"));
}
bool leads(const Call& call, const Record& guild) { return guild.text("leader") == call.player->text("user-id"); }
bool hasRoom(const Record& guild) { return (long long)(guild.list("members").size()) < guild.number("most-members"); }
bool isInGuild(const Record& guild, const std::string& id) { return std::ranges::count(guild.list("members"), id) > 0; }

// Row of a level: the experience with which it begins, and the skill that it lends.
static Fields levelRow(long long level) { return split(config("Config_of_Guild_Level", text(level)), '/'); }

// Only players carry the copy; inhabitants are passed over. A level without a row in the table, or
// with no skill in it, lends "0".
void lendGuildSkills(World& world, const Record& guild) {
  const Fields level = levelRow(guild.number("level"));
  for (auto& id : guild.list("members"))
    if (!world.person(id).isInhabitant)
      world.player(id).set("guild-skills", Fields{level.size() > 1 ? level[1] : "0", guild.text("signet")});
}

void gainGuildExperience(World& world, Record& guild, long long points) {
  guild.add("experience", points);
  for (;;) {
    // The guild keeps only the experience beyond the start of its level, so the price of a step is
    // the difference of two rows. If levels began at 0, 100 and 300, a guild of the first with 350
    // points would pay 100, then 200, and stand on the third with 50. The last level has no next
    // row, which makes the price 0 and ends the loop.
    const Fields now = levelRow(guild.number("level")), next = levelRow(guild.number("level") + 1);
    const long long needed = now.empty() || next.empty() ? 0 : std::stoll(next[0]) - std::stoll(now[0]);
    if (needed <= 0 || !guild.pay("experience", needed)) break;
    guild.add("level", 1);
  }
  lendGuildSkills(world, guild);
}

void join(World& world, Record& guild, const std::string& id) {
  guild.change("members").push_back(id);
  // The day is counted from the epoch. givenToGuild reckons from it what an inhabitant has given,
  // so it is written anew each time he joins.
  if (world.person(id).isInhabitant) guild.setNumberOf("joined", id, int(now() / 86400));
  lendGuildSkills(world, guild);
}

// What he has gained today counts on, so that nobody gains more by going back and forth.
static void forgetGuild(Player& player) {
  for (auto value : {"guild-contribution", "guild-given"}) player.set(value, 0);
  // Two zeros rather than an empty list, because tellOwn reads the first entry with at(0).
  player.set("guild-skills", Fields{"0", "0"});
  player.set("guild-team", Fields());
}

// The id should be of this guild: the lists do not mind a stranger, but a player would lose what
// he has from another guild.
void leave(World& world, Record& guild, const std::string& id) {
  for (auto list : {"members", "fighters"}) std::erase(guild.change(list), id);
  if (!world.person(id).isInhabitant) forgetGuild(world.player(id));
}

void disband(Call& call, Record& guild) {
  const GuildLetter letter{
      .kind = GuildLetter::Left, .guild = guild.text("name"), .leader = call.world->person(guild.text("leader")).name};
  // A copy, since leave takes each one out of the guild's own list while this loop runs.
  const Fields members = guild.list("members");
  for (auto& id : members) {
    leave(*call.world, guild, id);
    sendGuildLetter(call, id, letter);
  }
  for (auto& battle : guild.list("battles")) call.world->remove("battle-" + battle);
  call.world->remove("guild-" + guild.text("id"));
}

// Each day, those who live here give their guild something.
static int dailyGift(const Person& person) { return person.level / 4 + 1; }
// Gifts are summed for each guild first, so that its level is worked out, and its skills lent,
// once and not for every giver.
static const Moment membersDonate(dailyAt(21, 30), [](Call& call) {
  std::map<std::string, long long> gained;
  for (auto& person : call.world->people())
    if (person.isInhabitant && !person.guild.empty() && call.world->agrees(person, "donate " + day(), ""))
      gained[person.guild] += dailyGift(person);
  for (auto& [id, points] : gained)
    if (Record* guild = call.world->guild(id)) gainGuildExperience(*call.world, *guild, points);
});

long long givenToGuild(World& world, const Record& guild, const Person& person) {
  constexpr long long best = 20000; // of those who were there from the start
  // Nothing is booked for an inhabitant who joined later; his share is the days since then times
  // the gift of his present level. At level 10 that is 10 / 4 + 1 = 3 a day, so 30 after ten days,
  // and 0 on the first. Those without a day of joining get their number from score.
  const int joined = guild.numberOf("joined", person.id);
  return joined ? (now() / 86400 - joined) * dailyGift(person) : world.score(person, "guild-given", best);
}

// What is told.

Fields describeGuild(const Record& guild) {
  // Other answers put their own fields before and after these six, so one more here would shift
  // the places of all that follow.
  return {guild.text("id"),    guild.text("name"),   guild.text("level"),
          guild.text("motto"), guild.text("signet"), text((long long)(guild.list("members").size()))};
}

// It hangs on the number alone and so stays the same as long as the guild exists: guild 10 has 10
// % 7 = 3, which is SmeltPoints. Reordering the kinds would change it for existing guilds.
std::string guildResource(const Record& guild) {
  static const Reward::Kind kinds[] = {Reward::Coins,          Reward::Honour,   Reward::CardCores,
                                       Reward::SmeltPoints,    Reward::Diamonds, Reward::Singularity,
                                       Reward::RareSmeltPoints};
  return text(kinds[guild.number("id") % std::ssize(kinds)]);
}

template <class Fits> static Fields listGuilds(Call& call, Fits fits) {
  auto guilds = call.world->allShared("guild");
  // Highest level first, then most experience; equal ones keep the order in which the world gives
  // them.
  std::ranges::stable_sort(guilds, std::ranges::greater(), [](const Record* guild) {
    return std::pair(guild->number("level"), guild->number("experience"));
  });
  Fields answer = {"0"};
  for (const Record* guild : guilds) {
    if (!fits(*guild)) continue;
    const Fields card = describeGuild(*guild);
    append(answer, card);
    answer.push_back(guild->text("most-members"));
  }
  return answer;
}

// The ranking shows all; who looks for a guild sees those with room.
static Fields list(Call& call) {
  endThoseDue(call);
  const bool ranking = call.field(0) == "1";
  return listGuilds(call, [=](const Record& guild) { return ranking || hasRoom(guild); });
}

static std::string lower(std::string text) {
  // Only ASCII letters change. Bytes from 128 on belong to longer UTF-8 characters and would be
  // broken if altered singly, so "É" and "é" stay different.
  std::ranges::transform(text, text.begin(), [](unsigned char c) { return c < 128 ? char(std::tolower(c)) : char(c); });
  return text;
}

static Fields search(Call& call) {
  const std::string wanted = lower(call.field(0));
  return listGuilds(call, [&](const Record& guild) {
    // The number must match wholly, the name only in part: "dra" finds "Dragons". An empty request
    // is part of every name and finds all guilds.
    return guild.text("id") == wanted || lower(guild.text("name")).find(wanted) != std::string::npos;
  });
}

static Fields show(Call& call) {
  const Record* guild = call.world->guild(call.field(0));
  if (!guild) return {"1"};
  Fields answer = describeGuild(*guild);
  answer.insert(answer.begin(), "0");
  answer.push_back(guildResource(*guild));
  const Fields fighters = guildFighters(*call.world, *guild);
  for (auto& id : guild->list("members")) {
    const Person person = call.world->person(id);
    for (auto& field : {id, person.name, text(id == guild->text("leader")), text(std::ranges::count(fighters, id)),
                        text(person.power), person.hero, text(person.breakthroughs), text(person.level)})
      answer.push_back(field);
  }
  return answer;
}

static Fields tellOwn(Call& call) {
  const Player& player = *call.player;
  const Record* guild = ownGuild(call);
  if (!guild) return {"1"};
  const long long most = configNumber("Config_of_Guild_Contribute_Limit");
  return {"0",
          guild->text("id"),
          guild->text("signet"),
          player.list("guild-skills").at(0),
          guild->text("experience"),
          guild->text("level"),
          player.text("guild-contribution"),
          text(std::max(0LL, most - player.number("today-guild-gain"))),
          text(std::ranges::count(guild->list("fighters"), player.text("user-id")))};
}

static Fields tellPage(Call& call) {
  Record* guild = ownGuild(call);
  if (!guild) return {gone};
  const std::string isOpen = "0", ends = "5";
  if (leads(call, *guild)) askToJoin(call, *guild);
  // Must come before describeNeighbours below, which tells what is found here.
  findNeighbours(*call.world, *guild);
  Fields answer = {guild->number("ends") ? ends : isOpen,
                   text(leads(call, *guild)),
                   guild->text("ends"),
                   guild->text("target"),
                   text((long long)(guildFighters(*call.world, *guild).size())),
                   text(guildPlaces())};
  const Fields neighbours = describeNeighbours(*call.world, *guild);
  append(answer, neighbours);
  return answer;
}

static Fields found(Call& call) {
  enum Refusal { NameTaken = 1, InGuild, BadName, Failed, TooFewDiamonds };
  Player& player = *call.player;
  const std::string name = call.field(0);
  const auto isTaken = [&](const Record* guild) { return lower(guild->text("name")) == lower(name); };
  // As this ends all guilds that are due, their names are free again when isTaken looks below.
  if (ownGuild(call)) return {text(InGuild)};
  if (player.number("level") < configNumber("Config_of_Guild_Open", "limit_grade")) return {text(Failed)};
  constexpr std::size_t longest = 100; // bytes; the client takes some characters
  if (name.find_first_not_of(' ') == name.npos || name.size() > longest) return {text(BadName)};
  if (std::ranges::any_of(call.world->allShared("guild"), isTaken)) return {text(NameTaken)};
  // Paying is the last check, so no refusal costs diamonds.
  if (!player.pay("diamonds", configNumber("Config_of_Guild_Cost"))) return {text(TooFewDiamonds)};
  Record& guild = call.world->foundGuild(name, player.text("user-id"));
  guild.set("motto", call.field(1));
  // Requests to other guilds are dropped; an answer that is still to come finds nothing to settle.
  player.set("guild-requests", Fields());
  lendGuildSkills(*call.world, guild);
  return {"0", guild.text("id"), guild.text("signet"), player.list("guild-skills").at(0)};
}

// A const at namespace scope is visible in its own file only, unless declared extern.
extern const Commands guildCommands = {{381, found},   {382, list}, {386, tellPage},
                                       {387, tellOwn}, {394, show}, {397, search}};

} // namespace server
