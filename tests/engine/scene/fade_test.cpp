/*
 * Fades from a red scene to a blue one within a second and reads the mixed pixels back from the
 * surface.
 */
#include "engine/app/rig.h"
#include "engine/draw/letters.h"

namespace eng {
namespace {

struct Fade : Drawing {};

TEST_F(Fade, ShowsTheOldSceneOverTheNewOne) {
  Rig rig({8, 8});
  rig.scene()->add(shade({255, 0, 0}, 255));
  auto next = make<Scene>();
  next->add(shade({0, 0, 255}, 255));
  stage().replace(next, 1);
  // The first step takes no time. Then 0.5 s give half of each, 0.75 s a quarter of red, and 1.05
  // s pass the end.
  const struct {
    double seconds;
    int red, blue;
  } moments[] = {{0.1, 255, 0}, {0, 255, 0}, {0.5, 128, 127}, {0.25, 64, 191}, {0.3, 0, 255}};
  for (auto& moment : moments) {
    rig.step(moment.seconds);
    Pixels pixels = readSurface(8, 8);
    SCOPED_TRACE(&moment - moments);
    EXPECT_NEAR(pixels.bytes[0], moment.red, 2);
    EXPECT_NEAR(pixels.bytes[2], moment.blue, 2);
    EXPECT_TRUE(std::equal(pixels.bytes.begin(), pixels.bytes.end() - 4, pixels.bytes.begin() + 4)); // all over
  }
}

} // namespace
} // namespace eng
