#pragma once
// Guilds are records of the world; assets/server/shared/guild.txt lists what each has. These functions keep everything
// right that hangs on a guild, whoever changes it and in whatever order.
#include "shell/server/features/rewards.h"

namespace server {

// The guild of the player who asks; none when he is in none, or not any more.
Record* ownGuild(Call& call);
bool leads(const Call& call, const Record& guild);
bool hasRoom(const Record& guild);
bool isInGuild(const Record& guild, const std::string& id);

void join(World& world, Record& guild, const std::string& id); // there must be room, and he in no other guild
void leave(World& world, Record& guild, const std::string& id);
void disband(Call& call, Record& guild); // which is gone then
long long givenToGuild(World& world, const Record& guild, const Person& person);
void gainGuildExperience(World& world, Record& guild, long long points);
void lendGuildSkills(World& world, const Record& guild); // after each change of its level, signet or members

// What others see of a guild: number, name, level, description, signet and members.
Fields describeGuild(const Record& guild);
std::string guildResource(const Record& guild); // the kind of reward that a victory over it brings

// Letters, as the client numbers them. Only players get some.
struct GuildLetter {
  enum Kind { Application = 1, Accepted, Refused, Left, NewLeader, WarReport, WarBegins, WarReward } kind;
  std::string guild{}, member{}; // the name of the one, the number of the other
  std::string leader{}, newLeader{};
  int contribution = 0;
  Reward reward{Reward::Coins, "0", 0};
  std::string fights{}, text{};
};
void sendGuildLetter(Call& call, const std::string& to, const GuildLetter& letter);
void tellGuildNews(Call& call, const std::string& to); // also without a letter: his game asks how things stand
void askToJoin(Call& call, Record& guild);             // inhabitants, a few each day

// The war.
Fields guildFighters(World& world, const Record& guild);
int guildPlaces(); // for fighters
// Once a day, and when the leader pays for others than those whom he knows.
void findNeighbours(World& world, Record& guild, const Fields& known = {});
Fields describeNeighbours(World& world, const Record& guild);
Fields showGuildFight(Call& call); // command 361 with a letter and a battle

} // namespace server
