#pragma once
// Who takes part in a battle, as its record tells.
#include "battle/record/battle.pb.h"

#include <string>
#include <vector>

using Soldiers = google::protobuf::RepeatedPtrField<battle::Soldier>;

int percentOf(float rate); // 0 to 100, whatever a record tells

struct BattleCardInfo {
  explicit BattleCardInfo(const battle::Soldier& soldier);
  enum Type { Ordinary, Boss, GreatBoss };

  std::string cardId;
  int cardSernum; // the hero; -1 shows none
  int hpPercent, enPercent;
  int breakthroughtLevel;
  int cardType;
  int cardPosition; // on the time bar
  int cardPlace;    // in the formation, from 1
  int dropType;     // what it drops when it dies; up to 3 nothing
};

struct BattlePetInfo {
  int petSernum;
  std::vector<std::string> goalArr; // the cards that it strengthens
};

struct BattleArrayInfo {
  BattleArrayInfo(bool isEnemy, bool isAbove, const Soldiers& soldiers, const Soldiers& chainSoldiers,
                  const google::protobuf::RepeatedPtrField<battle::Pet>& pets); // those without a number stay away

  bool isEnemy;
  bool isAbove; // it stands in the upper half of the screen: the enemy, but for a replay seen from his side
  std::vector<BattleCardInfo> cardInfoArray, skillLinkCardInfoArray;
  std::vector<BattlePetInfo> petInfoArray;
};
