#pragma once
#include "shell/server/battle/fight.h"
#include "shell/server/battle/line_ups.h"
#include "shell/server/dice.h"

namespace server::combat {

// Whom the player sends into a battle. Each kind of battle has codes of its own for what may be wrong with them.
struct Team {
  enum Fault { None, Nobody, CardGone, HiredHeroGone, PetGone, TooLittleLeadership } fault = None;
  LineUp lineUp = {};
};
// Places hold "0" where nobody stands, and for a hired hero the number of his owner.
Team chosenTeam(const Player& player, Fields places, Fields pets);
std::string refusalOf(Team::Fault fault); // by battles on stages

// Those who stand in the places of the team that somebody, player or inhabitant, keeps for battles of this kind.
LineUp keptTeam(const Player& player, Kind kind);

// Fights for a player, with all that holds for each kind: its time, which the setup need not tell, and the order
// "odds".
//
//   auto battle = combat::battle(player, {.kind = Arena, .red = team.lineUp, .blue = {keptTeam(rival, Arena)}});
//   Fields answer = combat::inPieces(battle.record);
Result battle(const Player& player, Setup setup, unsigned seed = chance());
void applyOdds(const Player& player, LineUp& lineUp); // for a player on the other side

// How answers bring a record: its size, then pieces of at most 255 bytes.
Fields inPieces(const std::string& record);

} // namespace server::combat
