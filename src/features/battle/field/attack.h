#pragma once
// One attack of a card, or a row of them in a combo: from its start to the last death that it brings. Its pending calls
// keep it alive, and its side hears once that it is over.
#include "battle/field/card.h"

class Attack : public eng::Object {
public:
  Attack(BattleCardNode& card, battle::Attack message);
  void start(float delay = 0);

private:
  using Step = void (Attack::*)();
  eng::Call<void()> then(Step step); // holds the attack

  BattleCardNode* target(int index) const; // none when it is not on the field
  BattleCardNode* nextTarget(BattleCardNode* except = nullptr) const;
  void begin();
  void fly();
  void flyTo(eng::Vec at, float approach, bool swings);
  void arrive();
  void launch();
  void strike();
  void hit();
  void goBack();
  void settle();
  void deathOver();
  void over();

  BattleCardNode& card_; // the attack lives by calls of this node's
  battle::Attack message_;
  eng::Ref<KSkillInfo> skill_;        // a missing one lives only here
  std::vector<battle::Attack> combo_; // that are still to come
  std::vector<eng::Weak<BattleCardNode>> dead_;
  int turn_ = 0, launched_ = 0, deaths_ = 0;
  bool told_ = false; // the side: it has struck
};

// Plays a skill's effect in a node, with the skill's sounds. False without one; then nothing is called.
bool playSkill(eng::Node* host, const KSkillInfo& skill, eng::Vec from, eng::Vec to, eng::Call<void()> arrived = {});
