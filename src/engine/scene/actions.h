#pragma once
// Runs the actions of all nodes.
#include "engine/core/object.h"
#include "engine/scene/action.h"
#include "engine/scene/running.h"

namespace eng {

// One run of an action on a node.
struct Run {
  Node* node;
  std::unique_ptr<Action::Step> steps; // its own copy
  int tag;
  Ref<Node> held{};     // while steps may remove the node and go on
  bool begun = false;
  bool busy = false;    // in its update
  bool stopped = false; // during its own update: it finishes that one, but begins nothing that takes time
  unsigned turn = 0;
};

// What an action does, step by step. Times are double: "for ever" is 1e12 seconds.
struct Action::Step {
  double length = 0; // below 0: finished at once, changes nothing

  virtual ~Step() = default;
  virtual std::unique_ptr<Step> copy() const = 0;
  virtual void rewind() = 0; // for the next round
  // Goes on by a time; true when finished, and then `time` is what was left over.
  virtual bool advance(Run& run, Node& node, double& time) = 0;
  // Shows an eased progress, which may lie beyond 0 to 1; the last one is exactly 1.
  virtual void ease(Run& run, Node& node, double progress) = 0;
};

class Actions {
public:
  static Actions& all();
  void start(const std::shared_ptr<Run>& run) { running_.join(run); }
  void hold(Run& run) { running_.leave(run); }
  void drop(Run& run);
  void run(double seconds);
  bool pending() const;

private:
  Running<Run> running_;
};

// While the engine calls many nodes in a row, it does not hold each of them. What leaves the tree meanwhile is kept
// until the row is over.
class Row {
public:
  explicit Row(bool on = true) : before_(active) { active = on; }
  ~Row() {
    active = before_;
    if (!active) release();
  }
  static void keep(Ref<Object> gone) {
    if (active) kept.push_back(std::move(gone));
  }
  static void release() {
    while (!kept.empty()) auto gone = std::exchange(kept, {});
  }

private:
  bool before_;
  static inline bool active = false;
  static inline std::vector<Ref<Object>> kept;
};

} // namespace eng
