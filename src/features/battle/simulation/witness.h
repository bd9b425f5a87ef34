#pragma once
// What a computed battle tells whoever wants to show it. The battle takes the same course with and without a witness.
class YCardSystem;
class YInitiativeEffect;
class YSkillEffectObject;

class BattleWitness {
public:
  virtual ~BattleWitness() = default;
  virtual void waveBegins() = 0; // both sides stand on the field

  // All that a skill does comes between these two, also the skills that it provokes. Who joins in a converge acts
  // because of its target.
  virtual void useBegins(const YInitiativeEffect& skill, const YCardSystem* convergedTarget) = 0;
  virtual void reaches(YCardSystem& target, const YSkillEffectObject& effect, bool alreadyLasts) = 0;
  virtual void dodges(YCardSystem& target) = 0;
  virtual void isHurt(YCardSystem& target, int damage, bool critical) = 0;
  virtual void settles(YCardSystem& target) = 0; // it has taken all of this skill
  virtual void useEnds() = 0;

  virtual void effectEnds(YCardSystem& card, const YSkillEffectObject& effect) = 0;
  virtual void dies(YCardSystem& card) = 0;
};
