#pragma once
// What a skill, an attack or a state shows, made by its name:
//   YSkillEffectDefine::named("0106")->getShowEffect(from, to)->startActionIn(node);
#include "effects/steps.h"

#include <string_view>

class YSkillEffectDefine : public eng::Object {
public:
  static eng::Ref<YSkillEffectDefine> named(std::string_view effect); // none for an unknown name
  static std::vector<std::string_view> names();                       // of all effects

  // Trees of steps, new ones each time, for whoever starts them: what leaves one point for the other, and what happens
  // there when it has arrived. The second may be none.
  virtual EffectStep getShowEffect(const eng::Vec& /*from*/, const eng::Vec& /*to*/) { return nullptr; }
  virtual EffectStep getArriveEffect(const eng::Vec& /*from*/, const eng::Vec& /*to*/) { return nullptr; }

  // Files that both show. Loaded before the battle begins, they cost none of its frames.
  std::vector<std::string> getPictures();

  // The turn that points a picture drawn upwards from one place to another: 90 to the right, 270 to the left.
  static float getDoublePointRotation(eng::Vec from, eng::Vec to);
  static float getDoublePointLength(eng::Vec from, eng::Vec to);
};
