/*
 * Carries out what a skill does to one card: a part that strikes, heals or drains at once, and
 * numbers that are added to the card and later taken back. startEffect() does both and, when the
 * effect lasts, stays on the clock until stopEffect() applies the same numbers with the opposite
 * sign. onlyStartEffect() does just the first part. Leaving the clock or the card may drop the
 * last reference to the object, so these methods hold one to themselves while they run.
 */
#include "battle/simulation/effect.h"

#include "battle/simulation/manager.h"
#include "battle/simulation/witness.h"

using namespace eng;

YSkillEffectObject::YSkillEffectObject(YTimeProcessManager& clock, YCardSystem& caster, YCardSystem& target)
    : YTimeProcessNode(clock), caster_(caster), target_(target) {}

void YSkillEffectObject::startEffect() {
  const Ref<YSkillEffectObject> self = this;
  startBattleTime_ = clock().getGameProcess();
  // A positive duration gets its end scheduled, and forever waits until something stops it. With
  // none the card forgets the effect here, since stopEffect() will not do so later.
  if (SkillContinuance_ > 0) addScheduleOnce(&YSkillEffectObject::stopEffect, SkillContinuance_);
  else if (!lasts()) target_.forget(*this);
  isOn_ = lasts();
  applyAtOnce();
  // Without a duration these changes stay for good: isOn_ is false, so stopEffect() returns at
  // once.
  target_.takeChanges(*this, 1);
  if (isExclusiveSpeed()) speedBuffSlot_ = target_.addSpeed(SkillSpeed_);
  if (!IsPassive_) logReport();
  if (!isOn_) removeFromTimeManager();
}

void YSkillEffectObject::onlyStartEffect() {
  const Ref<YSkillEffectObject> self = this;
  applyAtOnce();
  removeFromTimeManager();
}

void YSkillEffectObject::applyAtOnce() {
  if (target_.isDead()) return;
  // A damage of 0 still goes to beAttack(), where it can set off a converge; a negative one such
  // as noHit does not. Fractions of a blow are cut off: 100 over 3 blows gives 33 each.
  if (SkillDamage_ >= 0)
    target_.beAttack({.CardSystem = &caster_,
                      .Damage = int(SkillDamage_ / float(HitNum_)),
                      .AttackType = caster_.getCardNode().getCardTypeOfAttack(),
                      .FocusAttackProbability = SkillFocusAttackProbability_,
                      .IsDiploidProbability = IsDiploidProbability_,
                      .AttackCount = HitNum_});
  if (SkillBlood_ > 0) target_.addBlood(SkillBlood_, true);
  if (SkillBlood_ < 0) target_.loseBlood(-SkillBlood_);
  if (SkillMana_ > 0) target_.addEn(SkillMana_);
  if (SkillMana_ < 0) target_.reduceEn(-SkillMana_);
  if (BlinkSpace_ > 0) target_.addProgressBar(BlinkSpace_);
}

void YSkillEffectObject::stopEffect() {
  // The flag lets the changes be taken back just once, whether the time runs out or something ends
  // the effect earlier.
  if (!std::exchange(isOn_, false)) return;
  const Ref<YSkillEffectObject> self = this;
  auto& record = target_.getCardNode().record;
  const float lasted = clock().getGameProcess() - startBattleTime_;
  // Has to come before takeChanges(), while the values of the card still contain this effect.
  if (target_.getCardCurrentImmunity() >= 100 && SkillImmunity_ > 0)
    record.immuneTime = std::max(record.immuneTime, lasted);
  if (target_.getCardCurrentDuckingProbability() >= 100 && SkillDuckingProbability_ > 0)
    record.duckingTime = std::max(record.duckingTime, lasted);
  target_.takeChanges(*this, -1);
  if (speedBuffSlot_ >= 0) target_.removeSpeed(speedBuffSlot_);
  target_.forget(*this);
  removeFromTimeManager();
  if (auto* witness = target_.battle().witness(); witness && !IsPassive_) witness->effectEnds(target_, *this);
}

void YSkillEffectObject::refreshSkillContinuace() {
  if (SkillContinuance_ <= 0) return;
  // Otherwise the old end would still come. An effect of 5 seconds that is refreshed after 3 lasts
  // 8 in all.
  removeSchedule(&YSkillEffectObject::stopEffect);
  addScheduleOnce(&YSkillEffectObject::stopEffect, SkillContinuance_);
}

// What it has changed, for the log of the battle.
void YSkillEffectObject::logReport() {
  const float values[] = {std::max(SkillDamage_, 0.f),
                          SkillBlood_,
                          SkillMana_,
                          std::max(BlinkSpace_, 0.f),
                          SkillBloodLimit_,
                          SkillManaLimit_,
                          SkillImmunity_,
                          SkillDamageEffect_,
                          SkillStrength_,
                          SkillAgility_,
                          SkillIntelligence_,
                          SkillDiploidProbability_,
                          SkillDuckingProbability_,
                          SkillSpeed_,
                          SkillDiabolismAntibody_,
                          float(std::max(SkillVertigo_, 0)),
                          float(SkillSilence_ == 1),
                          float(SKillChangeSheep_)};
  // The place in the array is the code in the log, so a new value belongs at the end. Zeros are
  // left out.
  for (int code = 0; code < int(std::size(values)); code++)
    if (values[code] != 0)
      target_.law().arrActionLog.push_back({.skill = SkillSerialNum_,
                                            .time = startBattleTime_,
                                            .byMonster = caster_.getCardNode().getIsMonster() != 0,
                                            .by = caster_.OrderId,
                                            .code = code,
                                            .onMonster = target_.getCardNode().getIsMonster() != 0,
                                            .on = target_.OrderId,
                                            .value = values[code]});
}
