// Friends come by the player's code, which is his number, and bring him rewards.
#include "shell/server/dice.h"
#include "shell/server/features/rewards.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

enum Kind { Guests = 1, OwnFriend, GuestLevel, EachGuest };
enum State { Running, Finished, Claimed };

struct Standing {
  int progress = 0, claimable = 0;
  State state = Running;
};

static Standing standing(Call& call, const std::string& id, const Row& task) {
  const Player& player = *call.player;
  const Fields& guests = player.list("invited");
  const int claimed = player.numberOf("claimed-invitations", id);
  Standing now;
  switch (task.number("kind")) {
  case Guests: now.progress = int(guests.size()); break;
  case OwnFriend: now.progress = !player.text("invited-by").empty(); break;
  case GuestLevel:
    for (auto& guest : guests) now.progress = std::max(now.progress, call.world->person(guest).level);
    break;
  case EachGuest:
    now.claimable = int(guests.size()) - claimed;
    now.progress = now.claimable * readRewards(task.text("rewards")).at(0).count;
    now.state = now.claimable ? Finished : Running;
    return now;
  }
  now.claimable = !claimed && now.progress >= task.number("goal");
  now.state = claimed ? Claimed : now.claimable ? Finished : Running;
  return now;
}

static Fields list(Call& call) {
  Fields answer = {"0"};
  for (auto& [id, task] : table("invite_code_task")) {
    const auto now = standing(call, id, task);
    answer.push_back(id);
    answer.push_back(task.text("kind"));
    for (int number : {now.claimable, now.progress, int(now.state)}) answer.push_back(std::to_string(number));
  }
  return answer;
}

static Fields claim(Call& call) {
  const std::string gone = "1", unfinished = "2", taken = "3", id = call.field(0);
  const Row* task = findRow("invite_code_task", id);
  if (!task) return {gone};
  const auto now = standing(call, id, *task);
  if (now.state != Finished) return {now.state == Claimed ? taken : unfinished};
  auto rewards = readRewards(task->text("rewards"));
  for (auto& reward : rewards) reward.count *= now.claimable;
  Player& player = *call.player;
  player.setNumberOf("claimed-invitations", id, player.numberOf("claimed-invitations", id) + now.claimable);
  give(call, rewards);
  Fields answer = {"0", id};
  append(answer, rewards, false);
  return answer;
}

static Fields enterCode(Call& call) {
  const std::string unknown = "1", unfit = "2", code = call.field(0);
  Player& player = *call.player;
  const Person friendly = call.world->person(code);
  if (friendly.id.empty()) return {unknown};
  if (code == player.text("user-id") || !player.text("invited-by").empty()) return {unfit};
  if (std::ranges::count(player.list("invited"), code)) return {unfit}; // they cannot have invited each other
  player.set("invited-by", code);
  call.world->player(code).change("invited").push_back(player.text("user-id"));
  return {"0"};
}

// Whoever sees an invitation on the messenger may follow it within minutes.
static Fields hearOfSharing(Call& call) {
  const std::string invitation = "0";
  if (call.field(0) != invitation) return {"0"};
  call.world->later(now() + 30 + dice(300), [host = call.player->text("user-id")](Call& later) {
    Player& player = later.world->player(host);
    for (auto& person : later.world->people())
      if (person.isInhabitant && later.world->agrees(person, "invitation", host) &&
          !std::ranges::count(player.list("invited"), person.id)) {
        player.change("invited").push_back(person.id);
        return;
      }
  });
  return {"0"};
}

extern const Commands invitationCommands = {{151, hearOfSharing}, {237, list}, {238, claim}, {239, enterCode}};

} // namespace server
