// What the mailbox tells: of battles in which others attacked the player, with his revenge, and of the end of a month.
#include "shell/server/features/mail.h"

#include "shell/server/battle/requests.h"
#include "shell/server/features/guild.h"
#include "shell/server/features/ladder.h"
#include "shell/server/features/tasks.h"
#include "shell/server/features/vigour.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

static const std::string done = "0";

enum MessageField { Number, From, Kind, Won, Lost, CanRevenge, Sent, MessageWidth };

static std::string recordOf(const std::string& message) { return "battle-" + message; }

// Where a message begins; the end when there is none.
static std::size_t find(const Fields& messages, const std::string& number) {
  std::size_t i = 0;
  while (i < messages.size() && messages[i] != number) i += MessageWidth;
  return i;
}

static void forget(Call& call, Player& player, const std::string& number) {
  Fields& messages = player.change("battle-messages");
  const std::size_t at = find(messages, number);
  if (at == messages.size()) return;
  messages.erase(messages.begin() + long(at), messages.begin() + long(at + MessageWidth));
  call.world->remove(recordOf(number));
}

void tellOfBattle(Call& call, Player& player, const BattleNews& news) {
  constexpr std::size_t most = 50;
  Record& world = call.world->shared("world");
  world.add("battles", 1);
  const std::string number = world.text("battles");
  const Fields message = {number,
                          news.from,
                          std::to_string(news.kind),
                          std::to_string(news.won),
                          news.round.empty() ? std::to_string(news.lost) : news.round,
                          std::to_string(news.canRevenge),
                          std::to_string(now())};
  Fields& messages = player.change("battle-messages");
  messages.insert(messages.begin(), message.begin(), message.end());
  call.world->shared(recordOf(number)).set("record", news.record);
  if (messages.size() > most * MessageWidth) forget(call, player, messages[messages.size() - MessageWidth]);
}

static Fields listMessages(Call& call) {
  const Fields& messages = call.player->list("battle-messages");
  Fields answer = {done, std::to_string(messages.size() / MessageWidth)};
  constexpr long long day = 86400;
  for (auto message = messages.begin(); message != messages.end(); message += MessageWidth) {
    const std::string days = std::to_string(std::max(0LL, now() - std::stoll(message[Sent])) / day);
    const bool isText = message[Kind] == std::to_string(BattleNews::WarPrediction);
    const Person from = call.world->person(message[From]);
    for (auto& field : {message[Number], from.id, isText ? message[From] : from.name, message[Kind], message[Won],
                        message[Lost], message[CanRevenge], days, std::to_string(from.power)})
      answer.push_back(field);
  }
  return answer;
}

// The request is the kind of battle, which the client gets back, and the message.
static Fields show(Call& call) {
  const std::string ofGuild = "2";
  if (call.field(0) == ofGuild) return showGuildFight(call);
  const std::string gone = "1", message = call.field(1);
  const Fields& messages = call.player->list("battle-messages");
  if (find(messages, message) == messages.size()) return {gone};
  Fields answer = combat::inPieces(call.world->shared(recordOf(message)).text("record"));
  answer.insert(answer.begin(), {done, call.field(0)});
  return answer;
}

static Fields forgetMessages(Call& call) {
  for (auto& number : call.request) forget(call, *call.player, number);
  return {done};
}

// The request is the message, and the team as for other battles.
static Fields takeRevenge(Call& call) {
  enum { Message, Team, FirstHero, FirstPet = FirstHero + 6, Time = FirstPet + 2, End };
  static const std::string notNow = "1", wrongTeam = "2", tooHeavy = "5", tooLate = "6", noVideo = "12";
  Player& player = *call.player;
  const Fields& messages = player.list("battle-messages");
  const std::size_t at = find(messages, call.field(Message));
  if (at == messages.size() || call.request.size() < End) return {noVideo};
  if (const Fields before = player.lostAnswer("revenge-record", call.field(Message)); !before.empty()) return before;
  if (messages[at + CanRevenge] != "1" || std::stoi(messages[at + Kind]) >= BattleNews::Raid) return {tooLate};
  const std::string rival = messages[at + From];
  if (call.world->person(rival).id.empty()) return {tooLate};

  auto team = combat::chosenTeam(player, call.fields(FirstHero, FirstPet), call.fields(FirstPet, Time));
  if (team.fault) return {team.fault == combat::Team::TooLittleLeadership ? tooHeavy : wrongTeam};
  if (!payEnergy(player)) return {notNow};

  const auto result = combat::battle(player, {.kind = combat::Ladder,
                                              .red = std::move(team.lineUp),
                                              .blue = {combat::keptTeam(call.world->player(rival), combat::Ladder)}});
  player.change("battle-messages")[at + CanRevenge] = std::to_string(false);
  if (result.won) takePlaceOf(call, player.text("user-id"), rival);
  if (!call.world->person(rival).isInhabitant)
    tellOfBattle(call, call.world->player(rival),
                 {.kind = BattleNews::Revenge,
                  .from = player.text("user-id"),
                  .won = !result.won,
                  .lost = placeOnLadder(call, rival),
                  .record = result.record});
  const Fields record = combat::inPieces(result.record);
  player.keepAnswer("revenge-record", call.field(Message), joined({done, "0"}, record)); // the energy is paid
  return joined({done, config("Consume_of_Vigor_PVP")}, record);
}

// Each month ends with a letter that brings something.
static const Moment monthEnds(monthlyOn(1, 0, 5), [](Call& call) {
  const auto ranking = call.world->ranking([](const Person& person) { return person.power; });
  for (Player* player : call.players()) {
    const int place = ranking.placeOf(player->text("user-id"));
    const std::string letter = place > 60 ? "600203" : place > 10 ? "600202" : "600201";
    if (place) sendReward(call, *player, letter, readRewards(rowOf("task_info", letter).text("rewards")));
  }
});

extern const Commands mailCommands = {{361, show}, {362, takeRevenge}, {363, forgetMessages}, {364, listMessages}};

} // namespace server
