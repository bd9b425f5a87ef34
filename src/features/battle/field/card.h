#pragma once
// A hero's card on the battlefield, with its bar below it and its head on the time bar.
#include "battle/field/info.h"
#include "engine/scene/node.h"

class BattleArrayNode;
class KSkillInfo;
class LHearCard;
class YBloodBar;

class BattleCardNode : public eng::Node {
public:
  // Who only joins in skill links has neither bar nor head, and waits outside the screen.
  BattleCardNode(BattleCardInfo info, BattleArrayNode& side, bool onlyLinks = false);
  ~BattleCardNode() override;
  BattleCardInfo& getCardInfo() { return info_; }
  const BattleCardInfo& getCardInfo() const { return info_; }
  BattleArrayNode& side() const { return side_; }
  bool onlyLinks() const { return onlyLinks_; }
  bool existCard() const { return card_; }
  LHearCard* picture() const { return card_; }
  YBloodBar* bar() const { return bar_; }

  // Attacks; their side hears when they are over, see formation.h.
  void attackAction(const battle::Attack& attack); // opens a turn: the talent or the equipment that it comes from shows
  // The further attacks of a combo, before its first one begins.
  void setSkillComboInfo(std::vector<battle::Attack> attacks) { combo_ = std::move(attacks); }
  std::vector<battle::Attack> takeCombo() { return std::exchange(combo_, {}); }

  // What an attack does to it.
  void beAttackAction(BattleCardNode& attacker, const KSkillInfo& skill, const battle::Target& target);
  void recoil(eng::Call<void()> done);
  void pulledTo(BattleCardNode& attacker, eng::Call<void()> done);
  void showDamange(int damage, bool critical);
  void showRates(float hp, float en); // 0 to 1

  // States end by their kind, or all.
  void unBoundAction(int kind);
  void unboundAllaction();
  void cardRestore(); // from the figure of another hero

  // Death calls back once, when everything that it brings has been seen.
  void deadAnimation(eng::Call<void()> done);
  void reviveAnimation();
  void newCardShowAnimation(eng::Call<void()> done);
  void addSurplusBloodAndMana(int score); // who has survived turns into score

  // While many attack it, their damage adds up in one figure.
  void setIsBeConverge(bool on); // and then the figure goes
  bool getIsBeConverge() const { return converged_; }
  void startConvergeAnimation(); // it trembles before it attacks along
  void stopConvergeAnimation();

  // For who only joins in skill links: his way in begins outside the screen, and leads out again.
  void takeLinkPlace(int index);
  eng::Vec linkExit() const;

  // The time bar. Distances are units from the left edge.
  void setHeroStep(float distance);
  LHearCard* head() const { return head_.get(); } // none for those above
  void liftHead(float to);
  void timeStartAction(float distance);
  void timeMoveAction(float progress); // 0 to 1
  void timeStopAction() { runs_ = false; }

  void moveAnimation();
  void standAnimation(); // and then walks
  void stopAnimation();
  void dustAnimation();
  void raise(bool on); // it and its side, over all others
  void showBar();      // unless nothing is left in it

private:
  void addHead();
  void jump(float distance, int way);
  void showAs(LHearCard* next);
  void cardChange(int hero);
  void cardChangeSheep(int type);
  void cardChangeNormal();
  void beAttackAnimation();

  enum Figure { Damage, Critical, Health, Energy, LessEnergy };
  eng::Node* figure(Figure kind, int number);
  void splash(int damage, eng::Node* figure);
  void showMiss();
  void buffEffectShow(const battle::AttackEffect::AttrEvent& change);
  void boundEffectShow(const battle::AttackEffect::BoundEvent& state, const KSkillInfo& skill);
  void resist();
  void freeze();
  void thaw();
  void rage();
  void drop(eng::Call<void()> done);

  BattleCardInfo info_;
  BattleArrayNode& side_;
  const bool onlyLinks_;
  eng::Node *holder_, *states_; // of the picture, and of what lasts on it
  LHearCard* card_ = nullptr;
  LHearCard* own_ = nullptr; // behind the figure of another hero
  YBloodBar* bar_ = nullptr;
  eng::Weak<LHearCard> head_;
  eng::Weak<eng::Node> frost_, damage_; // damage: the figure that adds up
  float lift_ = 0;                      // of the head, above the bar
  float step_ = 0, from_ = 0, to_ = 0;  // where the head is told to be, and its run
  bool runs_ = false, sheep_ = false, dying_ = false, converged_ = false;
  int damageSum_ = 0, blows_ = 0; // of many, on this one
  int link_ = 0;
  std::vector<battle::Attack> combo_;
};
