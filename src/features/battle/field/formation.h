#pragma once
// One side of a battle. Its owner adds it to a layer, lays out its cards, and shows them:
//   auto* side = put(layer, make<BattleArrayNode>(BattleArrayInfo(…), *this));
//   side->createArray();
//   side->after(1, {side, &BattleArrayNode::cardAppearAction});
#include "battle/field/card.h"
#include "battle/field/info.h"
#include "battle/field/law.h"

#include <map>
#include <vector>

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
  BattleCardNode* getCardNodeById(const std::string& id) const; // or else one that only joins in skill links
  BattleCardNode* getBossCardNode() const;                      // the first one
  eng::Vec getCardNodeBattlePosition(const BattleCardNode& card) const;
  eng::Vec getArrCenterPosition() const;
  eng::Vec getArrBottomPosition() const;
  void shakeAction(); // the whole screen

  // Between turns.
  void timeStartAction(const battle::MoveEvent& event); // heads run to their new places on the time bar
  void timeMoveAction(float progress);                  // 0 to 1
  void spreadHeads();
  void timeStopAction();
  void refresh(const Soldiers& soldiers); // those on the field take what a new wave tells of them
  void cardMoveAction();                  // walk
  void cardStopAction();
  void unboundAllaction();
  void changeFormation(int count, const battle::Soldier& soldier); // one of so many moves to his place, or joins

  // A turn begins with an attackAction() of one of the cards. When it is to bring more than this attack, the side has
  // to know before. The law reads on once, when the last attack of the turn is over with all that it brought.
  void convergeNotify(std::vector<battle::Attack> attacks, BattleCardNode* target); // the target may be none
  void skillLinkNotify(std::vector<battle::Attack> attacks, BattleCardNode* opener);

  // What attacks tell.
  int attackBegins(); // the number of its turn
  void attackStruck();
  void attackOver(int turn);
  void dieWithTurn(BattleCardNode& card); // when it is over
  void cardDeadNotify(BattleCardNode& card);
  BattleCardNode* linkOpener() const { return turn_.opener.get(); } // none outside a skill link

private:
  struct Turn {
    int number = 0, running = 0;         // attacks under way, and those that will surely follow
    std::vector<battle::Attack> attacks; // of which the first opens it
    size_t next = 1;
    bool converges = false;
    eng::Weak<BattleCardNode> target, opener; // of a converge, and of a skill link
    std::vector<eng::Weak<BattleCardNode>> dying;
  };
  void converge();
  void linkOn();
  void linkNext();
  void endTurn();

  BattleCardNode* addCard(const BattleCardInfo& info, bool onlyLinks = false);
  std::vector<BattleCardNode*> pictured() const; // from the last to the first
  float height(float units) const;               // from the side's own edge of the screen
  void selfAppearAnimation();
  void enemyAppearAnimation();
  eng::Action slam(BattleCardNode* card, float scale);
  void selfAppearAnimationFinish();
  void startPetShowAnimation(bool strengthens);
  void petAdditionAnimation();
  void showFinished();

  BattleArrayInfo info_;
  BattleLaw& law_;
  std::vector<eng::Ref<BattleCardNode>> cards_;
  std::map<std::string, BattleCardNode*> byId_, lenders_; // who lends his skill may stand on the field, too
  int places_ = 0;                                        // of the present layout
  bool walks_ = false;
  Turn turn_;
};
