#pragma once

// Offers the player to open a locked place for pets, in all his teams at once. Tells him when he cannot; screens learn
// of a success by the notice "W_Open_Slot_Notification".
void unlockPetPlace(int place);
