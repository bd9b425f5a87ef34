// The members of a guild: who they are, how they cheer each other, and how they leave or change their leader.
#include "shell/server/features/friends.h"
#include "shell/server/features/guild.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Answers what members ask about their own guild, and what its leader decides about it. Each
// command fetches the guild anew through ownGuild and refuses when there is none; those of the
// leader then check leads before they change anything. Leaving always goes through leave, which
// also clears what a player had from the guild, and the members concerned are told by letter.
// Cheers are kept with the players, in values of the day: whom one has cheered, and whether one
// has been cheered.
constexpr int mostCheers = 5, vigourForCheer = 2; // a day; for each

// Counted from the list of those cheered today: two names leave three cheers. It never falls below
// 0, and cheer relies on that when it compares with "0".
static std::string cheersLeft(const Player& player) {
  return text(std::max(0, mostCheers - int(player.list("today-guild-cheered").size())));
}

static Fields list(Call& call) {
  const Record* guild = ownGuild(call);
  if (!guild) return {"2"};
  Fields answer = describeGuild(*guild);
  answer.insert(answer.begin(), "0");
  // With these, nine strings stand before the first member, and each member then takes ten.
  append(answer, {guild->text("most-members"), cheersLeft(*call.player)});
  const Fields fighters = guildFighters(*call.world, *guild);
  for (auto& id : guild->list("members")) {
    const Person person = call.world->person(id);
    for (auto& field : {id, person.name, text(id == guild->text("leader")), text(std::ranges::count(fighters, id)),
                        text(givenToGuild(*call.world, *guild, person)), text(person.power),
                        text(has(*call.player, "today-guild-cheered", id)), person.hero, text(person.breakthroughs),
                        text(person.level)})
      answer.push_back(field);
  }
  return answer;
}

static Fields cheer(Call& call) {
  enum Refusal { Failed = 1, GuildGone = 3, NoneLeft, NobodyThere, CheeredAlready = 8 };
  Player& player = *call.player;
  const std::string id = call.field(0);
  const Record* guild = ownGuild(call);
  if (!guild) return {text(GuildGone)};
  if (id == player.text("user-id")) return {text(Failed)};
  if (!isInGuild(*guild, id)) return {text(NobodyThere)};
  if (has(player, "today-guild-cheered", id)) return {text(CheeredAlready)};
  if (cheersLeft(player) == "0") return {text(NoneLeft)};
  // Both the check for a second cheer and the count of those left read this list.
  player.change("today-guild-cheered").push_back(id);
  // Set and not added, so several cheers in a day are worth as much as one.
  if (!call.world->person(id).isInhabitant) call.world->player(id).set("today-guild-bonus", 1);
  const Fields vigour = player.list("vigour");
  const long long now = std::stoll(vigour.at(0)), most = std::stoll(vigour.at(1));
  // Fills up to the most, but takes nothing from him who already has more: with a most of 10, 9
  // becomes 10, while 15 stays 15.
  player.set("vigour", Fields{text(std::max(now, std::min(most, now + vigourForCheer))), vigour[1]});
  return {"0", player.list("vigour")[0]};
}

// In the morning, the friendly ones cheer for the players among them.
static const Moment membersCheer(dailyAt(6), [](Call& call) {
  for (Player* player : call.players()) {
    // Not ownGuild, which looks at the player who asks and not at each one of this loop.
    const Record* guild = call.world->guildOf(player->text("user-id"));
    if (guild && std::ranges::any_of(guild->list("members"), [&](auto& id) {
          return call.world->agrees(call.world->person(id), "cheer " + day(), player->text("user-id"));
        }))
      player->set("today-guild-bonus", 1);
  }
});

// Leaving.

static Fields leaveOwn(Call& call) {
  enum Refusal { InNoGuild = 2, IsLeader };
  Record* guild = ownGuild(call);
  if (!guild) return {text(InNoGuild)};
  if (leads(call, *guild)) return {text(IsLeader)}; // who hands it over first, or disbands it
  leave(*call.world, *guild, call.player->text("user-id"));
  return {"0"};
}

// Shared by the commands below; refusals that only one of them knows are declared within it.
enum LeadersRefusal { InNoGuild = 2, NotAllowed };

// Those who have gone meanwhile are gone already.
static Fields sendAway(Call& call) {
  Record* guild = ownGuild(call);
  if (!guild) return {text(InNoGuild)};
  if (!leads(call, *guild)) return {text(NotAllowed)};
  for (auto& id : call.request) {
    // Skipping strangers is more than tidiness: leave would clear the guild values of a player who
    // has joined another guild since. An id sent twice is skipped the second time for the same
    // reason.
    if (id == guild->text("leader") || !isInGuild(*guild, id)) continue;
    leave(*call.world, *guild, id);
    sendGuildLetter(call, id,
                    {.kind = GuildLetter::Left, .guild = guild->text("name"), .leader = call.player->text("nickname")});
  }
  return {"0"};
}

// The request is 1 to disband the guild, and 0 to keep it after all.
static Fields decideEnd(Call& call) {
  constexpr long long timeToThink = 86400;
  Record* guild = ownGuild(call);
  if (!guild) return {text(InNoGuild)};
  if (!leads(call, *guild)) return {text(NotAllowed)};
  if (call.field(0) != "1") guild->set("ends", 0);
  else if (!guild->number("ends")) {
    // Asking again while an end is set does not move it, as only a guild without one gets here.
    guild->set("ends", now() + timeToThink);
    call.world->later(guild->number("ends"), [id = guild->text("id")](Call& later) {
      // The end is looked at afresh, since the leader may have taken it back. If he has also set a
      // new one, it lies later, and this older task leaves the guild alone until the newer one
      // runs.
      Record* guild = later.world->guild(id);
      if (guild && guild->number("ends") && guild->number("ends") <= now()) disband(later, *guild);
    });
  }
  return {"0", guild->text("ends")};
}

// The leader.

static Fields describe(Call& call) {
  enum Refusal { NoLeader = 4 };
  Record* guild = ownGuild(call);
  if (!guild) return {text(InNoGuild)};
  if (!leads(call, *guild)) return {text(NoLeader)};
  guild->set("motto", call.field(0));
  return {"0", guild->text("motto")};
}

static Fields handOver(Call& call) {
  enum Refusal { NoMember = 5 };
  Record* guild = ownGuild(call);
  const std::string next = call.field(0), last = call.player->text("user-id");
  if (!guild) return {text(InNoGuild)};
  if (!leads(call, *guild)) return {text(NotAllowed)};
  if (next == last || !isInGuild(*guild, next)) return {text(NoMember)};
  // From here on leads is false for the one who asks. He stays a member, and may now leave like
  // any other.
  guild->set("leader", next);
  guild->set("ends", 0); // that is for the new one to decide
  // The new leader is among those who get the letter; only the former one is left out.
  for (auto& id : guild->list("members"))
    if (id != last)
      sendGuildLetter(call, id,
                      {.kind = GuildLetter::NewLeader,
                       .guild = guild->text("name"),
                       .leader = call.player->text("nickname"),
                       .newLeader = call.world->person(next).name});
  return {"0"};
}

extern const Commands guildMemberCommands = {{388, list},  {389, leaveOwn}, {390, sendAway}, {391, decideEnd},
                                             {392, cheer}, {393, describe}, {421, handOver}};

} // namespace server
