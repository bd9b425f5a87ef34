#pragma once
#include "shell/server/battle/line_ups.h"

namespace server::combat {

// Whom the player sends into a battle. Each kind of battle has codes of its own for what may be wrong with them.
struct Team {
  enum Fault { None, Nobody, CardGone, HiredHeroGone, PetGone, TooLittleLeadership } fault = None;
  LineUp lineUp = {};
};
// Places hold "0" where nobody stands, and for a hired hero the number of his owner.
Team chosenTeam(const Player& player, Fields places, Fields pets);

// How answers bring a record: its size, then pieces of at most 255 bytes.
Fields inPieces(const std::string& record);

} // namespace server::combat
