#pragma once

// Both offer the player to open a locked place, and tell him when he cannot. Screens learn of a success by the notice
// "W_Open_Slot_Notification".
void unlockPetPlace(int place);              // for a pet, in all his teams at once
void unlockHeroPlace(int place, int opened); // in the tower, from 0 on; so many are open, and the next one comes first
