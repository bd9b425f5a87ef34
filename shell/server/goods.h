#pragma once
#include "shell/server/player.h"

namespace server {

int timesNow(const Player& player, const std::string& buff); // what battles give: 2 while he has bought that, else 1

} // namespace server
