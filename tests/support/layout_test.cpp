/*
 * Checks that distances given in units land on the right points for four window sizes, measured
 * from the centre and from three corners.
 */
#include "engine/scene/stage.h"
#include "support/layout.h"

#include <gtest/gtest.h>

using namespace eng;

TEST(Layout, TurnsUnitsIntoPoints) {
  struct Case {
    Size window;
    int screenClass;
    float value;
    Vec centre, leftTop, rightTop, rightBottom;
  };
  for (auto& [window, screenClass, value, centre, leftTop, rightTop, rightBottom] :
       {Case{{320, 480}, 0, 14, {160, 200}, {10, 460}, {310, 460}, {310, 20}},
        Case{{320, 568}, 1, 14, {160, 244}, {10, 548}, {310, 548}, {310, 20}},
        Case{{640, 960}, 2, 28, {320, 400}, {20, 920}, {620, 920}, {620, 40}},
        Case{{768, 1024}, 0, 14, {384, 472}, {10, 1004}, {758, 1004}, {758, 20}}}) {
    stage().setDesign(window);
    CCPDefine::unitIdentifier();
    EXPECT_EQ(CCPDefine::screenClass(), screenClass);
    EXPECT_EQ(CCPDefine::dValue(14), value);
    EXPECT_EQ(CCPDefine::fValue(value), 14);
    EXPECT_EQ(CCPDefine::cCCPointMake(0, -40), centre);
    EXPECT_EQ(CCPDefine::ltCCPointMake(10, 20), leftTop);
    EXPECT_EQ(CCPDefine::rtCCPointMake(10, 20), rightTop);
    EXPECT_EQ(CCPDefine::rbCCPointMake(10, 20), rightBottom);
  }
}
