/*
 * Checks two ways of changing a number on screen: a label that counts through the values between,
 * and a row of digits that each roll forward on their own. The tests choose the length and number
 * of frames and compare the text on the way with the text at the end.
 */
#include "engine/text/digits.h"
#include "ui/rolling_numbers.h"
#include "widgets.h"

using namespace eng;

namespace {

struct RollingTest : Widgets, LNumberAtlasDelegate {
  std::string told;
  RollingTest() {
    rig.pictureSize("digits.png", {100, 12});
    rig.pictureSize("other/fps_images.png", {144, 32});
  }
  void numberAtlasCurBit(int digits, float width) override {
    EXPECT_EQ(width, digits * 10);
    told += std::to_string(digits);
  }
};

TEST_F(RollingTest, ScoresRunUp) {
  auto* score = put(rig.scene(), LNumberAtlas::create("0", "digits.png", {10, 12}, '0'));
  score->setDelegate(this);
  auto* label = as<Digits>(score->childAt(0));
  struct {
    // The figures fit a step of a thirtieth of the way plus 3: 3000 / 30 + 3 is 103 and needs 30
    // frames. The digits are told once, for the target, not for lengths passed on the way; a fall
    // jumps at once and tells nothing.
    int from, to, frames;
    const char *halfway, *told; // after one frame, and in all
  } cases[]{{0, 10, 4, "3", "2"}, {95, 105, 4, "98", "3"}, {0, 3000, 30, "103", "4"}, {500, 20, 1, "20", ""}};
  for (auto& c : cases) {
    score->setString(c.from, false);
    EXPECT_EQ(label->text(), std::to_string(c.from));
    told.clear();
    score->setString(c.to, true);
    rig.step();
    EXPECT_EQ(label->text(), c.halfway);
    rig.step(1. / 60, c.frames - 1);
    EXPECT_EQ(label->text(), std::to_string(c.to));
    EXPECT_EQ(told, c.told);
  }
}

TEST_F(RollingTest, CountsRollForwardDigitByDigit) {
  auto* number = LNumber::create(rig.scene(), {300, 240});
  auto shown = [=] {
    std::string text;
    // Child 0 holds the lowest digit, so the text is read from the last child down; digits left
    // over from a longer number are hidden and skipped.
    for (int i = number->count(); i-- > 0;)
      if (auto* digit = as<Digits>(number->childAt(i)); digit->visible()) text += digit->text();
    return text;
  };
  EXPECT_EQ(shown(), "0");
  for (int64_t value : {int64_t(10), INT64_MAX, int64_t(19)}) {
    number->setString(value, false);
    EXPECT_EQ(shown(), std::to_string(value));
  }
  number->setString(20, true);
  rig.step(.2);
  EXPECT_EQ(shown(), "20");
  number->setString(19, true); // nine steps for either digit
  rig.step(.1, 8);
  EXPECT_NE(shown(), "19");
  rig.step(.2, 9);
  EXPECT_EQ(shown(), "19");
}

} // namespace
