#pragma once
#include "ui/countdown.h"
#include "ui/labels.h"

// A label with the time that is left, as 01:20:00. It tells when that is over, and again as long as nobody sets it
// anew.
//
//   put(this, make<GTimer>(D(11), Call<void()>{this, &Screen::ask}), {.at = …})->makeTime(seconds);
class GTimer : public eng::Label {
public:
  GTimer(float fontSize, eng::Call<void()> ended) : Label("00:00:00", fontSize) {
    countdown_ = eng::put(this, eng::make<Countdown>(Countdown::Shown{this, &GTimer::show}, std::move(ended)));
  }
  void makeTime(int64_t seconds) { // 0: nothing ends, and nothing shows
    setVisible(seconds > 0);
    seconds > 0 ? countdown_->set(seconds) : countdown_->stop();
  }
  void clearTimer() { // 00:00:00, and nothing is awaited
    countdown_->stop();
    show(0);
  }

private:
  void show(int64_t seconds) { setText(timeText(seconds, {{0, "%02d:%02d:%02d", {3600, 60, 1}}})); }
  Countdown* countdown_;
};
