#pragma once
#include "shell/server/commands.h"

namespace server {

// Of the game or of the platform.
bool isFriend(const Player& player, const std::string& id);
// All of both kinds, each once.
Fields friendsOf(const Player& player);
bool has(const Player& player, const std::string& list, const std::string& id);

} // namespace server
