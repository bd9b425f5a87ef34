#pragma once
// Prices in coins (1) or diamonds (2), as tables and answers number them.
#include "ui/number_slot.h"

eng::Ref<NumberSlot> priceSlot(int currency, int amount, float width, std::string_view slot = "parameter_red_min.png");

// Whether the player can pay. Else he is told, and led to the shop of diamonds; statistics count the reason.
bool diamondsSuffice(int64_t price, const char* reason);
bool canPay(int currency, int64_t price, const char* reason);
