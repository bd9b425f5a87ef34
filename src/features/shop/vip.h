#pragma once
// What VIP levels bring, over everything else:
//
//   overlayScreen(screen("WRechargeAlertView", level));           // has been reached; several come one after another
//   overlayScreen(screen("WRechargeAlertView", list({level, 1}))); // with a way to more diamonds
//   overlayScreen(screen("WRechargeAlertView"));                   // how far the player is, and all levels
#include <string>

std::string nameOfVipLevel(int level);
