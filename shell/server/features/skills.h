#pragma once
#include "shell/server/commands.h"

namespace server {

// Ends what a card that goes away has lent and was lent.
void leaveLinks(Call& call, const std::string& card);

} // namespace server
