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
  double first = 0;     // its next update gets this in place of the frame's time; below 0: no more
  bool stopped = false; // during its own update: it finishes that one, but begins nothing that takes time
  size_t place = 0;     // among the running ones
};

// What an action does, step by step. Times are double: "for ever" is 1e12 seconds.
struct Action::Step {
  double length = 0; // below 0: finished at once, changes nothing

  virtual ~Step() = default;
  virtual std::unique_ptr<Step> copy() const = 0;
  virtual void rewind() = 0; // for the next round
  // Goes on by a time; true when finished, and then `time` is what was left over.
  virtual bool advance(Run& run, Node& node, double& time) = 0;
  // Shows an eased progress, which may lie beyond 0 to 1; the last one is exactly 1. False when the run was stopped
  // before all of this had begun.
  virtual bool ease(Run& run, Node& node, double progress) = 0;
};

class Actions {
public:
  static Actions& all();
  void start(const std::shared_ptr<Run>& run) {
    if (updated_) run->first = left_;
    running_.join(run);
  }
  void hold(Run& run) { running_.leave(run); }
  void drop(Run& run);
  void run(double seconds);
  bool pending() const;

  // What a step that does one thing leaves over of the frame; actions that it starts go on with it.
  class Left {
  public:
    explicit Left(double time) : before_(std::exchange(all().left_, time)) {}
    ~Left() { all().left_ = before_; }

  private:
    double before_;
  };

private:
  Running<Run> running_;
  Run* updated_ = nullptr; // the one in its update
  double left_ = 0;
};

// While the engine calls many nodes in a row, it does not hold each of them. What leaves the tree meanwhile is kept
// until the row is over.
class Row {
public:
  explicit Row(bool on = true) : before_(active), from_(kept.size()) { active = on; }
  ~Row() {
    std::swap(active, before_);
    if (before_ && !active) release();
  }
  void release() {
    while (keeps()) { // their ends may add others
      std::vector<Ref<Object>> gone(std::make_move_iterator(kept.begin() + ptrdiff_t(from_)),
                                    std::make_move_iterator(kept.end()));
      kept.resize(from_);
    }
  }
  bool keeps() const { return kept.size() > from_; }
  static void keep(Ref<Object> object) { kept.push_back(std::move(object)); }
  static void left(Ref<Object> gone) {
    if (active) keep(std::move(gone));
  }

private:
  bool before_;
  size_t from_;
  static inline bool active = false;
  static inline std::vector<Ref<Object>> kept;
};

} // namespace eng
