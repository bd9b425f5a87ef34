#pragma once
#include "engine/scene/node.h"
#include "player/combinations.h"

// Gems on a hero's card, one above the other, for the combinations of a formation that he belongs to. The first four
// of them have a colour each; his former gems go.
void markCombinations(eng::Node* card, const KCardInfoModel& hero, const MCardsCombSystem::Groups& groups, eng::Vec at,
                      float scale = 1);
void unmarkCombinations(eng::Node* card);
