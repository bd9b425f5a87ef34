#pragma once
#include "shell/server/player.h"

namespace server {

// For some time, battles give twice as much: "exp-buff", "coin-buff".
int timesNow(const Player& player, const std::string& buff);          // 2 during that, else 1
long long prolong(Player& player, const std::string& buff, int more); // by so many seconds; the result is the end

} // namespace server
