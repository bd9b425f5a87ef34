#include "shell/server/battle/requests.h"

#include "shell/server/features/cards.h"
#include "shell/server/features/hire.h"

#include <algorithm>

namespace server::combat {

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
    if (card.empty()) return {id.size() > longestOwner ? Team::CardGone : Team::HiredHeroGone};
    leadership += rowOf("hero_info", card[CardHero]).number("leadership") +
                  configNumber("Breakup_Add_Imperium", card[CardBreakthroughs]);
  }
  if (leadership > player.number("leadership")) return {Team::TooLittleLeadership};
  for (auto& pet : pets)
    if (!std::ranges::count(player.list("pets"), pet) || std::ranges::count(pets, pet) > 1) return {Team::PetGone};
  return {Team::None, lineUp(player, places, pets)};
}

Fields inPieces(const std::string& record) {
  Fields pieces = {std::to_string(record.size())};
  for (std::size_t i = 0; i < record.size(); i += 255) pieces.push_back(record.substr(i, 255));
  return pieces;
}

} // namespace server::combat
