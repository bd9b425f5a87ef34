#pragma once
// For those who add kinds of actions.
#include "engine/scene/actions.h"

#include <algorithm>

namespace eng {

template <class T> struct Copied : Action::Step {
  std::unique_ptr<Action::Step> copy() const override { return std::make_unique<T>(static_cast<const T&>(*this)); }
};

// A step that takes time. Change has begin(Node&), which reads the present value, and show(Node&, float progress), which
// at 1 writes exactly the end value.
template <class Change> struct Timed final : Copied<Timed<Change>> {
  Change change;
  double elapsed = 0;
  bool begun = false;

  Timed(double seconds, Change change) : change(std::move(change)) { this->length = seconds; }
  void rewind() override {
    elapsed = 0;
    begun = false;
  }
  bool advance(Run& run, Node& node, double& time) override {
    const double length = this->length;
    if (length < 0) return true;
    if (!begin(run, node)) return false;
    elapsed += time;
    if (elapsed + tolerance >= length) {
      time = elapsed - length;
      change.show(node, 1);
      return true;
    }
    time = 0;
    change.show(node, float(std::max(elapsed, 0.0) / length));
    return false;
  }
  void ease(Run& run, Node& node, double progress) override {
    if (this->length >= 0 && begin(run, node)) change.show(node, float(progress));
  }

private:
  bool begin(Run& run, Node& node) {
    if (begun) return true;
    if (run.stopped && this->length > 0) return false;
    begun = true;
    change.begin(node);
    return true;
  }
};

template <class Change> Action timed(double seconds, Change change) {
  return Action(std::make_shared<const Timed<Change>>(seconds, std::move(change)));
}

} // namespace eng
