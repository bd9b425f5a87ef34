#pragma once
// What the server is told of a battle that this device has computed: the result, and what each card did.
#include "battle/simulation/manager.h"
#include "network/fields.h"

// The fields of the requests 56 and 165; in the tower those that the tower hands on.
Fields settlementOf(YGameManager& battle);
Fields concessionOf(const YGameManager& battle); // the player gives up, for a request 56

// Lets the server see that nobody has changed a result on its way.
std::string checkText(int64_t sum);

// After a lost battle, what the guide had better show the player next: nothing, or a kind from 11 to 18.
int judgeFailGuideInsert(const YGameInitDataNode& setUp);
