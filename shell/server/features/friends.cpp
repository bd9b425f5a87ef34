// Who is whose friend. Inhabitants answer in their own time, when somebody asks them, and ask others by themselves.
#include "shell/server/features/friends.h"

#include "shell/server/dice.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/teams.h"
#include "shell/server/features/world_boss.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Answers commands about friends by reading and changing lists of ids kept with each player:
// "friends", "platform-friends", "applications" and "asked". Commands that tell a list first run
// catchUp, which makes first acquaintances, lets visitors apply and settles the questions whose
// answers are due. Inhabitants have no lists here, so a friendship with one is written on the
// player's side only, while one between two players is written on both. Changes that concern
// another player are sent to him as a fresh list under the number of the command that tells it.
// The last commands show the heroes of others and pay coins for platform friends who hurt the
// boss.
constexpr std::size_t mostFriends = 300, mostFound = 30;
constexpr int mostPresents = 30;        // of vigour that he can give in a day
constexpr long long bestScore = 150000; // of the best inhabitants' battles

bool has(const Player& player, const std::string& list, const std::string& id) {
  return std::ranges::count(player.list(list), id) > 0;
}
bool isFriend(const Player& player, const std::string& id) {
  return has(player, "friends", id) || has(player, "platform-friends", id);
}
// Platform friends come first. Someone in both lists keeps his place among them and is skipped
// among the game's.
Fields friendsOf(const Player& player) {
  Fields all = player.list("platform-friends");
  for (auto& id : player.list("friends"))
    if (!has(player, "platform-friends", id)) all.push_back(id);
  return all;
}

// Only friends of the game count, so platform friends take up no room.
static bool isFull(const Player& player) { return player.list("friends").size() >= mostFriends; }

// Writes the friendship on both sides and drops applications in either direction. Calling it for
// somebody who is a friend already adds nothing. It does not look for room, so callers check
// isFull first.
static void befriend(World& world, Player& player, const std::string& id) {
  const auto add = [](Player& one, const std::string& other) {
    if (!has(one, "friends", other)) one.change("friends").push_back(other);
    std::erase(one.change("applications"), other);
  };
  add(player, id);
  if (!world.person(id).isInhabitant) add(world.player(id), player.text("user-id"));
}

// Those who like him among the people of about his level, the nearest first.
static Fields likely(World& world, const Player& player, const std::string& what) {
  auto people = world.people();
  const std::string own = player.text("user-id");
  // Leaves inhabitants who are neither friends nor applicants already and who agree to what is
  // asked. So nobody that catchUp adds can be in those lists twice.
  std::erase_if(people, [&](auto& person) {
    return !person.isInhabitant || isFriend(player, person.id) || has(player, "applications", person.id) ||
           !world.agrees(person, what, own);
  });
  // For a player of level 20, levels 18 and 22 are equally near. The stable sort leaves such
  // people in the order in which the world names them.
  std::ranges::stable_sort(people, {}, [&](auto& person) { return std::abs(person.level - player.number("level")); });
  Fields ids;
  for (auto& person : people) ids.push_back(person.id);
  return ids;
}

// Everything that has happened since somebody asked last.
static void catchUp(World& world, Player& player) {
  // Happens once, even if few are found, because the mark is set first. The nearest four become
  // platform friends and the next five friends of the game; with six found, that makes four and
  // two.
  if (!player.number("met")) {
    player.set("met", 1);
    constexpr int platform = 4, game = 5;
    const Fields near = likely(world, player, "meet");
    for (int i = 0; i < std::min(platform + game, int(near.size())); i++)
      player.change(i < platform ? "platform-friends" : "friends").push_back(near[std::size_t(i)]);
  }
  // While the mark is set, no more visitors come. The day is part of the question, and at most two
  // of those who agree to it apply.
  if (!player.number("today-visited")) {
    player.set("today-visited", 1);
    const Fields visitors = likely(world, player, "visit " + day());
    for (std::size_t i = 0; i < std::min<std::size_t>(2, visitors.size()); i++)
      player.change("applications").push_back(visitors[i]);
  }
  // A flat list of pairs: the id of the one asked, then the time when his answer is due. Both must
  // be added and erased together.
  Fields& asked = player.change("asked");
  // After an erasure the next pair slides to the same place, so the index moves only past pairs
  // still waiting. With A, 100, B, 200 at time 150, A's pair goes, B's is then at 0 and is passed
  // over.
  for (std::size_t i = 0; i + 1 < asked.size();) {
    if (std::stoll(asked[i + 1]) > now()) {
      i += 2;
      continue;
    }
    // Has to be read before the erasure, which removes the id.
    const Person person = world.person(asked[i]);
    asked.erase(asked.begin() + long(i), asked.begin() + long(i) + 2);
    // The question is gone whatever the answer. With 299 friends and two answers due, the first
    // who agrees takes the last place and the second is dropped.
    if (!isFull(player) && world.agrees(person, "friendship", player.text("user-id")))
      befriend(world, player, person.id);
  }
}

// What the lists tell of somebody.

static std::string presentState(World& world, const Player& player, const Person& person) {
  // The numbers go into the answers: 0, 1 and 2.
  enum { Refuses, Takes, Given };
  // Comes before the question whether he takes any, so a present given today stays visible even if
  // he has stopped taking them.
  if (has(player, "today-vigour-given", person.id)) return text(Given);
  const bool takes = person.isInhabitant ? world.agrees(person, "vigour", "") || world.agrees(person, "presents", "")
                                         : world.player(person.id).number("takes-vigour");
  return text(takes ? Takes : Refuses);
}

// Some have the one kind of phone, and some the other.
static std::string deviceOf(const Person& person) { return text(std::stoll(person.id) % 2); }

// The score must stay last, because friendList inserts a field just before it.
static Fields described(World& world, const Person& person) {
  return {person.id,
          deviceOf(person),
          person.name,
          text(person.level),
          person.hero,
          text(person.breakthroughs),
          text(person.experience),
          text(world.score(person, "battle-score", bestScore))};
}

// After the leading 0 comes a row for the player himself, with the same nine fields as each
// friend's row. Its last field is his own setting, where a friend's has the state of the present.
static Fields platformList(World& world, Player& player) {
  Fields answer = {"0",
                   player.text("user-id"),
                   "me",
                   "1",
                   player.text("level"),
                   player.text("nickname"),
                   "",
                   "",
                   player.text("battle-score"),
                   player.text("takes-vigour")};
  for (auto& id : player.list("platform-friends")) {
    const Person person = world.person(id);
    // An id that the world doesn't know is left out of the answer but stays in the list.
    if (person.id.empty()) continue;
    const Fields one = {id,
                        "open-" + id,
                        deviceOf(person),
                        text(person.level),
                        person.name,
                        "",
                        "",
                        text(world.score(person, "battle-score", bestScore)),
                        presentState(world, player, person)};
    append(answer, one);
  }
  return answer;
}

static Fields friendList(World& world, Player& player) {
  const auto given = int(player.list("today-vigour-given").size());
  // After 28 presents 2 are left. The bound keeps the number from falling below 0.
  Fields answer = {"0", text(mostFriends), text(std::max(0, mostPresents - given))};
  for (auto& id : player.list("friends")) {
    const Person person = world.person(id);
    if (person.id.empty()) continue;
    const Fields one = described(world, person);
    append(answer, one);
    answer.insert(answer.end() - 1, text(person.isOnline)); // before the score
    answer.push_back(presentState(world, player, person));
  }
  return answer;
}

// Takes a world and a player instead of a call, so that apply can also use it for the list of
// somebody else.
static Fields applicationList(World& world, Player& player) {
  Fields answer = {"0"};
  for (auto& id : player.list("applications")) {
    const Person person = world.person(id);
    if (person.id.empty()) continue;
    const Fields one = described(world, person);
    append(answer, one);
  }
  return answer;
}

// Makes a command of a list function. Catching up comes first, so that the list already holds
// answers and visitors that are due.
template <Fields (*list)(World&, Player&)> static Fields tellList(Call& call) {
  catchUp(*call.world, *call.player);
  return list(*call.world, *call.player);
}

// Friendships

enum Result { Done, FriendsNow, NoRoom };

static Fields apply(Call& call) {
  World& world = *call.world;
  Player& player = *call.player;
  const std::string own = player.text("user-id");
  const Person person = world.person(call.field(0));
  if (person.id.empty() || person.id == own) return {"-1"};
  // Comes before everything about the other one, so a full list refuses even somebody who has
  // applied himself.
  if (isFull(player)) return {text(NoRoom)};
  // If the other has applied already, asking him is the same as accepting. Asking a friend again
  // just confirms the friendship.
  if (has(player, "applications", person.id) || has(player, "friends", person.id)) {
    befriend(world, player, person.id);
    return {text(FriendsNow)};
  }
  if (!person.isInhabitant) {
    Player& other = world.player(person.id);
    if (isFull(other)) return {text(NoRoom)};
    // A repeated application isn't added twice, though the list is sent to him again.
    if (!has(other, "applications", own)) other.change("applications").push_back(own);
    call.tell(person.id, 70, applicationList(world, other));
    return {text(Done)};
  }
  // One question at a time for each inhabitant. Asking again is answered as done but doesn't
  // change when he answers.
  if (has(player, "asked", person.id)) return {text(Done)};
  const long long answers = world.answersAt(person, now());
  for (auto& field : {person.id, text(answers)}) player.change("asked").push_back(field);
  // Own number and id are copied, because this call and its references are gone by then; the
  // player is looked up anew. catchUp settles the question, unless an earlier request has done so,
  // and the list is sent only if they are friends now.
  world.later(answers, [own, id = person.id](Call& later) {
    Player& player = later.world->player(own);
    catchUp(*later.world, player);
    if (has(player, "friends", id)) later.tell(own, 71, friendList(*later.world, player));
  });
  return {text(Done)};
}

// The decision is 1 to accept.
static Fields decide(Call& call) {
  constexpr int outdated = 1;
  Player& player = *call.player;
  const std::string id = call.field(0);
  if (!has(player, "applications", id)) return {text(outdated)};
  // Anything but 1 declines and just removes the application.
  if (call.field(1) == "1") {
    const bool isInhabitant = call.world->person(id).isInhabitant;
    // Both lists need room, except that an inhabitant has none to fill. The application stays, so
    // it can be accepted later.
    if (isFull(player) || (!isInhabitant && isFull(call.world->player(id)))) return {text(NoRoom)};
    befriend(*call.world, player, id);
    if (!isInhabitant) call.tell(id, 71, friendList(*call.world, call.world->player(id)));
  } else std::erase(player.change("applications"), id);
  return {"0", id, call.field(1)};
}

static Fields part(Call& call) {
  Fields answer = {"0"};
  for (auto& id : call.request) {
    // Ids that aren't among the game's friends are skipped, so the answer names only those really
    // removed. Platform friends can't be removed this way.
    if (!std::erase(call.player->change("friends"), id)) continue;
    answer.push_back(id);
    if (call.world->person(id).isInhabitant) continue;
    Player& other = call.world->player(id);
    std::erase(other.change("friends"), call.player->text("user-id"));
    call.tell(id, 71, friendList(*call.world, other));
  }
  return answer;
}

// Changes only the letters A to Z. Other bytes stay as they are, so names in other scripts are
// compared byte by byte.
static std::string lower(std::string text) {
  for (char& c : text)
    if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
  return text;
}

// By a part of the name, or by the code, which is the player's number.
static Fields search(Call& call) {
  const std::string wanted = lower(call.field(0));
  Fields answer = {"0"};
  std::size_t found = 0;
  for (auto& person : call.world->people()) {
    // An empty search finds nobody, and once 30 are found the rest are passed over.
    if (wanted.empty() || found == mostFound || person.name.empty() || person.id == call.player->text("user-id"))
      continue;
    // The number must match as a whole, the name only in part: "12" finds number 12 and a Max12,
    // but not number 123 called Ann.
    if (person.id != wanted && lower(person.name).find(wanted) == std::string::npos) continue;
    const Fields one = described(*call.world, person);
    append(answer, one);
    found++;
  }
  return answer;
}

// Heroes of others. The card of somebody's leader has his own number.

static Fields leaderOf(const Player& player) {
  // The leader is the first in the shown team whose card can be found, so places without a card
  // are passed over.
  for (auto& id : player.list("team-" + shownTeam(player)))
    if (Fields card = findCard(player, id); !card.empty()) return card;
  return {};
}

static Fields showHero(Call& call) {
  const Person person = call.world->person(call.field(0));
  if (person.id.empty()) return {"-1"};
  const Player& owner = call.world->player(person.id);
  const Fields card = leaderOf(owner);
  if (card.empty()) return {"-1"};
  Fields answer = cardForOthers(owner, card);
  answer.insert(answer.begin(), {"0", person.id});
  return answer;
}

static Fields showPiece(Call& call) {
  const Person person = call.world->person(call.field(0));
  const int place = std::atoi(call.field(1).c_str());
  // A card has six places for equipment, 0 to 5. The check must come before the place is added to
  // CardItems below, or fields that aren't equipment would be read.
  if (person.id.empty() || place < 0 || place >= 6) return {"-1"};
  const Player& owner = call.world->player(person.id);
  const Fields card = leaderOf(owner);
  Fields piece = card.empty() ? Fields() : findPiece(owner, card[CardItems + std::size_t(place)]);
  if (piece.empty()) return {"-1"};
  piece.insert(piece.begin(), "0");
  return piece;
}

static Fields share(Call&) { return {"0"}; }

// Friends of the platform who have hurt the world boss earn him coins.

constexpr int mostShares = 5;

static std::string sharesLeft(const Player& player) {
  return text(std::max(0, mostShares - int(player.list("today-boss-shares").size())));
}

static Fields tellShares(Call& call) {
  enum { Invite, Nothing, Ready, Taken };
  Fields answer = {"0", sharesLeft(*call.player)};
  for (auto& id : call.player->list("platform-friends")) {
    const long long damage = bossDamage(call, id);
    // Taken wins over the damage, so a friend already used isn't offered again.
    const int state = has(*call.player, "today-boss-shares", id) ? Taken : damage > 0 ? Ready : Invite;
    for (auto& field : {id, text(damage), text(state)}) answer.push_back(field);
  }
  return answer;
}

static Fields takeShare(Call& call) {
  Player& player = *call.player;
  const std::string id = call.field(0);
  // All refusals share one answer. The damage is looked up last, only when the cheaper checks have
  // passed.
  if (!has(player, "platform-friends", id) || has(player, "today-boss-shares", id) || sharesLeft(player) == "0" ||
      bossDamage(call, id) <= 0)
    return {"1"};
  // Noted before the answer is made, so the number left counts this share: after two earlier ones
  // it says 2, not 3.
  player.change("today-boss-shares").push_back(id);
  player.add("coins", configNumber("Boss_Friend_Reward", "reward_num"));
  return {"0", sharesLeft(player), id, player.text("coins")};
}

// The extern is needed, since a const at this level would otherwise be visible in this file only.
extern const Commands friendCommands = {{45, tellList<platformList>},
                                        {70, tellList<applicationList>},
                                        {71, tellList<friendList>},
                                        {72, apply},
                                        {73, decide},
                                        {74, part},
                                        {77, search},
                                        {78, showHero},
                                        {87, share},
                                        {166, tellShares},
                                        {167, takeShare},
                                        {367, showPiece}};

} // namespace server
