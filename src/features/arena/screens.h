#pragma once
// The arena's screens, in the order in which they open. Others enter through the list of the player's battles:
// openScreen(screen("RPvpInter")).
#include "arena/records.h"

// Asks how the player stands, and opens his first screen there over those that are open, with a slide or at once.
void openArena(bool slides = true);
void returnToArena(); // with the list of all battles behind it, in place of whatever is open

eng::Ref<eng::Node> arenaHome(const RCCPvpStartModel& standing);
eng::Ref<eng::Node> rivalTypes();
eng::Ref<eng::Node> rivalChoice(const RCCPvpFindOpponent& rivals);
eng::Ref<eng::Node> bonusWheels(eng::Call<void()> fight);
eng::Ref<eng::Node> seasonRanking(const RCCPvpStartModel& standing, const RCCPvpRankModel& ranking);

void searchRivals(int type);                            // opens the choice
void prepareFight(int type, const std::string& userId); // opens the team's screen
