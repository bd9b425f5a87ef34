#pragma once
// The time of a battle that this device computes. It runs in fixed steps, whatever the frames do, and stops between any
// two of its nodes; the next start goes on with the following one. So a battle takes the same course, however often
// it is interrupted to be shown.
#include "engine/core/object.h"
#include "support/property.h"

#include <vector>

class YTimeProcessManager;

// What lives in that time: it is on the clock from its construction on.
class YTimeProcessNode : public eng::Object {
public:
  explicit YTimeProcessNode(YTimeProcessManager& clock);
  PROP(bool, Update) // updateAction() is called at each step
  virtual void updateAction(float /*dt*/) {}

  // Once, so many seconds from now. Of several equal ones the latest is removed.
  template <class T> void addScheduleOnce(void (T::*callback)(), float delay) {
    callbacks_.push_back({static_cast<Selector>(callback), delay});
  }
  template <class T> void removeSchedule(void (T::*callback)()) { remove(static_cast<Selector>(callback)); }

  void removeFromTimeManager();
  void timeStepAction(float dt);
  bool idle() const { return !Update_ && callbacks_.empty(); }

protected:
  YTimeProcessManager& clock() const { return clock_; }

private:
  using Selector = void (YTimeProcessNode::*)();
  struct YTimeCallback {
    Selector selector;
    float interval, elapsed = 0;
  };
  void remove(Selector selector);
  YTimeProcessManager& clock_;
  std::vector<YTimeCallback> callbacks_;
};

class YTimeProcessManager {
public:
  static constexpr double stepLength = 0.01666667;

  void startTime(); // until something stops it
  void stopTime() { stopped_ = true; }
  void timeStepAction();                              // one step, or the rest of one that was interrupted
  void refreshCallTargetPoint() { resumeIndex_ = 0; } // the next start begins a new step

  void addTimeProcessNodeList(YTimeProcessNode* node) { nodes_.emplace_back(node); }
  void removeTimeProcessNodeList(YTimeProcessNode* node);
  int nodeCount() const { return int(nodes_.size()); }
  float getGameProcess() const { return seconds_; }

private:
  std::vector<eng::Ref<YTimeProcessNode>> nodes_;
  size_t resumeIndex_ = 0;
  bool stopped_ = true;
  float seconds_ = 0;
};
