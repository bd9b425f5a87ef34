/*
 * Adds the frame's time to each running timer and calls those whose interval is reached. Stage
 * marks with frameBegins how many timers are present, and run walks that many through tick, so
 * timers started during a frame wait for the next. A Ticker owns a timer without a node and drops
 * it when it is stopped, overwritten or destroyed.
 */
#include "engine/scene/timers.h"

#include "engine/scene/node.h"
#include "engine/scene/stage.h"

#include <cmath>

namespace eng {

// Intervals of a frame and less mean "every frame".
bool Timer::everyFrame() const { return kind != Delay && interval <= 1.0 / 60 + tolerance; }

void Timer::setInterval(float seconds) { interval = std::isfinite(seconds) ? seconds : 0; }

// The interval must be set before, as elapsed is derived from it. Interval 2 with first 0.5 starts
// at 1.5, with first 3 at -1. A negative value changes nothing.
void Timer::setFirst(float seconds) {
  if (seconds >= 0) elapsed = (everyFrame() ? 0 : interval) - seconds;
}

Timers& Timers::all() {
  static auto* timers = new Timers; // static nodes leave it at exit
  return *timers;
}

void Timers::drop(Timer& timer) {
  hold(timer);
  // The function is moved out before it is destroyed, so captured objects that come back to this
  // timer as they go find it already empty.
  auto dropped = std::exchange(timer.function, {}); // what it captured goes now
}

void Timers::run(double seconds) {
  running_.walk(present_, [&](Timer& timer) { tick(timer, seconds); });
}

bool Timers::delayPending() const {
  return running_.any([](const Timer& timer) { return timer.kind == Timer::Delay; });
}

void Timers::tick(Timer& timer, double seconds) {
  timer.elapsed += seconds;
  double given = seconds;
  if (timer.everyFrame()) {
    if (timer.elapsed + tolerance < 0) return;
    timer.elapsed = 0;
  } else {
    if (timer.elapsed + tolerance < timer.interval) return;
    if (timer.kind == Timer::Interval) { // whole intervals are given, the rest stays
      // One call covers several intervals: with interval 0.5 and elapsed 1.2 it is given 1.0, and
      // 0.2 stays for the next.
      given = std::floor((timer.elapsed + tolerance) / timer.interval) * timer.interval;
      timer.elapsed -= given;
    }
  }
  // The call may remove the node from its parent, so it is held until the call is over.
  Ref<Node> keep(timer.node);
  if (timer.kind == Timer::Update) return timer.node->update(float(given));
  if (timer.calls > 0 && --timer.calls == 0) {
    // A copy, because drop empties the timer's own function before the last call is made.
    auto last = timer.function;
    if (timer.node) timer.node->dropTimer(timer); // before the call, which may ask for the same name again
    else drop(timer);
    return last(float(given));
  }
  timer.function(float(given));
}

Ticker::Ticker(float seconds, Call<void(float)> function, float first, int calls)
    : timer_(std::make_shared<Timer>(Timer{.kind = Timer::Interval, .calls = calls, .function = std::move(function)})) {
  timer_->setInterval(seconds);
  timer_->setFirst(first);
  if (calls != 0) Timers::all().start(timer_);
}
Ticker::~Ticker() { stop(); }
Ticker::Ticker(Ticker&&) noexcept = default;
Ticker& Ticker::operator=(Ticker&& other) noexcept {
  if (this == &other) return *this;
  // The present timer would otherwise run on without an owner. The check above keeps a
  // self-assignment from dropping the timer it should keep.
  stop();
  timer_ = std::move(other.timer_);
  return *this;
}
void Ticker::stop() {
  if (auto timer = std::exchange(timer_, nullptr)) Timers::all().drop(*timer);
}
// After its last call the timer is still held here, but drop has emptied its function.
bool Ticker::running() const { return timer_ && timer_->function; }

} // namespace eng
