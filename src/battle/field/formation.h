#pragma once
// One side of a battle. Its owner adds it to a layer, lays out its cards, and shows them:
//   auto* side = put(layer, make<BattleArrayNode>(BattleArrayInfo(…), *this));
//   side->createArray();
//   side->after(1, {side, &BattleArrayNode::cardAppearAction});
#include "battle/field/card.h"
#include "battle/field/info.h"
#include "battle/field/law.h"

#include <map>

class BattlePetNode;

class BattleArrayNode : public eng::Node {
public:
  BattleArrayNode(BattleArrayInfo info, BattleLaw& law); // the law outlives it
  const BattleArrayInfo& getArrayInfo() const { return info_; }
  BattleLaw& law() const { return law_; }

  void createArray();
  // Entrances. Each tells the law once, also when nobody is there to enter.
  void cardAppearAction();
  void startSelfShowAnimationInShowBattle();
  void reviveShowAnimation();
  void gotoEmbattle(); // the way out

  // Living cards, in the order of the record.
  const std::vector<eng::Ref<BattleCardNode>>& getCardNodeList() const { return cards_; }
  BattleCardNode* getCardNodeById(const std::string& id) const; // also one that only joins in skill links
  BattleCardNode* getBossCardNode() const;                      // the first one
  eng::Vec getCardNodeBattlePosition(const BattleCardNode& card, int count = -1) const; // in a side of so many
  eng::Vec getArrCenterPosition() const;
  eng::Vec getArrBottomPosition() const;
  void shakeAction(); // the whole screen

  // Between turns.
  void timeStartAction(const battle::MoveEvent& event); // heads run to their new places on the time bar
  void timeMoveAction(float progress);                  // 0 to 1
  void timeStopAction();
  void refresh(const Soldiers& soldiers); // those on the field take what a new wave tells of them
  void cardMoveAction();                  // walk
  void cardStopAction();
  void unboundAllaction();
  void changeFormation(int count, const battle::Soldier& soldier); // moves to his place, or joins

  // A turn begins with an attackAction() of one of the cards. When it is to bring more than this attack, the side has
  // to know before. The law reads on once, when the last attack of the turn is over.
  void convergeNotify(const std::vector<battle::Attack>& attacks, BattleCardNode* target); // the target may be none
  void skillLinkNotify(const std::vector<battle::Attack>& attacks, BattleCardNode* opener);
};
