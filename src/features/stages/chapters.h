#pragma once
// The chapters that the player sees: those that are open, and one more of the elite. A next stage that only waits for
// his level is among them.
#include "heroes/stage_progress.h"

struct OpenChapters {
  std::vector<StageChapter> normal, elite; // the last chapter first
  int eliteLimit = 0;                      // the last elite chapter that is shown; without stages, it is still closed
};

// An elite chapter opens only when the normal one of the same number has been left behind: the progress is corrected.
OpenChapters openChapters(StageProgress& progress);
