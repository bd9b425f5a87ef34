/*
 * Copies the battle record's soldiers and pets into the plain structures from which the field
 * builds its cards. A side converts its soldiers one by one through the card's constructor.
 */
#include "battle/field/info.h"

// Rates come as fractions and are kept as percent: .25 becomes 25.
BattleCardInfo::BattleCardInfo(const battle::Soldier& soldier)
    : cardId(soldier.id()), cardSernum(soldier.no()), hpPercent(soldier.hp_rate() * 100),
      enPercent(soldier.mp_rate() * 100), breakthroughtLevel(soldier.break_level()), cardType(soldier.boss()),
      cardPosition(soldier.distance()), cardPlace(soldier.position()), dropType(soldier.award()) {}

BattleArrayInfo::BattleArrayInfo(bool isEnemy, bool isAbove, const Soldiers& soldiers, const Soldiers& chainSoldiers,
                                 const google::protobuf::RepeatedPtrField<battle::Pet>& pets)
    : isEnemy(isEnemy), isAbove(isAbove), cardInfoArray(soldiers.begin(), soldiers.end()),
      skillLinkCardInfoArray(chainSoldiers.begin(), chainSoldiers.end()) {
  // Number 0 stands for no pet, so such entries are left out.
  for (auto& pet : pets)
    if (pet.no() != 0) petInfoArray.push_back({pet.no(), {pet.target().begin(), pet.target().end()}});
}
