#pragma once
#include "shell/server/commands.h"

namespace server {

// The notice boards of all players tell what somebody has achieved:
//   announce(call, HeroEvolved, {hero.text("name"), hero.text("quality")});
//   announce(call, PackBought, {pack.text("name")});
// Behind a pack that was opened come three fields for each thing in it: 0, its name and its quality.
enum Achievement { HeroEvolved = 1, HeroDrawn, HeroesDrawn, HeroRaised = 5, PackBought, PackOpened };
void announce(Call& call, Achievement what, const Fields& about);

} // namespace server
