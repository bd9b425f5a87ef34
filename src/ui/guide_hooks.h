#pragma once
// What the screens tell the guide of new players and ask it. It fills this at the start of the game; without it nobody
// is guided.
#include "engine/core/call.h"

#include <initializer_list>

struct GuideHooks {
  eng::Call<void()> judgeNewPlayer;          // the main scene has opened
  eng::Call<void(int step)> gotoNextStep;    // goes on if that is the step at which the player stands
  eng::Call<int()> getGuideSerialNum;        // that step; 0 without one, above 0 while the guide covers the screen
  eng::Call<void(int step)> setGuideState;   // goes to a step
  eng::Call<float(int type)> getFinishState; // of one kind of guide; 0: not yet begun
};
inline GuideHooks guideHooks;

// The player did what these steps ask for: guideDid({51, 62, 78}).
inline void guideDid(std::initializer_list<int> steps) {
  for (int step : steps) guideHooks.gotoNextStep(step);
}
