#pragma once
#include "shell/server/commands.h"

namespace server {

// Everybody stands on the ladder whose level lets him fight others. Its seasons are weeks: from Monday on within four
// groups, and from Friday on all together.
int placeOnLadder(Call& call, const std::string& id); // in the stage that is open, from 1 on; 0 when he is not there
// Whoever beats somebody who stands before him takes his place, and those between them move down.
void takePlaceOf(Call& call, const std::string& winner, const std::string& loser);

} // namespace server
