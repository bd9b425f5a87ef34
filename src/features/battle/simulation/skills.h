#pragma once
// The skills of a card in a computed battle: those that it uses, also its normal attack, and those that always work.
#include "battle/simulation/clock.h"
#include "battle/simulation/set_up.h"

class YCardSystem;
class YSkillEffectObject;
using Targets = std::vector<YCardSystem*>;

// Whom a skill reaches just now, as its row tells for so many places of the side that it is for.
Targets targetsOf(YCardSystem& card, const YSkillNode& skill);

class YInitiativeEffect : public YTimeProcessNode {
public:
  YInitiativeEffect(YCardSystem& card, eng::Ref<YSkillNode> skill);
  const YSkillNode& getSkillNode() const { return *skill_; }
  YCardSystem& getCardSystem() const { return *card_; }
  void setCardSystem(YCardSystem& card) { card_ = &card; } // who uses it from now on
  void setTouchOffSkill();                                 // finds the skill that follows each use

  // Uses it now, on the given cards or on those whom it reaches. When it cannot be used, the normal attack takes the
  // place of an attack.
  void startEffect(Targets targets = {});
  void strikeBack(YCardSystem& attacker, float damage);
  void startConverge(); // all who can join in

  bool getCdSwitch() const { return ready_; }
  void refreshCd(); // ready at once
  float getSkillManaCost() const;
  bool isNeeded() const; // what heals or gives mana is, while one of its targets lacks it
  bool worksAt(float bloodShare) const { return bloodShare <= skill_->getBloodTouchOff() / 100 + .001f; }

private:
  void openCd() { ready_ = true; }
  void logicEffect(const Targets& targets);
  void logicEffectWithNoConverge();
  eng::Ref<YSkillEffectObject> getEffectObject(YCardSystem& target) const;
  void apply(YCardSystem& target, YSkillEffectObject& effect);
  void attackJudge(const YSkillEffectObject& effect, int count);

  YCardSystem* card_;
  eng::Ref<YSkillNode> skill_;
  eng::Ref<YInitiativeEffect> touchOffEffect_;
  bool ready_ = true, inUse_ = false;
};

class YPassiveEffect : public eng::Object {
public:
  YPassiveEffect(YCardSystem& card, eng::Ref<YSkillNode> skill) : card_(card), skill_(std::move(skill)) {}
  void startEffect();

private:
  YCardSystem& card_;
  eng::Ref<YSkillNode> skill_;
};
