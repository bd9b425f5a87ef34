/*
 * Builds a battle from the record in a server's answer and, by walking that record, finds the
 * pictures to load before the battle is shown.
 */
#include "battle/replay/set_up.h"

#include "battle/record/frames.h"
#include "battle/skills/skill_effect.h"
#include "data/skills.h"

#include <set>

eng::Ref<BattleInitInfo> BattleInitInfo::read(const Fields& answer, int size) {
  std::string record = answer.record(size);
  return record.empty() ? nullptr : eng::make<BattleInitInfo>(std::move(record));
}

std::vector<std::string> BattleInitInfo::getPictures() const {
  std::set<std::string> effects, pictures;
  // A live battle computes its record part by part, so the frames cannot name its later skills; it
  // is asked for them itself.
  if (Live_)
    for (auto& name : Live_->getEffects()) effects.insert(name);
  // The loop shortens a view, so the record stays whole.
  for (std::string_view rest = record; const auto frame = battle::takeFrame(rest);) {
    const auto event = frame->event();
    if (!event || event->GetDescriptor() != battle::TurnEvent::descriptor()) continue;
    for (auto& attack : static_cast<const battle::TurnEvent&>(*event).attack())
      effects.insert(
          KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(attack.skill().no())->getSkillEffName());
  }
  for (auto& name : effects)
    if (auto effect = YSkillEffectDefine::named(name))
      for (auto& picture : effect->getPictures()) pictures.insert(picture);
  return {pictures.begin(), pictures.end()};
}
