#pragma once
#include "engine/core/call.h"
#include "engine/core/geometry.h"

#include <string>

class LButton;

// Closes a button to players of too low a level: it is dark, a finger on it sees the level, and a tap only rocks it. A
// feature that was still closed when the player came into the game lies under a chain, which breaks when he enters for
// the first time. The key is that of isOpenForPlayer().
//
//   lockFeature(button, "Config_of_Talent", {this, &YCardIntensifyMenu::enterTalentView}, DP(0, 30));
void lockFeature(LButton* button, const std::string& key, eng::Call<void()> enter, eng::Vec chainAt);
bool isChained(const std::string& key);
void dropOldChain(const std::string& key); // of a feature that is open by now, where nobody is to break it
