// How a player comes into the game: accounts, login, first hero, nickname, guide.
#include "shell/server/commands.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/payments.h"
#include "shell/server/features/rewards.h"
#include "shell/server/features/teams.h"
#include "shell/server/features/war_finals.h"
#include "shell/server/tables.h"

#include <algorithm>
#include <regex>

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
  const std::string name = accountOf(call.request), linked = call.holder("mail-account", name);
  call.player = call.account(linked.empty() ? name : linked);
  call.player->add("logins", 1);
  deliverPayments(*call.player);
  return call.file(call.player->text("nickname").empty() ? "1-new" : "1");
}

// Clients whose tables or pictures are older are sent the new ones before they see the servers.
static Fields listServers(Call& call) {
  enum { PictureVersion = 1, PictureAddress, TableVersion, TableAddress };
  Fields packs = call.file("2-packs");
  if (packs.at(TableVersion) == call.field(5)) packs.at(TableAddress) = "0";
  if (packs.at(PictureVersion) == call.field(6)) packs.at(PictureAddress) = "0";
  return packs[TableAddress] == "0" && packs[PictureAddress] == "0" ? call.file("2") : packs;
}

const Commands packCommands = {{2, listServers}};

// A wide character counts as two.
static bool hasNameLength(const std::string& name) {
  const auto letters = std::count_if(name.begin(), name.end(), [](char c) { return (c & 0xc0) != 0x80; });
  const auto length = name.size() - (name.size() - letters) / 2;
  return length >= 1 && length <= 36;
}

static Fields chooseNickname(Call& call) {
  const std::string taken = "1", reserved = "2", unfit = "3", name = call.field(0);
  if (!hasNameLength(name)) return {unfit};
  if (std::regex_search(name, std::regex("operator|support|system", std::regex::icase))) return {reserved};
  const auto others = call.world->people();
  if (name != call.player->text("nickname") && std::ranges::count(others, name, &Person::name)) return {taken};
  call.player->set("nickname", name);
  return call.file("2");
}

static Fields chooseFirstHero(Call& call) {
  if (call.player->text("next-step") != "1") return call.file("3"); // has one already, and keeps it
  std::string id = addCard(*call.player, rowOf("hero_info", call.field(0)).text("serial"));
  startTeams(*call.player, id);
  call.player->set("today-login-card", 0); // the first one comes tomorrow
  call.player->set("next-step", "2");
  return call.file("3");
}

// From now on the mail account leads to this player, too.
static Fields linkMail(Call& call) {
  const std::string belongsToAnother = "1", refused = "2", mail = call.field(0);
  if (mail.empty()) return {refused};
  if (auto holder = call.holder("mail-account", mail); !holder.empty() && holder != call.player->text("account"))
    return {belongsToAnother};
  call.player->set("mail-account", mail);
  return call.file("99");
}

static Fields storeGuide(Call& call) {
  call.player->set("guide", call.field(0));
  return call.file("4");
}

// Some steps of the guide give something, once.
static Fields awardStep(Call& call) {
  const std::string nothing = "1", noNewLinks = "0";
  const Row* step = findRow("guide_gifts", call.field(0));
  Fields& steps = call.player->change("guide-awards");
  if (!step || std::ranges::count(steps, call.field(0))) return {nothing};
  steps.push_back(call.field(0));
  const auto gifts = readRewards(step->text("gift"));
  give(call, gifts);
  Fields answer = {"0", noNewLinks};
  append(answer, gifts, false);
  return answer;
}

// What everybody on the server has been given, once, as one of them has won the war.
static Fields giveServerGift(Call& call) {
  if (!call.player->number("server-gift")) return {"1"};
  call.player->set("server-gift", "0");
  call.player->add("coins", 5000);
  call.player->add("diamonds", 50);
  const auto champions = warChampions(call);
  const std::string champion = champions.empty() ? "The Champion" : call.world->person(champions.back().id).name;
  return {"0", champion, "2", "1", "0", "0", "5000", "2", "0", "0", "50"};
}

extern const Commands loginCommands = {{1, login},      {2, chooseNickname}, {3, chooseFirstHero}, {4, storeGuide},
                                       {86, awardStep}, {99, linkMail},      {449, giveServerGift}};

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
