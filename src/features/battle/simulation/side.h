#pragma once
// One side of a computed battle: its places, whom others find there, and who steps in for the fallen.
#include "battle/simulation/card.h"

class YCardPositionSystem : public eng::Object {
public:
  YCardPositionSystem(YArraySystem& side, const YArrayPositionNode& node, int orderId);
  YArraySystem& side() const { return side_; }
  const bool PositionIsBoss;
  YCardSystem* getCardSystem() const { return cards_.empty() ? nullptr : cards_.front().get(); } // who fights
  YCardSystem* getDeadCardSystem() const { return dead_.empty() ? nullptr : dead_.front().get(); }

  void newCardSystemLogic(bool notify); // from now on he fights
  void notifyCardDead(YCardSystem& card);
  void leave(); // the clock, with all that he has on it

private:
  YArraySystem& side_;
  std::vector<eng::Ref<YCardSystem>> cards_, dead_; // the first one fights, the others wait behind him
};

class YArraySystem : public eng::Object {
public:
  using Places = std::vector<eng::Ref<YCardPositionSystem>>;
  // The number counts the sides of its kind before it.
  YArraySystem(YGameManager& battle, const YArraySystemNode& node, bool isEnemy, int number);
  YGameManager& battle() const { return battle_; }
  bool getIsEnemy() const { return isEnemy_; }
  const Places& getCardPostionSystemList() const { return places_; }
  const Places& getPetPostionSystemList() const { return pets_; }
  const Places& getReliefCardPostionSystemList() const { return relief_; }     // in the tower also who has fallen
  YCardPositionSystem* getFriendCardPosition() const { return friend_.get(); } // while he waits

  Targets cards() const; // who fights, by their places
  bool haveCardSystem() const { return !cards().empty(); }
  Targets getSurplusCard() const;
  Targets getDeadCard() const;
  int getPostionSystemPosition(const YCardPositionSystem& place) const; // -1 when it is none of those who fight
  int getCardPositionType(const YCardPositionSystem& place) const;      // the row, 0 in front; -1

  // Whom skills find here.
  YCardSystem* getShortAttackPosition(bool inLeft) const;              // none when nobody stands there
  YCardSystem* getShortAttackEnemy(const YCardSystem& attacker) const; // here, or whom all strike
  bool getCardIsInLeft(const YCardSystem& card) const;
  Targets getLongAttackPosition(std::string_view places) const; // numbers from 1 on, with commas between
  Targets getRandomAttackPosition(int count) const;
  Targets getSmallBloodPosition(int count) const { return least(count, &YCardSystem::bloodShare); }
  Targets getSmallManaPosition(int count) const { return least(count, &YCardSystem::manaShare); }
  Targets getSmallBloodAndSelfPosition(YCardSystem& self, int count) const;
  Targets getCardSystemByType(int pet) const; // the heroes whom such a pet strengthens

  void setInBattle();
  void notifyCardPositionSystemDead(YCardPositionSystem& place); // nobody is left in it
  void leave();

  // While the other side strikes one card together.
  YCardSystem* convergedCard = nullptr;
  void convergeAttack(const YCardSystem& target); // who can joins in
  int getCardCountInConvergeArea() const;

  void startAllCardPassiveEffect();
  void removeAllCardPassiveEffect();
  bool recordsInitialBlood = true; // once, when they start next
  void removeBuff();

private:
  Targets least(int count, float (YCardSystem::*share)() const) const;
  YGameManager& battle_;
  const bool isEnemy_;
  Places places_, pets_, relief_, gone_; // gone: others may still look at who stood there
  eng::Ref<YCardPositionSystem> friend_;
};
