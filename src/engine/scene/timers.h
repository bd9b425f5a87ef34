#pragma once
// Runs the timers of all nodes and tickers.
#include "engine/core/call.h"
#include "engine/scene/running.h"

#include <string>

namespace eng {

class Node;

struct Timer {
  enum Kind { Update, Advance, Interval, Delay };
  Kind kind;
  Node* node = nullptr;       // none for a Ticker
  std::string name{};
  bool named = false;
  double interval = 0;
  double elapsed = 0;         // starts below 0, or ahead, when the first call has a delay of its own
  int calls = -1;             // still to come, -1 for ever
  Call<void(float)> function{};
  unsigned turn = 0;

  void setInterval(float seconds);
  void setFirst(float seconds);
  bool everyFrame() const;
};

class Timers {
public:
  static Timers& all();
  void start(const std::shared_ptr<Timer>& timer);
  void hold(Timer& timer); // until started again
  void drop(Timer& timer); // for good
  void run(double seconds);     // frame updates, intervals and delayed calls
  void advance(double seconds); // what moves by itself after the actions
  bool delayPending() const;

private:
  Running<Timer>& listOf(const Timer& timer) { return timer.kind == Timer::Advance ? late_ : early_; }
  void tick(Timer& timer, double seconds);
  Running<Timer> early_, late_;
};

} // namespace eng
