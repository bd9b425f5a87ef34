#pragma once
#include "data/combinations.h"
#include "engine/scene/node.h"

// The name of a combination, its heroes and what it does, on a row of a list. It is dim unless the combination helps.
void addCombination(eng::Node* row, int combination, bool active);

bool isOfMainTeam(const MCardsCombInfo& combination); // whose heroes make it up
