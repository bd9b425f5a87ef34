#pragma once
#include "shell/server/player.h"
#include "shell/server/tables.h"

namespace server {

// The lasting skills that a player's talents lend to his heroes of a type.
std::vector<const Row*> talentSkills(const Player& player, int heroType);

} // namespace server
