#pragma once
#include "shell/server/commands.h"

namespace server {

// What somebody did to the world boss in the event that runs, or in the last one.
long long bossDamage(Call& call, const std::string& id);

} // namespace server
