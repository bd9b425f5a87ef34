// The player's teams: who fights, in which place, and with which pets.
#include "shell/server/features/teams.h"

#include "shell/server/commands.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/goods.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

static constexpr int places = 6, ownPlaces = 5; // a hired hero stands in the last one
static const Fields teams = {"1", "2", "3", "4"};

static bool has(const Fields& all, const std::string& one) {
  return std::find(all.begin(), all.end(), one) != all.end();
}

static bool differ(Fields all) {
  std::erase(all, "0");
  std::sort(all.begin(), all.end());
  return std::adjacent_find(all.begin(), all.end()) == all.end();
}

void setTeam(Player& player, const std::string& team, const Fields& cards) {
  Fields stand = player.list("places-" + team);
  stand.resize(places, "0");
  for (auto& card : stand)
    if (!has(cards, card) || &card == &stand.back()) card = "0";
  for (auto& card : cards)
    if (!has(stand, card)) *std::find(stand.begin(), stand.end(), "0") = card;
  player.set("team-" + team, cards);
  player.set("places-" + team, stand);
}

void startTeams(Player& player, const std::string& card) {
  for (auto& team : teams) {
    Fields cards = player.list("team-" + team);
    cards.insert(cards.begin(), card);
    cards.resize(std::min<std::size_t>(cards.size(), ownPlaces));
    setTeam(player, team, cards);
  }
}

void leaveTeams(Player& player, const std::string& card) {
  for (auto& team : teams) {
    Fields cards = player.list("team-" + team);
    if (std::erase(cards, card)) setTeam(player, team, cards);
  }
}

std::string shownTeam(const Player& player) { return player.text("team-of-mode"); }

static Fields after(const Fields& first, const Fields& more) {
  Fields all = first;
  append(all, more);
  return all;
}

static const std::string refused = "1";

// The request is a team and its cards.
static Fields changeHeroes(Call& call) {
  const std::string team = call.field(0);
  Fields cards(call.request.begin() + std::min<std::size_t>(1, call.request.size()), call.request.end());
  std::erase(cards, "0");
  const bool owned =
      std::all_of(cards.begin(), cards.end(), [&](auto& card) { return !findCard(*call.player, card).empty(); });
  if (!has(teams, team) || cards.empty() || cards.size() > ownPlaces || !owned || !differ(cards)) return {refused};
  setTeam(*call.player, team, cards);
  return after({"0", team, "0", "0"}, cards);
}

// The request is a team and two pets, "0" for none.
static Fields changePets(Call& call) {
  const std::string team = call.field(0);
  Fields asked = {call.field(1), call.field(2)};
  if (!has(teams, team) || !differ(asked)) return {refused};
  const Fields now = call.player->list("team-pets-" + team);
  for (std::size_t i = 0; i < asked.size(); i++) {
    const bool locked = now.at(i) == "-1", none = asked[i] == "0" || asked[i] == "-1";
    if (!none && (locked || !has(call.player->list("pets"), asked[i]))) return {refused};
    if (none) asked[i] = locked ? "-1" : "0";
  }
  call.player->set("team-pets-" + team, asked);
  return after({"0", team}, asked);
}

// The request is a kind of battle and the team that the player chose there; it then fights in all of them.
static Fields chooseTeam(Call& call) {
  if (!has(teams, call.field(1))) return {refused};
  call.player->set("team-of-mode", Fields(3, call.field(1)));
  return {"0", call.field(0), call.field(1)};
}

// The request is a team and who stands in its six places: its cards, and maybe one hero of somebody else.
static Fields changePlaces(Call& call) {
  const std::string team = call.field(0);
  if (!has(teams, team) || call.request.size() != 1 + places) return {refused};
  const Fields stand(call.request.begin() + 1, call.request.end());
  const auto hired = std::count_if(stand.begin(), stand.end(), [&](auto& card) {
    return card != "0" && !has(call.player->list("team-" + team), card);
  });
  if (hired > 1 || !differ(stand)) return {refused};
  call.player->set("places-" + team, stand);
  return after({"0", team}, stand);
}

// The request is a kind of place and its index: for a hero in the tower, or for a pet in all teams. Places open one
// after the other.
static Fields openPlace(Call& call) {
  const std::string heroes = "1", pets = "2";
  const std::string tooLittleMoney = "1", alreadyOpen = "2", vipTooLow = "3", othersFirst = "4";
  Player& player = *call.player;
  const bool forHero = call.field(0) == heroes;
  const Fields& now = player.list("team-pets-1");
  const int open = forHero ? int(player.number("tower-places"))
                           : int(std::ranges::count_if(now, [](auto& pet) { return pet != "-1"; }));
  const int index = std::atoi(call.field(1).c_str());
  const Fields rule = forHero ? split(config("Config_of_OpenHeroSlot", call.field(1)), '/')
                              : split(config("Config_of_OpenPetSlot"), ',');
  if ((!forHero && call.field(0) != pets) || index < 0 || rule.size() != 3) return {"-1"};
  if (index < open) return {alreadyOpen};
  if (index > open) return {othersFirst};
  const std::string &vip = rule[0], &currency = rule[1], &price = rule[2];
  if (player.number("vip") < std::stoi(vip)) return {vipTooLow};
  if (!pay(player, std::stoi(currency), std::stoi(price))) return {tooLittleMoney, "0", currency};
  if (forHero) player.add("tower-places", 1);
  else
    for (auto& team : teams) player.change("team-pets-" + team).at(std::size_t(index)) = "0";
  return {"0", currency, price, call.field(0), std::to_string(index)};
}

extern const Commands teamCommands = {
    {30, changeHeroes}, {183, openPlace}, {197, changePets}, {214, chooseTeam}, {215, changePlaces}};

} // namespace server
