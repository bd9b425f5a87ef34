#pragma once
// For those who add kinds of actions.
#include "engine/scene/actions.h"

#include <algorithm>

namespace eng {

template <class T> struct Copied : Action::Step {
  std::unique_ptr<Action::Step> copy() const override { return std::make_unique<T>(static_cast<const T&>(*this)); }
};

// A step that takes time. Change has begin(Node&), which reads the present value, and show(Node&, float progress),
// which at 1 writes exactly the end value.
template <class Change> struct Timed final : Copied<Timed<Change>> {
  Change change;
  double elapsed = 0, perSecond;
  bool begun = false;

  Timed(double seconds, Change change) : change(std::move(change)), perSecond(1 / seconds) { this->length = seconds; }
  void rewind() override {
    elapsed = 0;
    begun = false;
  }
  bool advance(Run& run, Node& node, double& time) override {
    const double length = this->length;
    if (!begun && !begin(run, node)) return length < 0;
    const double now = elapsed + time;
    elapsed = now;
    if (now + tolerance < length) {
      change.show(node, float(now * perSecond));
      return false;
    }
    time = std::max(now - length, 0.0);
    change.show(node, 1);
    return true;
  }
  bool ease(Run& run, Node& node, double progress) override {
    if (!begun && !begin(run, node)) return this->length < 0;
    change.show(node, float(progress));
    return true;
  }

private:
  bool begin(Run& run, Node& node) {
    if (this->length < 0 || (run.stopped && this->length > 0)) return false;
    begun = true;
    change.begin(node);
    return true;
  }
};

template <class Change> Action timed(double seconds, Change change) {
  return Action(std::make_shared<const Timed<Change>>(seconds, std::move(change)));
}

} // namespace eng
