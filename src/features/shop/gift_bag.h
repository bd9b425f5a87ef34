#pragma once
// What a gift pack holds, before it is bought:
//
//   showGiftBag(offer.bagId); // asks the server, and shows a list; of a single thing the thing itself
#include "player/rewards.h"

void showGiftBag(int bag, int time = 0); // how long the offer lasts, if it does
void showThing(const YDropNode& thing);  // a pop-up that describes it, whatever it is
