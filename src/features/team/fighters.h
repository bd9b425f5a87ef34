#pragma once
// Heroes who stand in a formation, as each screen shows them that lets the player arrange one.
#include "player/card_system.h"
#include "player/pet_teams.h"
#include "ui/change_queue.h"

// By their places; none where nobody stands, or somebody who does not count for combinations.
using Fighters = std::vector<KCardInfoModel*>;

void markCombinations(WChangeQueueLayer& places, const Fighters& fighters);

// One of them in detail, with what the others and the pets add to him.
eng::Ref<eng::Node> fighterDetail(const eng::Ref<KCardInfoModel>& hero, const Fighters& fighters,
                                  const std::vector<PetPlace>& pets);
