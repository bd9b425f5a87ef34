#include "engine/app/rig.h"

#include <gmock/gmock.h>

namespace eng {
namespace {
using testing::ElementsAre;
using testing::FloatEq;
using testing::Pointwise;

// What a timer is given over frames of uneven length.
TEST(Timers, GiveWholeIntervalsAndKeepTheRest) {
  struct Case {
    float interval, first;
    int calls;
    std::vector<double> frames;
    std::vector<float> given;
  };
  const std::vector<Case> cases = {
      {1, -1, -1, {0.5, 0.4, 0.2, 0.8, 0.1}, {1, 1}},      // 1.1 keeps 0.1
      {1, -1, -1, {2.5, 0.5}, {2, 1}},                     // a stall is one call
      {1, -1, -1, std::vector<double>(60, 1.0 / 60), {1}}, // a second of frames is a second
      {0.1f, -1, -1, std::vector<double>(60, 1.0 / 60), std::vector<float>(10, 0.1f)},
      {1.0f / 60, -1, -1, {0.001, 0.25}, {0.001f, 0.25f}}, // every frame
      {0.015f, -1, 1, {0.001, 0.25}, {0.001f}},
      {1, 0, -1, {0.25, 0.5, 0.5}, {1, 1}}, // the first at once, the next after a full interval
      {1, 3, -1, {1, 1, 1, 1}, {1, 1}},
      {0.5f, -1, 2, {0.5, 0.5, 0.5}, {0.5f, 0.5f}},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(&test - cases.data());
    Rig rig;
    std::vector<float> given, ticked;
    rig.scene()->every("t", test.interval, [&](float dt) { given.push_back(dt); }, test.first, test.calls);
    Ticker ticker(test.interval, [&](float dt) { ticked.push_back(dt); }, test.first, test.calls);
    for (double frame : test.frames) rig.step(frame);
    EXPECT_THAT(given, Pointwise(FloatEq(), test.given));
    EXPECT_THAT(ticked, Pointwise(FloatEq(), test.given));
  }
}

} // namespace
} // namespace eng
