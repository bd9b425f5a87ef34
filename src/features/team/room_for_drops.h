#pragma once
class KStageInfo;

// A battle brings heroes and equipment, and does not begin without room for them. Both alerts lead to what makes room.
bool jugeBeforeToStart(const KStageInfo& stage); // tells the player what is full
void showHeroFullAlert();
void showPackFullAlert();
