#pragma once
// Marks the winner of the war between servers, wherever players are listed.
#include "engine/scene/node.h"

#include <string>

inline eng::Call<bool(const std::string& userId)> isMultiSWarWinner; // filled by the war

void decorateChampion(eng::Node* row, const std::string& userId); // a crown and laurels on his row, nothing on others
