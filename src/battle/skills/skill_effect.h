#pragma once
// What a skill shows. Each has a class of its own, registered by the name "YSKill_" and its effect's name.
#include "effects/steps.h"
#include "support/class.h"

class YSkillEffectDefine : public eng::Object {
public:
  // Trees of steps, new ones each time, for whoever starts them: what leaves one point for the other, and what happens
  // there when it has arrived. Either may be none.
  virtual EffectStep getShowEffect(const eng::Vec& /*from*/, const eng::Vec& /*to*/) { return nullptr; }
  virtual EffectStep getArriveEffect(const eng::Vec& /*from*/, const eng::Vec& /*to*/) { return nullptr; }

  // By the effect's name in the skill's row; none when there is no such class.
  static eng::Ref<YSkillEffectDefine> named(std::string_view effect) {
    const Class* found = Class::forName("YSKill_" + std::string(effect));
    auto made = found ? found->newInstance() : nullptr;
    return eng::as<YSkillEffectDefine>(made);
  }
};
