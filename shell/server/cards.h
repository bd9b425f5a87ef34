#pragma once
#include "shell/server/player.h"

namespace server {

// Gives the player a new card of a hero; the result is its id.
std::string addCard(Player& player, const std::string& hero);
bool ownsCard(const Player& player, const std::string& id);

} // namespace server
