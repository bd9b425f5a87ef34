#pragma once
// What players pay the publisher for: diamonds, which raise their VIP level, and the rebate card.
#include "shell/server/commands.h"

namespace server {

// The publisher says so, perhaps late or more than once. The player gets it at once when he waits for it, else a moment
// later or when he comes back.
void takePayment(Call& call, const std::string& product, const std::string& transaction, int secondsLate);
void deliverPayments(Player& player);

int battleSpeed(const Player& player); // the highest that he may choose

} // namespace server
