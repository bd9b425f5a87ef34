#pragma once
#include "shell/server/player.h"

namespace server {

// Heroes of others whom the player can hire, each by the number of his owner.

Fields hiredCard(const Player& player, const std::string& owner); // like a card of his own; none when nobody offers one
long long hireFee(const Player& player, const Fields& places);    // of who stands among them
void hire(Player& player, const Fields& places);                  // the hero goes after one battle

} // namespace server
