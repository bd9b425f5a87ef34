/*
 * Marks combinations on the cards of a formation and opens the details of one hero, both from a
 * list of fighters that is indexed by place.
 */
#include "team/fighters.h"

#include "navigation/screens.h"
#include "player/combinations.h"
#include "support/layout.h"
#include "ui/combination_marks.h"

using namespace eng;

void markCombinations(WChangeQueueLayer& places, const Fighters& fighters) {
  Fighters present = fighters;
  std::erase(present, nullptr);
  const auto groups = MCardsCombSystem::shareMCardsCombSystem()->getCardCombDICTByTeamCardID(present);
  for (int place = 0; place < places.placeCount(); place++) {
    auto& card = places.getQueueObjectAtIndex(place).object;
    const auto* hero = place < int(fighters.size()) ? fighters[size_t(place)] : nullptr;
    // Old marks go first, since this runs again after each exchange; a card whose place has no
    // fighter stays unmarked.
    if (card) unmarkCombinations(card.get());
    if (card && hero) markCombinations(card.get(), *hero, groups, DP(5, 15));
  }
}

// The screen gets a list of three in this order: the hero, the ids of the pets in filled places,
// and the fighters without the gaps.
Ref<Node> fighterDetail(const Ref<KCardInfoModel>& hero, const Fighters& fighters, const std::vector<PetPlace>& pets) {
  auto petIds = list(), others = list();
  for (auto& place : pets)
    if (place.pet) petIds->add(place.pet->getCardId());
  for (auto* other : fighters)
    if (other) others->add(other);
  return screen("WHeaderDetailInfo", list({hero, petIds, others}));
}
