#pragma once
#include "shell/server/player.h"

namespace server {

// The values "team-1" to "team-4" hold the cards of each team, the captain first, "places-1" to "places-4" who stands
// in the six places of a battle, "0" where nobody does, and "team-pets-1" to "team-pets-4" two pets: "0" is a free
// place, "-1" a locked one. "team-of-mode" names the teams for stages, arena and world boss.
void setTeam(Player& player, const std::string& team, const Fields& cards); // those who stay keep their places
void startTeams(Player& player, const std::string& card);                   // the first hero leads them all
void leaveTeams(Player& player, const std::string& card);                   // the player has it no more
std::string shownTeam(const Player& player); // the number of the one that others see: it fights in stages

} // namespace server
