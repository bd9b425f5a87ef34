#pragma once
#include "network/fields.h"

void recharged(const Fields& notice); // the player has bought diamonds, and with them came other limits
