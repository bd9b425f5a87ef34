#pragma once
// A card in a computed battle. Its time bar fills with the steps of the clock: at the half it may help, when it is full
// it attacks.
#include "battle/simulation/effect.h"
#include "battle/simulation/set_up.h"
#include "battle/simulation/skills.h"
#include "engine/core/call.h"

class YArraySystem;
class YCardPositionSystem;
class YGameLawController;
class YGameManager;

struct YDamageObject {
  YCardSystem* CardSystem = nullptr; // who strikes
  int Damage = 0;                    // of one hit
  int AttackType = 0;
  int FocusAttackProbability = 0; // percent, that all strike along
  bool IsDiploidProbability = false;
  int AttackCount = 1;
};

class YCardSystem : public YTimeProcessNode {
public:
  YCardSystem(YCardPositionSystem& place, eng::Ref<YCardNode> node, int orderId);
  ~YCardSystem() override;

  const int OrderId; // as the log of the battle names it
  YCardNode& getCardNode() const { return *node_; }
  YCardPositionSystem& place() const { return place_; }
  YArraySystem& side() const;
  YGameManager& battle() const;
  YGameLawController& law() const;
  bool isEnemy() const;

  // Attributes as they are now.
  PROP(float, CardCurrentBlood)
  PROP(float, CardCurrentMana)
  PROP(float, CardBloodLimit)
  PROP(float, CardManaLimit)
  PROP(float, CardBloodBase) // without what raises the whole card
  PROP(float, CardManaBase)
  PROP(float, CardDamageBase)
  PROP(float, CardCurrentDamage)
  PROP(float, CardCurrentImmunity) // percent of the damage that it is spared
  PROP(float, CardCurrentStrength)
  PROP(float, CardCurrentAgility)
  PROP(float, CardCurrentIntelligence)
  PROP(float, CardCurrentDiploidProbability)
  PROP(float, CardCurrentDuckingProbability)
  PROP(float, CardCurrentSpeed)
  PROP(float, CardCurrentDiabolismAntibody)
  PROP(int, IsCardSilence) // how many effects silence it
  PROP(int, IsCardVertigo)
  PROP(float, RoundTime)
  PROP(float, RoundNowTime)
  bool isDead() const { return isDead_; }
  bool canJoin() const { return isHalfRound_ && IsCardVertigo_ < 1; } // in a converge: past the half of its round
  bool getIsBeConverge() const { return isBeConverge_; }
  float bloodShare() const { return CardBloodLimit_ > 0 ? CardCurrentBlood_ / CardBloodLimit_ : 0; }
  float manaShare() const { return CardManaLimit_ > 0 ? CardCurrentMana_ / CardManaLimit_ : 1; }
  float progress() const; // of the time bar, up to 1; full while it acts because of that

  void addBlood(float amount, bool cured);
  void reduceBlood(float amount);
  void addEn(float amount);
  void reduceEn(float amount);
  void addProgressBar(float percent);

  // Speed of shoes: the place that it takes, -1 when there is none left.
  int addSpeed(float speed);
  void removeSpeed(int index);

  // Acting.
  void updateAction(float dt) override;
  void normalAttack();
  void convergeAction(const YCardSystem& target);       // joins in, at once
  void addRoundCall(eng::Call<void()> call, int count); // at the ends of so many rounds, -1 for all

  // What others do to it.
  void beAttack(const YDamageObject& hit);
  void loseBlood(float amount); // as a skill takes it: with the rest, while all strike it
  void convergedEnd();

  // Effects. A second one of a kind only lets the first one last longer: then none is kept, and the answer is false.
  bool addSkillEffectObject(YSkillEffectObject& effect);
  void takeChanges(const YSkillEffectObject& effect, int sign); // 1 when it begins, -1 when it ends
  void forget(YSkillEffectObject& effect);
  void keepPassive(YSkillEffectObject& effect); // one of those that add up
  void startPassiveEffect();
  void removeAllPassiveEffect();
  void startPetAdditionEffect(); // of a pet, for the cards of its side
  void removePetAdditionEffect();

  void leave(); // the clock, with all that it has there

  // Between waves, and at the end.
  void refreshHeroState();
  void refreshHeroBuffState();
  void removeBuff();
  void recordInitialBlood();
  void recordSurplusBloodAndMana();

private:
  using Skills = std::vector<eng::Ref<YInitiativeEffect>>;
  using Effects = std::vector<eng::Ref<YSkillEffectObject>>;
  using EffectsByKind = std::map<int, eng::Ref<YSkillEffectObject>>;

  void initCardSystem();
  void initSkill(int key);
  void addCardStrength(float amount);
  void addCardAgility(float amount);
  void addCardIntelligence(float amount);
  void changeBloodLimit(float by);
  void changeEnLimit(float by);

  void startAuxiliaryInitiativeEffect();
  void startAttackInitiativeEffect();
  bool canUse(const YInitiativeEffect& skill) const;
  struct Chance {
    eng::Ref<YInitiativeEffect> skill;
    float weight;
  };
  std::vector<Chance> chances(const Skills& skills) const;
  void roundFinishAction();

  void beConverged(YCardSystem& attacker, YArraySystem& attackers);
  void startBeAttackEffect(int damage, YCardSystem& attacker);
  void cardDeadAction();
  void cardChange(int hero);
  void cardRestore();

  YCardPositionSystem& place_;
  eng::Ref<YCardNode> node_;
  Skills attackEffectList_, auxiliaryEffectList_, reboundEffectList_, beAttackEffectList_;
  eng::Ref<YInitiativeEffect> normalAttackEffect_;
  std::vector<eng::Ref<YPassiveEffect>> passiveEffectList_;
  EffectsByKind SkillEffectObject_, PassiveEffectObject_hc_;
  Effects PassiveEffectObject_, PetEffectObject_;
  struct RoundCall {
    eng::Call<void()> call;
    int count;
  };
  std::vector<RoundCall> roundCallList_;

  std::array<float, 16> speedBuffList_{};
  int maxSpeedBuff_ = 0;
  float speedAddition_ = 0, lackingBlood_ = 0, lackingMana_ = 0;
  bool isHalfRound_ = false, isDead_ = false, isBeConverge_ = false, actsInFull_ = false;
  int convergeDamage_ = 0;

  // While it is another hero: the skills of its own, and the share of blood and mana that it had.
  struct Form {
    Skills skills;
    eng::Ref<YInitiativeEffect> normalAttack;
    float bloodShare, manaShare;
  };
  std::optional<Form> changeCard_;
};
