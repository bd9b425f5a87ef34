/*
 * Counts down in fractions of a second but reports whole seconds, and those only when they change.
 */
#include "battle/view/battle_clock.h"

#include <algorithm>

void YGameTimeManager::refreshTime() {
  left_ = float(int(getMaxCurrentTime()));
  // One more than is left, so that tell() reports the full time at once.
  told_ = int(left_) + 1;
  tell();
}

void YGameTimeManager::updateAction(float seconds) {
  left_ = std::max(left_ - seconds, 0.f);
  tell();
}

void YGameTimeManager::tell() {
  const int seconds = int(left_);
  if (told_ > seconds) {
    told_ = seconds;
    delegate_.tell(&YGameTimeManagerDelegate::timeChange, seconds / 60, seconds % 60);
  }
  if (seconds <= 0) delegate_.tell(&YGameTimeManagerDelegate::timeOver);
}
