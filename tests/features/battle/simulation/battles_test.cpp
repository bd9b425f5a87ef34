/*
 * Computes a thousand seeded battles that nobody sees, and checks that the count of living objects
 * returns to where it was and that neither side wins nearly always.
 */
#include "line_ups.h"

#include <gtest/gtest.h>

using namespace eng;
using ComputedBattle = LineUps;

TEST_F(ComputedBattle, AnyTwoSidesEndAndLeaveNothingBehind) {
  int won = 0;
  const auto fight = [&](unsigned seed) {
    auto battle = make<YGameManager>(any(seed), seed);
    battle->calculateBattleResult();
    won += battle->law().getIsWin();
  };
  fight(0); // reads the tables
  // The cards that the set-ups leave in the shared dictionary must go before each count, or they
  // would pass for leftovers.
  KCardSystem::shareKCardSystem()->removeBattleArray();
  const int before = Object::alive();
  for (unsigned seed = 1; seed <= 1000; seed++) fight(seed);
  KCardSystem::shareKCardSystem()->removeBattleArray();
  EXPECT_EQ(Object::alive(), before);
  EXPECT_GT(won, 300);
  EXPECT_LT(won, 900);
}
