/*
 * Turns the messages of a battle's record into the plain values that cards and sides are built
 * from.
 */
#include "battle/field/info.h"

#include <algorithm>

// Fractions are cut off: .999 gives 99, and .005 gives 0. What is not a number gives 0, too.
int percentOf(float rate) { return rate > 0 ? int(std::min(rate, 1.f) * 100) : 0; }

BattleCardInfo::BattleCardInfo(const battle::Soldier& soldier)
    : cardId(soldier.id()), cardSernum(soldier.no()), hpPercent(percentOf(soldier.hp_rate())),
      enPercent(percentOf(soldier.mp_rate())), breakthroughtLevel(soldier.break_level()), cardType(soldier.boss()),
      cardPosition(soldier.distance()), cardPlace(soldier.position()), dropType(soldier.award()) {}

BattleArrayInfo::BattleArrayInfo(bool isEnemy, bool isAbove, const Soldiers& soldiers, const Soldiers& chainSoldiers,
                                 const google::protobuf::RepeatedPtrField<battle::Pet>& pets)
    : isEnemy(isEnemy), isAbove(isAbove), cardInfoArray(soldiers.begin(), soldiers.end()),
      skillLinkCardInfoArray(chainSoldiers.begin(), chainSoldiers.end()) {
  // Only pets with a number are kept, each with the ids of its cards.
  for (auto& pet : pets)
    if (pet.no() != 0) petInfoArray.push_back({pet.no(), {pet.target().begin(), pet.target().end()}});
}
