#pragma once
#include "shell/server/battle/fighter.h"
#include "shell/server/player.h"

namespace server::combat {

// The player's cards as the server keeps them: with level, breakthroughs, skills, equipment and links. Ids that he does
// not own are left out.
LineUp lineUp(const Player& player, const Fields& cards, const Fields& pets);

Fighter monster(const Row& row, const std::string& id); // of the table of monsters

// Who waits on a stage, wave after wave; its boss leads the last one.
std::vector<LineUp> enemies(const std::string& stage);

} // namespace server::combat
