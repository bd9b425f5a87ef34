#pragma once
#include "engine/text/label.h"
#include "ui/countdown.h"

// A caption with the time that is left, as 1:20:05, side by side; it tells when that is over, as Countdown does. Its
// anchor keeps the pair in its place however long the time is.
class TimeLeft : public eng::Node {
public:
  TimeLeft(std::string_view caption, float fontSize, eng::Color color, eng::Call<void()> ended); // a picture
  void setCaption(std::string_view picture);
  void set(int64_t seconds) { countdown_->set(seconds); }
  int left() const { return int(countdown_->left()); }

private:
  void show(int64_t seconds);
  void arrange();
  eng::Sprite* caption_;
  eng::Label* time_;
  Countdown* countdown_;
};
