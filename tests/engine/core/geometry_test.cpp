/*
 * Compares the sine and cosine kept in an Angle with exact values at quarter turns and with the
 * standard library elsewhere.
 */
#include "engine/core/geometry.h"

#include <cmath>
#include <gtest/gtest.h>
#include <limits>

using namespace eng;

TEST(Angles, AreExactAtQuarterTurns) {
  // 3600270 is ten thousand turns and 270 degrees, so whole turns must come off without rounding.
  for (auto [degrees, sine, cosine] : {std::tuple{0.f, 0.f, 1.f},
                                       {90.f, 1.f, 0.f},
                                       {180.f, 0.f, -1.f},
                                       {-90.f, -1.f, 0.f},
                                       {450.f, 1.f, 0.f},
                                       {-720.f, 0.f, 1.f},
                                       {3600270.f, -1.f, 0.f}}) {
    EXPECT_EQ(Angle(degrees).sin, sine) << degrees;
    EXPECT_EQ(Angle(degrees).cos, cosine) << degrees;
  }
  for (float degrees = -1000; degrees < 1000; degrees += 0.37f) {
    ASSERT_NEAR(Angle(degrees).sin, std::sin(double(degrees) * M_PI / 180), 2e-7) << degrees;
    ASSERT_NEAR(Angle(degrees).cos, std::cos(double(degrees) * M_PI / 180), 2e-7) << degrees;
  }
  // The comparison is false for NaN, so even broken input has to give a real number.
  for (float broken : {std::numeric_limits<float>::infinity(), std::numeric_limits<float>::quiet_NaN(), 3e38f})
    EXPECT_LE(std::abs(Angle(broken).sin), 1) << broken;
}
