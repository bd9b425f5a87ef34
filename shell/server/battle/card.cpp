/*
 * Copies the state of fighting cards and pets into the messages of the record, in the form the
 * client draws.
 */
#include "shell/server/battle/card.h"

namespace server::combat {

// A share of .002 becomes .01, so who barely lives is not hidden.
float shown(double share) { return share <= 0 ? 0 : std::max(.01f, float(share)); }

void write(const Card& card, battle::Soldier& soldier) {
  const Fighter& fighter = *card.fighter;
  soldier.set_id(fighter.id);
  soldier.set_no(fighter.hero);
  soldier.set_hp_rate(shown(card.health));
  soldier.set_mp_rate(float(card.energy));
  soldier.set_position(card.place);
  // An empty bar gives 10, half a bar 160, a full one 310.
  soldier.set_distance(int(10 + 300 * std::min(card.at, 1.)));
  if (fighter.breakthroughs) soldier.set_break_level(fighter.breakthroughs);
  if (fighter.award) soldier.set_award(fighter.award);
  if (fighter.boss) soldier.set_boss(fighter.boss);
}
void write(const Pet& pet, battle::Pet& told) {
  told.set_id(pet.id);
  told.set_no(pet.number);
  for (auto& id : pet.strengthens) told.add_target(id);
}

} // namespace server::combat
