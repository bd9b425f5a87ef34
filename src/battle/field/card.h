#pragma once
// A hero's card on the battlefield, with its bar below it and its head on the time bar.
#include "battle/field/info.h"
#include "engine/scene/node.h"

class BattleArrayNode;
class LHearCard;
class YBloodBar;

class BattleCardNode : public eng::Node {
public:
  // Who only joins in skill links has neither bar nor head.
  BattleCardNode(BattleCardInfo info, BattleArrayNode& side, bool onlyLinks = false);
  ~BattleCardNode() override;
  BattleCardInfo& getCardInfo() { return info_; }
  BattleArrayNode& side() const { return side_; }
  bool existCard() const { return card_; }

  // Attacks. The side hears of the end, see formation.h.
  void attackAction(const battle::Attack& attack); // opens a turn: the talent or the equipment that it comes from shows
  void setSkillComboInfo(std::vector<battle::Attack> attacks); // which begin with the next one; before it starts

  // What ends between turns.
  void unBoundAction(int kind); // one kind of state
  void unboundAllaction();
  void cardRestore(); // the figure of another hero

  // A card that has survived turns into score.
  void addSurplusBloodAndMana(int score);
};
