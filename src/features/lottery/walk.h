#pragma once
// The way of the light over the board before it stops on the card that was won: it wanders for a while, and then takes
// the shortest way there. It steps only on cards that still lie there.
#include "lottery/system.h"

#include <random>

struct BoardWalk {
  // Cells count from 0, row by row from the upper left.
  static std::vector<int> find(int from, int won, const std::array<bool, LotteryBoard::cells>& taken,
                               std::mt19937& random);
  static float secondsBefore(int step, int steps); // it begins slowly, hurries, and comes to rest
};
