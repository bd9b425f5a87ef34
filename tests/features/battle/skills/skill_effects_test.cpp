/*
 * Plays the named skill effects in a rigged scene and checks their pictures, their durations,
 * their names and the geometry between two points. The fixture chooses the asset folder by the
 * size of the surface and collects what the engine logs, so a complaint while an effect is built
 * or played fails the test. Package and search path have to be set before an effect is asked for.
 * The checks of names and angles do without the fixture.
 */
#include "battle/skills/skill_effect.h"

#include "engine/app/rig.h"
#include "engine/core/clock.h"
#include "engine/io/files.h"
#include "places.h"
#include "support/layout.h"

#include <gtest/gtest.h>

using namespace eng;

struct SkillEffects : testing::TestWithParam<Size> {
  SkillEffects() : rig(GetParam()) {
    files::setPackage(places::package);
    files::clearPaths();
    files::addPath(GetParam().w >= 600 ? "iphonehd" : "iphone");
    CCPDefine::unitIdentifier();
    setLog([this](std::string_view, int, std::string_view line) { log += std::string(line) + "\n"; });
  }
  // The log callback holds this fixture, so it is taken away before log is destroyed.
  ~SkillEffects() override {
    setLog({});
    files::clearPaths();
  }
  Rig rig;
  std::string log;
};
INSTANTIATE_TEST_SUITE_P(Surfaces, SkillEffects, testing::Values(Size{320, 480}, Size{640, 960}),
                         [](auto& info) { return info.param.w < 600 ? "small" : "large"; });

TEST_P(SkillEffects, AreThereWithAllTheirFiles) {
  const auto names = YSkillEffectDefine::names();
  EXPECT_EQ(names.size(), 549u);
  const Vec middle = rig.scene()->middle();
  for (auto name : names) {
    const auto effect = YSkillEffectDefine::named(name);
    ASSERT_TRUE(effect) << name;
    // The first target is the starting point itself, a way of length zero; the others lie along
    // one axis and at a slant.
    for (Vec to : {middle, middle + Vec{0, 200}, middle + Vec{-120, -90}}) {
      auto* host = rig.scene()->add(make<Node>());
      for (auto& tree : {effect->getShowEffect(middle, to), effect->getArriveEffect(middle, to)})
        if (tree) tree->startActionIn(host);
      ASSERT_TRUE(host->childAt(0)) << name << " shows nothing when it begins";
      rig.step(.1f, 3);
      host->remove();
    }
  }
  EXPECT_EQ(log, "");
}

TEST_P(SkillEffects, TakeTheirTime) {
  const struct {
    const char* name;
    float launch, impact;
  } cases[] = {{"0201", 1.6f, 0},    {"0204", 2.85f, 0}, {"0226", 4.9f, 0},     {"0228", 1.45f, 0},  {"9962", .42f, 0},
               {"A0017", 10.28f, 0}, {"A0077", 3.3f, 0}, {"A0103_01", 1.2f, 0}, {"0001", .01f, 1.2f}};
  for (auto& [name, launch, impact] : cases) {
    const auto effect = YSkillEffectDefine::named(name);
    EXPECT_NEAR(effect->getShowEffect({}, {10, 10})->getTotalDuration(), launch, 1e-4) << name;
    // An effect may come without an arrival, which counts as 0 seconds.
    const auto arrival = effect->getArriveEffect({}, {10, 10});
    EXPECT_NEAR(arrival ? arrival->getTotalDuration() : 0, impact, 1e-4) << name;
  }
}

TEST(SkillEffectNames, AreExact) {
  for (const char* name : {"", "0010", "a0014", "0029", "A0014 ", "YSKill_0001"})
    EXPECT_FALSE(YSkillEffectDefine::named(name)) << name;
}

TEST(SkillEffectAngles, PointFromOnePlaceToAnother) {
  // Angles grow from +y towards +x, so {9, 5} is 90. They are not folded back below 360: the
  // diagonal gives 404.97717, not about 45.
  const struct {
    Vec to;
    float angle;
  } cases[] = {{{5, 5}, 0},          {{9, 5}, 90},         {{1, 5}, 270},
               {{5, 9}, 359.95435f}, {{5, 1}, 180.04565f}, {{9, 9}, 404.97717f}};
  for (auto& [to, angle] : cases) EXPECT_NEAR(YSkillEffectDefine::getDoublePointRotation({5, 5}, to), angle, 1e-4);
  EXPECT_EQ(YSkillEffectDefine::getDoublePointLength({}, {3, 4}), 5);
}
