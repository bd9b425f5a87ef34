#pragma once
// What lists of players show of them, the same in every list.
#include <string>

bool isMe(const std::string& userId);
int heroLevel(int hero, int experience); // 0 for a hero of a newer version
int myPower();                           // of the player's own team, as it stands now
