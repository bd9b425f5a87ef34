/*
 * Finds an effect's class by name and does the shared work around its two trees of steps:
 * collecting their picture names, and measuring the turn and distance between two points.
 */
#include "battle/skills/skill_effect.h"

#include "engine/core/text.h"
#include "support/class.h"

#include <cmath>

using namespace eng;

Ref<YSkillEffectDefine> YSkillEffectDefine::named(std::string_view effect) {
  const auto* known = Class::forName(fmt("YSKill_%s", effect));
  return known ? as<YSkillEffectDefine>(known->newInstance()) : nullptr;
}

std::vector<std::string> YSkillEffectDefine::getPictures() {
  std::vector<std::string> names;
  for (auto& tree : {getShowEffect({}, {}), getArriveEffect({}, {})})
    if (tree)
      for (auto& name : tree->getPictures()) names.push_back(name);
  return names;
}

float YSkillEffectDefine::getDoublePointRotation(Vec from, Vec to) {
  if (from == to) return 0;
  const Vec way = to - from;
  // Going right gives an angle of 0, which the step for negatives would raise to 180, ending at
  // 270, to the left. Straight down goes from -90 over 90 and 270 to 180.
  if (way.y == 0 && way.x >= 0) return 90;
  // Effects are tuned to this value of pi.
  float angle = float(std::atan(double(way.y / way.x)) * 180 / 3.14);
  if (angle <= 0) angle += 180;
  if (way.y < 0) angle += 180;
  return 450 - angle;
}

float YSkillEffectDefine::getDoublePointLength(Vec from, Vec to) {
  const Vec way = to - from;
  return std::sqrt(way.x * way.x + way.y * way.y);
}
