#pragma once
#include "engine/core/value.h"

// Both offer the player to open a locked place, and tell him when he cannot. Places open one after the other. Screens
// hear of it by the notice "W_Open_Slot_Notification".
void unlockPetPlace(int place);              // for a pet, in all his teams at once
void unlockHeroPlace(int place, int opened); // in the tower, from 0 on; so many are open, and the next one comes first
bool isPlaceOpen(const eng::Value& told);    // by that notice
