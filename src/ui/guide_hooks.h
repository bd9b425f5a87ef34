#pragma once
// What screens and widgets tell the guide of new players, and ask it. It fills this at the start of the game.
#include "engine/core/call.h"

#include <vector>

struct GuideHooks {
  eng::Call<int()> getGuideSerialNum;     // the step at which the player stands; above 0 one that covers the screen
  eng::Call<void(int step)> gotoNextStep; // if he stands there, and the step waits for this
};
inline GuideHooks guideHooks;

// The player did what one of these steps asks for: guideDid({51, 62, 78}).
inline void guideDid(const std::vector<int>& steps) {
  const int now = guideHooks.getGuideSerialNum();
  for (int step : steps)
    if (step == now) return guideHooks.gotoNextStep(step);
}
