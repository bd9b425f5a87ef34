/*
 * Checks that random numbers stay below their limit, reach both ends, and are 0 for a limit of
 * nought or less.
 */
#include "engine/core/clock.h"

#include <gtest/gtest.h>

TEST(RandomNumbers, CanBeSpreadAroundNought) {
  eng::seed(7);
  int least = 0, most = 0;
  for (int i = 0; i < 10000; i++) {
    // An unsigned result would wrap here and not go below 0.
    const auto spread = eng::rnd(9) - 4;
    EXPECT_GE(double(spread), -4);
    EXPECT_LE(double(spread), 4);
    least = std::min(least, spread);
    most = std::max(most, spread);
  }
  EXPECT_EQ(least, -4);
  EXPECT_EQ(most, 4);
  EXPECT_EQ(eng::rnd(0), 0);
  EXPECT_EQ(eng::rnd(-5), 0);
}
