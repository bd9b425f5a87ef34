#pragma once
// What one skill does to one card, in numbers: a part that happens at once, and one that lasts and is taken back.
#include "battle/simulation/clock.h"

class YCardSystem;

class YSkillEffectObject : public YTimeProcessNode {
public:
  YSkillEffectObject(YTimeProcessManager& clock, YCardSystem& caster, YCardSystem& target);
  YCardSystem& getEnemyCardSystem() const { return caster_; }
  YCardSystem& getCardSystem() const { return target_; }

  PROP(int, SkillSerialNum)
  PROP(int, SkillTypeId) // a card has one lasting effect of each kind
  PROP(bool, IsPassive)  // and is told to nobody
  static constexpr float forever = -1, none = 0;
  PROP(float, SkillContinuance, forever) // seconds; what lasts for none of them is never taken back

  // At once.
  static constexpr float noHit = -1;
  PROP(float, SkillDamage, noHit)
  PROP(int, HitNum, 1)             // blows that share the damage
  PROP(bool, IsDiploidProbability) // a critical hit
  PROP(int, SkillFocusAttackProbability)
  PROP(float, SkillBlood)
  PROP(float, SkillMana)
  PROP(float, BlinkSpace) // percent of the time bar

  // As long as it lasts.
  PROP(float, SkillBloodLimit)
  PROP(float, SkillManaLimit)
  PROP(float, SkillImmunity)
  PROP(float, SkillDamageEffect)
  PROP(float, SkillStrength)
  PROP(float, SkillAgility)
  PROP(float, SkillIntelligence)
  PROP(float, SkillDiploidProbability)
  PROP(float, SkillDuckingProbability)
  PROP(float, SkillSpeed)
  PROP(int, IsShoes) // of such speed only the greatest counts
  PROP(float, SkillDiabolismAntibody)
  PROP(int, SkillSilence)
  PROP(int, SkillVertigo)
  PROP(int, SKillChangeSheep)
  PROP(int, SkillChangeCard) // the hero it turns into

  void startEffect();
  void onlyStartEffect();        // what happens at once; then it is gone
  void stopEffect();             // takes back what lasted
  void refreshSkillContinuace(); // it lasts anew from now on
  bool isExclusiveSpeed() const { return SkillSpeed_ > 0 && IsShoes_ == 1; }
  bool lasts() const { return SkillContinuance_ > 0 || SkillContinuance_ == forever; }

private:
  void applyAtOnce();
  void logReport();
  YCardSystem &caster_, &target_;
  float startBattleTime_ = 0;
  int speedBuffSlot_ = -1;
  bool isOn_ = false;
};
