#pragma once
// Runs the timers of all nodes and tickers.
#include "engine/core/call.h"
#include "engine/scene/running.h"

#include <string>

namespace eng {

class Node;

struct Timer {
  enum Kind { Update, Interval, Delay };
  Kind kind;
  Node* node = nullptr; // none for a Ticker
  std::string name{};
  bool named = false;
  double interval = 0;
  double elapsed = 0; // starts below 0, or ahead, when the first call has a delay of its own
  int calls = -1;     // still to come, -1 for ever
  Call<void(float)> function{};
  size_t place = 0; // among the running ones

  void setInterval(float seconds);
  void setFirst(float seconds);
  bool everyFrame() const;
};

class Timers {
public:
  static Timers& all();
  void start(const std::shared_ptr<Timer>& timer) { running_.join(timer); }
  void hold(Timer& timer) { running_.leave(timer); }  // until started again
  void drop(Timer& timer);                            // for good
  void frameBegins() { present_ = running_.count(); } // those started from here on count from the next frame
  void run(double seconds);
  bool delayPending() const;

private:
  void tick(Timer& timer, double seconds);
  Running<Timer> running_;
  size_t present_ = 0;
};

} // namespace eng
