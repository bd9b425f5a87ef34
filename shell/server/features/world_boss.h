#pragma once
#include "shell/server/commands.h"

namespace server {

// The stage of a battle with him that the player can go on with; "" for none.
std::string bossBattleLeft(Call& call);

// What somebody did to the world boss in the event that runs, or in the last one.
long long bossDamage(Call& call, const std::string& id);

} // namespace server
