// What is said to everybody, and to one player alone. The people of the server join in.
#include "shell/server/features/chat.h"

#include "shell/server/dice.h"
#include "shell/server/features/tasks.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Carries what players and the server's inhabitants say, as message 111, and news of achievements,
// as message 112. A player's line passes the checks in speak, goes out at once, and may draw an
// answer from an inhabitant; answers, greetings and idle talk are scheduled with World::later. The
// shared record "chat" holds a turn number that lets one chain of idle talk go on at a time.
// Asking for the notices greets the player and starts that chain anew.
enum Channel { ToAll = 1, ToOne };
constexpr int minute = 60;

static Fields message(Channel channel, const Person& speaker, const std::string& text, bool horn = false) {
  return {"0", std::to_string(channel), horn ? "1" : "0", speaker.id, speaker.name, std::to_string(speaker.vip), text};
}

static void tellOthers(Call& call, const Fields& message) { // the speaker has the answer
  for (Player* player : call.players())
    if (player != call.player && call.isHere(*player)) call.tell(player->text("user-id"), 111, message);
}

void announce(Call& call, Achievement what, const Fields& about) {
  Fields notice = {std::to_string(what), call.player->text("user-id"), call.player->text("nickname")};
  append(notice, about);
  call.tell(everybody, 112, notice);
}

// Inhabitants.

static void reply(Call& call, const Person& person, Channel channel, long long when) {
  const std::string asker = call.player->text("user-id"), name = call.player->text("nickname");
  // Runs after this call has ended, so the lambda holds copies and uses the call it is given. The
  // words are chosen only then, to suit the time at which they are said.
  call.world->later(when, [=](Call& then) {
    const Fields said = message(channel, person, then.world->says(person, "reply", now(), name));
    then.tell(channel == ToOne ? asker : everybody, 111, said);
  });
}

// Who is named answers; now and then so does somebody who just likes to.
static void replyToAll(Call& call, const std::string& text) {
  for (auto& person : call.world->people()) {
    if (!person.isInhabitant || !person.isOnline) continue;
    const bool named = text.find(person.name) != text.npos;
    // dice(8) gives 0 to 7, so about seven in eight of those not named are passed over before
    // their liking is even asked.
    if (!named && (dice(8) || !call.world->agrees(person, "talk", call.player->text("user-id")))) continue;
    // Returning here limits a line to one answer, from the first in the list who qualifies, 3 to
    // 12 seconds later.
    return reply(call, person, ToAll, now() + 3 + dice(10));
  }
}

// Somebody says something to everybody, or has drawn a hero.
static void talk(Call& call) {
  auto people = call.world->people();
  // Works on a copy of the list, so nobody is removed from the world.
  std::erase_if(people, [](auto& person) { return !person.isInhabitant || !person.isOnline; });
  if (people.empty()) return;
  const Person& person = people[std::size_t(dice(int(people.size())))];
  const Row* hero = findRow("hero_info", person.hero);
  // About one time in three this is news of a drawn hero, provided the speaker's hero is in the
  // table. Otherwise one line in five is recruiting, and one in six has a horn.
  if (hero && !dice(3))
    return call.tell(everybody, 112,
                     {std::to_string(HeroDrawn), person.id, person.name, hero->text("name"), hero->text("quality")});
  const std::string kind = dice(5) ? "chat" : "recruiting";
  call.tell(everybody, 111, message(ToAll, person, call.world->says(person, kind, now(), ""), !dice(6)));
}

// From now on, again and again. Whoever comes in begins it anew, as it ends with the server.
static void talkOn(World& world, long long turn) {
  // The next turn comes after 20 to 79 seconds.
  world.later(now() + 20 + dice(minute), [=](Call& call) {
    // A newer chain has raised the number, so this one ends by not scheduling itself again: a
    // chain begun with 4 stops once it reads 5.
    if (call.world->shared("chat").number("turn") != turn) return;
    talk(call);
    talkOn(*call.world, turn);
  });
}

// Who comes in is greeted, once a day by somebody who likes him.
static void greet(Call& call) {
  Player& player = *call.player;
  call.pushes.push_back({111, call.file("111")});
  // The file above is pushed even to those who get no greeting.
  if (player.number("today-greeted") || player.number("level") < configNumber("LoudSpeaker_LevelLimit")) return;
  const std::string id = player.text("user-id"), name = player.text("nickname");
  for (auto& person : call.world->people()) {
    if (!person.isInhabitant || !person.isOnline || !call.world->agrees(person, "greet", id)) continue;
    // Marked only once somebody agrees to greet; if nobody does, the next entry tries again.
    player.set("today-greeted", 1);
    return call.world->later(now() + 5, [=](Call& then) {
      then.tell(id, 111, message(ToOne, person, then.world->says(person, "greeting", now(), name)));
    });
  }
}

// Commands.

static Fields tellNotices(Call& call) {
  greet(call);
  Record& chat = call.world->shared("chat");
  // Raised before talkOn takes the number, which makes the chains already waiting outdated.
  chat.add("turn", 1);
  talkOn(*call.world, chat.number("turn"));
  return call.file("13");
}

// Who says too much at once is muted, longer each time.
static bool isTooMuch(Player& player, World& world) {
  constexpr int seconds = 10;
  constexpr std::size_t most = 8;
  Fields& said = player.change("said");
  // Leaves the times of the last ten seconds; a line said exactly ten seconds ago no longer
  // counts.
  std::erase_if(said, [](auto& time) { return std::stoll(time) <= now() - seconds; });
  said.push_back(std::to_string(now()));
  // Eight lines are allowed within that time, the ninth mutes.
  if (said.size() <= most) return false;
  player.add("today-warnings", 1);
  // The warning just added counts too: the first mutes for 60 seconds, the third for 180.
  const long long until = now() + minute * player.number("today-warnings");
  player.set("muted-until", until);
  const std::string id = player.text("user-id"), mayTalkAgain = "5";
  world.later(until, [=](Call& then) { then.tell(id, 9, {mayTalkAgain}); });
  return true;
}

// Channel, whom it is for, with a horn or not, and the text.
static Fields speak(Call& call) {
  const std::string noHorn = "1", muted = "2", refused = "7";
  Player& player = *call.player;
  std::string text = call.field(3), partner = "-1";
  // Line breaks and other control characters become spaces. The byte is unsigned so that those of
  // UTF-8 letters, from 128 on, do not compare as negative and get replaced.
  std::ranges::replace_if(
      text, [](unsigned char byte) { return byte < ' '; }, ' ');
  const bool alone = call.field(0) == "2", horn = !alone && call.field(2) == "1";
  if (text.empty() || (!alone && call.field(0) != "1") || !configNumber("LoudSpeaker_Switch") ||
      player.number("level") < configNumber("LoudSpeaker_LevelLimit"))
    return {refused};
  // While a player is muted, isTooMuch is not reached, so further attempts do not lengthen it. The
  // answer reads the time left afterwards and so includes a mute imposed just now.
  if (player.number("muted-until") > now() || isTooMuch(player, *call.world))
    return {muted, player.text("today-warnings"), std::to_string(player.number("muted-until") - now())};
  const Person self = call.world->person(player.text("user-id"));
  if (alone) {
    const Person other = call.world->person(call.field(1));
    if (other.id.empty() || other.id == self.id) return {refused};
    partner = other.name;
    // An inhabitant answers when answersAt says; a player is sent the text directly.
    if (other.isInhabitant) reply(call, other, ToOne, call.world->answersAt(other, now()));
    else call.tell(other.id, 111, message(ToOne, self, text));
  } else {
    // Paid before anything is sent, so without a horn nobody hears the line.
    if (horn && !player.pay("horns", 1)) return {noHorn};
    tellOthers(call, message(ToAll, self, text, horn));
    replyToAll(call, text);
  }
  did(call, "message sent");
  return {"0", player.text("diamonds"), player.text("horns"), partner};
}

extern const Commands chatCommands = {{13, tellNotices}, {110, speak}};

} // namespace server
