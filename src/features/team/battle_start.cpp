/*
 * Sends a team to the server under the command of its kind of battle and turns the answer into
 * enter() or refuse(), so the screen must have filled both before start().
 */
#include "team/battle_start.h"

#include "network/manager.h"
#include "player/user.h"

void BattleStart::start(const BattleTeam& team) {
  YNetManager::shareYNetManager()->ask(command_, request(team), {this, &BattleStart::answered});
}

Fields BattleStart::request(const BattleTeam& team) const {
  Fields fields = first_;
  fields.add(team.id);
  for (auto& hero : team.heroes) fields.add(hero);
  for (auto& pet : team.pets) fields.add(pet);
  fields.add(KUserInformationModel::deviceTime());
  return fields;
}

// A cut answer is handled like any other first, and the network alert follows.
void BattleStart::answered(bool failed, const Fields& answer) {
  const int code = answer.result(failed);
  if (code == 0) begin(answer);
  else refuse(reasonOf(code, answer));
  // Who asks again hears of the same battle.
  if (!failed && answer.isCut()) YNetManager::shareYNetManager()->netErrorAlertShow();
}

void BattleStart::begin(const Fields& answer) {
  if (auto battle = battleOf(answer)) enter(battle);
  else refuse(Fields::failed); // the record is not whole
}
