#pragma once
// Counts the seconds until something that the server has told about, and asks anew once it has come:
//
//   left_ = put(this, make<Countdown>(Countdown::Shown{this, &Shop::showTime}, Call<void()>{this, &Shop::askOffers}));
//   left_->set(answer.num64(2)); // with each answer
//
//   void Shop::showTime(int64_t seconds) {
//     time_->setText(timeText(seconds, {{86400, "A-173", {86400}}, {0, "%d:%02d:%02d", {3600, 60, 1}}}));
//   }
//
// As long as no answer brings more time, it asks again every 15 seconds; while the line is away, nobody is
// troubled with it.
#include "engine/scene/node.h"

class Countdown : public eng::Node {
public:
  using Shown = eng::Call<void(int64_t seconds)>;
  explicit Countdown(Shown shown, eng::Call<void()> ended = {}) : shown_(std::move(shown)), ended_(std::move(ended)) {}
  void set(int64_t seconds); // shows them at once
  int64_t left() const;      // by the clock, which goes on in the background
  void stop();               // nothing is awaited any more

private:
  void tick();
  Shown shown_;
  eng::Call<void()> ended_;
  int64_t end_ = 0, asks_ = 0; // moments of this device
};

// A time in words: by the first row that needs no more seconds. Its text or key takes a number for each part, a length
// in seconds; each counts what the one before it leaves.
struct TimeText {
  int64_t atLeast;
  const char* text;
  std::vector<int> parts{};
};
std::string timeText(int64_t seconds, const std::vector<TimeText>& rows);
std::string clockText(int64_t seconds); // 1:20:05
