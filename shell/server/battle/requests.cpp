/*
 * Stands between the players' requests and the fight itself. A team is either checked as a player
 * sends it or read from what he keeps for a kind of battle, and both ways end in lineUp. The
 * battle then adds what depends on kind and player, and the record is cut up for the answer.
 */
#include "shell/server/battle/requests.h"

#include "shell/server/features/cards.h"
#include "shell/server/features/hire.h"

#include <algorithm>

namespace server::combat {

// Returns at the first fault, and builds the line-up only when there is none. Empty places are
// removed first, or two of them would count as a card sent twice.
Team chosenTeam(const Player& player, Fields places, Fields pets) {
  std::erase(places, "0");
  std::erase_if(pets, [](auto& pet) { return pet == "0" || pet == "-1"; });
  if (places.empty()) return {Team::Nobody};
  int leadership = 0;
  for (auto& id : places) {
    if (std::ranges::count(places, id) > 1) return {Team::CardGone};
    if (!hiredCard(player, id).empty()) continue; // he weighs nothing
    const Fields card = findCard(player, id);
    constexpr std::size_t longestOwner = 10;
    // Short ids are numbers of owners, so a hired hero is missing; ids from addCard have over 32
    // characters.
    if (card.empty()) return {id.size() > longestOwner ? Team::CardGone : Team::HiredHeroGone};
    leadership += rowOf("hero_info", card[CardHero]).number("leadership") +
                  configNumber("Breakup_Add_Imperium", card[CardBreakthroughs]);
  }
  if (leadership > player.number("leadership")) return {Team::TooLittleLeadership};
  for (auto& pet : pets)
    if (!std::ranges::count(player.list("pets"), pet) || std::ranges::count(pets, pet) > 1) return {Team::PetGone};
  return {Team::None, lineUp(player, places, pets)};
}

// Only for real faults: None has no code, and at() throws for it.
std::string refusalOf(Team::Fault fault) {
  static const std::map<Team::Fault, std::string> codes = {{Team::Nobody, "13"},
                                                           {Team::CardGone, "10"},
                                                           {Team::HiredHeroGone, "11"},
                                                           {Team::PetGone, "12"},
                                                           {Team::TooLittleLeadership, "6"}};
  return codes.at(fault);
}

LineUp keptTeam(const Player& player, Kind kind) {
  // The order is that of the entries in "team-of-mode", so it must not change.
  enum { Stages, Players, Boss };
  const auto mode = kind == WorldBoss                                        ? Boss
                    : kind == Campaign || kind == Tower || kind == Fairyland ? Stages
                                                                             : Players;
  const std::string& team = player.list("team-of-mode").at(mode);
  Fields cards = player.list("places-" + team);
  std::erase(cards, "0");
  return lineUp(player, cards, player.list("team-pets-" + team));
}

// Cards of two players may have the same ids.
static void keepApart(const LineUp& red, LineUp& blue) {
  const auto isRed = [&](const std::string& id) {
    const auto has = [&](auto& all) { return std::ranges::count(all, id, &Fighter::id) > 0; };
    return has(red.cards) || has(red.links);
  };
  // Repeats until the id is free among the red ones. Pets go through the same renaming, so that
  // they still name the cards they strengthen.
  const auto rename = [&](std::string& id) {
    while (isRed(id)) id = "other-" + id;
  };
  for (auto& fighter : blue.cards) rename(fighter.id);
  for (auto& fighter : blue.links) rename(fighter.id);
  for (auto& pet : blue.pets) std::ranges::for_each(pet.strengthens, rename);
}

void applyOdds(const Player& player, LineUp& lineUp) {
  // Percentages: odds of 150 turn 1000 health into 1500, and 100 changes nothing.
  for (auto& fighter : lineUp.cards)
    for (double* value : {&fighter.strength.health, &fighter.strength.damage, &fighter.strength.speed})
      *value *= double(player.number("odds")) / 100;
}

// Works on its own copy of the setup. Only the red side gets the player's odds here; those of a
// rival must be applied before the call.
Result battle(const Player& player, Setup setup, unsigned seed) {
  const char* const limit = setup.kind == WorldBoss ? "boss"
                            : setup.kind == Tower   ? "tower"
                            : setup.kind == Ladder  ? "pvp"
                                                    : "stage";
  // Replaces whatever time the caller has set.
  setup.seconds = configNumber("Battle_Time_limit", limit);
  setup.bonus = std::atof(player.text("score-bonus").c_str());
  if (setup.kind == Campaign && player.number("today-guild-bonus"))
    for (auto& fighter : setup.red.cards) fighter.strength.damage *= 1.05;
  applyOdds(player, setup.red);
  for (auto& wave : setup.blue) keepApart(setup.red, wave);
  return fight(setup, seed);
}

// 600 bytes give "600" and pieces of 255, 255 and 90; an empty record gives just "0".
Fields inPieces(const std::string& record) {
  Fields pieces = {std::to_string(record.size())};
  for (std::size_t i = 0; i < record.size(); i += 255) pieces.push_back(record.substr(i, 255));
  return pieces;
}

} // namespace server::combat
