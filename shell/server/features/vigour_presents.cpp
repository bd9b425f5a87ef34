// Vigour that friends give each other once a day. It waits for a week until it is accepted.
#include "shell/server/features/friends.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Friends hand each other vigour here: give counts a present for the giver and sends it off,
// tellPresents lists what waits, and accept turns it into points. What waits lies in
// "vigour-presents" as pairs of fields, giver and time, which send writes and the other two walk
// in steps of two. The presents of inhabitants are only worked out when the player looks at his
// list.
constexpr int mostGiven = 30, mostAccepted = 20; // a day
constexpr long long week = 7 * 86400;

static std::string left(int most, long long used) { return std::to_string(std::max(0LL, most - used)); }
static std::string toGive(const Player& player) {
  return left(mostGiven, (long long)(player.list("today-vigour-given").size()));
}
static std::string toAccept(const Player& player) { return left(mostAccepted, player.number("today-vigour-accepted")); }

// A refusal is silent, and give has counted the present all the same. "today-givers" still holds
// the giver after his present was accepted and erased, so tellPresents can offer the same
// inhabitant at each look without doubling him.
static void send(Player& player, const std::string& giver, long long when) {
  if (!player.number("takes-vigour") || has(player, "today-givers", giver)) return;
  player.change("today-givers").push_back(giver);
  for (auto& field : {giver, std::to_string(when)}) player.change("vigour-presents").push_back(field);
}

// "0" stands for the player himself, who takes none any more, or takes some again.
static Fields give(Call& call) {
  Player& player = *call.player;
  const std::string id = call.field(0);
  if (id == "0") {
    player.set("takes-vigour", !player.number("takes-vigour"));
    return {"0", toGive(player), id};
  }
  if (!isFriend(player, id) || has(player, "today-vigour-given", id) || toGive(player) == "0") return {"1"};
  player.change("today-vigour-given").push_back(id);
  if (!call.world->person(id).isInhabitant) send(call.world->player(id), player.text("user-id"), now());
  return {"0", toGive(player), id};
}

static Fields tellPresents(Call& call) {
  Player& player = *call.player;
  World& world = *call.world;
  const long long midnight = dailyAt(0)(now()) - 86400;
  for (auto& id : friendsOf(player)) {
    const Person person = world.person(id);
    if (!person.isInhabitant || !world.agrees(person, "gives " + day(), player.text("user-id"))) continue;
    // What is due later today is left for a later look. The present bears the time it was due, so
    // its week does not depend on when he looks.
    if (const long long when = world.answersAt(person, midnight); when <= now()) send(player, id, when);
  }
  Fields answer = {"0", toAccept(player)};
  Fields& waiting = player.change("vigour-presents");
  for (std::size_t i = 0; i + 1 < waiting.size();) {
    const Person giver = world.person(waiting[i]);
    // One sent at 1000 is still told at 605799 and erased from 605800 on. The index stays, since
    // the next pair moves into the gap.
    if (giver.id.empty() || std::stoll(waiting[i + 1]) + week <= now()) {
      waiting.erase(waiting.begin() + long(i), waiting.begin() + long(i) + 2);
      continue;
    }
    for (auto& field : {giver.id, giver.name, std::to_string(giver.level), giver.hero,
                        std::to_string(giver.breakthroughs), std::to_string(giver.experience), waiting[i + 1]})
      answer.push_back(field);
    i += 2;
  }
  return answer;
}

// One of them, by giver and time, or "0" and "0" for as many as he may accept.
static Fields accept(Call& call) {
  Player& player = *call.player;
  const Fields vigour = player.list("vigour");
  const long long points = std::stoll(vigour.at(0)), most = std::stoll(vigour.at(1));
  if (points >= most) return {"3"};
  const bool all = call.field(0) == "0";
  int accepted = 0;
  Fields& waiting = player.change("vigour-presents");
  for (std::size_t i = 0; i + 1 < waiting.size();) {
    // Read anew each time, because every present taken lowers it: with 18 accepted today, "all"
    // takes two more.
    if (toAccept(player) == "0") break;
    if (!all && (waiting[i] != call.field(0) || waiting[i + 1] != call.field(1))) {
      i += 2;
      continue;
    }
    waiting.erase(waiting.begin() + long(i), waiting.begin() + long(i) + 2);
    player.add("today-vigour-accepted", 1);
    accepted++;
    if (!all) break;
  }
  if (!accepted) return {toAccept(player) == "0" ? "1" : "2"};
  // Points above the limit are lost: at 118 of 120, two presents of 5 give 120, not 128.
  const std::string now = std::to_string(std::min(most, points + accepted * configNumber("Value_of_PresentVigor")));
  player.set("vigour", Fields{now, vigour.at(1)});
  return {"0", toAccept(player), now};
}

extern const Commands vigourPresentCommands = {{75, give}, {76, tellPresents}, {79, accept}};

} // namespace server
