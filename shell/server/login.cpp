// How a player comes into the game: accounts, login, first hero, nickname, guide.
#include "shell/server/cards.h"
#include "shell/server/commands.h"

#include <algorithm>

namespace server {

// The request carries the account's key in pieces, between the facts about the device and the public address. Of a key
// "platform&open id&token" only the open id stays the same.
static std::string accountOf(const Fields& request) {
  std::string key;
  for (std::size_t i = 21; i + 1 < request.size(); i++) key += request[i];
  auto from = key.find('&');
  if (from == key.npos) return key;
  return key.substr(from + 1, key.find('&', from + 1) - from - 1);
}

static Fields login(Call& call) {
  call.player = call.account(accountOf(call.request));
  return call.file(call.player->text("nickname").empty() ? "1-new" : "1");
}

static Fields chooseNickname(Call& call) {
  enum { Taken = 1, Refused };
  const std::string name = call.field(0);
  static const Fields reserved = {"", "Operator", "Support", "System"};
  if (std::find(reserved.begin(), reserved.end(), name) != reserved.end()) return {std::to_string(Refused)};
  if (name != call.player->text("nickname") && call.given("nickname", name)) return {std::to_string(Taken)};
  call.player->set("nickname", name);
  return call.file("2");
}

static Fields chooseFirstHero(Call& call) {
  std::string id = addCard(*call.player, call.field(0));
  call.player->set("team", Fields{id});
  call.player->set("queue", Fields{id, "0", "0", "0", "0", "0"});
  call.player->set("next-step", "2");
  return call.file("3");
}

static Fields storeGuide(Call& call) {
  call.player->set("guide", call.field(0));
  return call.file("4");
}

// A step of the guide gives coins, once.
static Fields awardStep(Call& call) {
  Fields steps = call.player->list("guide-awards");
  if (std::find(steps.begin(), steps.end(), call.field(0)) != steps.end()) return {"1"};
  steps.push_back(call.field(0));
  call.player->set("guide-awards", steps);
  call.player->add("coins", 500);
  return {"0", "0", "1", "0", "0", "500"}; // no new skill links, then the rewards
}

const Commands loginCommands = {
    {1, login}, {2, chooseNickname}, {3, chooseFirstHero}, {4, storeGuide}, {86, awardStep}};

// Here the one player is the list of mail accounts: by the account's name its address and the password's hash.
static Values::const_iterator findMail(Call& call) {
  auto& accounts = call.player->values();
  return std::find_if(accounts.begin(), accounts.end(),
                      [&](auto& account) { return account.second[0] == call.field(0); });
}

static Fields registerMail(Call& call) {
  if (findMail(call) != call.player->values().end()) return {"1"};
  std::string name = "mail-" + std::to_string(call.player->values().size() + 1);
  call.player->set(name, Fields{call.field(0), call.field(1)});
  return {"0", name};
}

static Fields logInByMail(Call& call) {
  auto found = findMail(call);
  if (found == call.player->values().end()) return {"1"};
  if (found->second[1] != call.field(1)) return {"2"};
  return {"0", found->first};
}

const Commands accountCommands = {{1, registerMail}, {2, logInByMail}};

} // namespace server
