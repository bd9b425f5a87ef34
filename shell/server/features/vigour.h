#pragma once
#include "shell/server/player.h"

namespace server {

bool payEnergy(Player& player); // what a duel with another player costs; false when there is too little

} // namespace server
