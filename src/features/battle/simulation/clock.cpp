#include "battle/simulation/clock.h"

#include <algorithm>

using namespace eng;

YTimeProcessNode::YTimeProcessNode(YTimeProcessManager& clock) : clock_(clock) { clock.addTimeProcessNodeList(this); }

void YTimeProcessNode::removeFromTimeManager() {
  setUpdate(false);
  clock_.removeTimeProcessNodeList(this);
}

void YTimeProcessNode::remove(Selector selector) {
  const auto found = std::find_if(callbacks_.rbegin(), callbacks_.rend(),
                                  [=](auto& callback) { return callback.selector == selector; });
  if (found != callbacks_.rend()) callbacks_.erase(std::next(found).base());
}

void YTimeProcessNode::timeStepAction(float dt) {
  if (Update_) updateAction(dt);
  // From the newest to the oldest; one that comes meanwhile begins with the next step.
  for (size_t i = callbacks_.size(); i-- > 0;) {
    if (i >= callbacks_.size()) continue; // others have gone with the one before
    callbacks_[i].elapsed += dt;
    if (callbacks_[i].elapsed < callbacks_[i].interval) continue;
    const Selector selector = callbacks_[i].selector;
    callbacks_.erase(callbacks_.begin() + ptrdiff_t(i));
    (this->*selector)();
  }
}

void YTimeProcessManager::removeTimeProcessNodeList(YTimeProcessNode* node) {
  const auto found = std::find_if(nodes_.begin(), nodes_.end(), [=](auto& one) { return one.get() == node; });
  if (found != nodes_.end()) nodes_.erase(found);
}

void YTimeProcessManager::startTime() {
  stopped_ = false;
  while (!stopped_) timeStepAction();
}

// Nodes are counted by their places: when one leaves, the one behind it waits for the next step.
void YTimeProcessManager::timeStepAction() {
  for (size_t at = resumeIndex_; at < nodes_.size(); at++) {
    if (stopped_) return;
    resumeIndex_++;
    if (nodes_[at]->idle()) continue;
    const Ref<YTimeProcessNode> node = nodes_[at];
    node->timeStepAction(float(stepLength));
  }
  seconds_ = float(seconds_ + stepLength);
  resumeIndex_ = 0;
}
