#pragma once
// Brings what happens on other threads to the game thread, one entry a frame in order of posting: a screen that opens
// on one of them stands before the next. Entries that still wait end with their HandOver.
#include "engine/core/object.h"

#include <deque>
#include <functional>
#include <memory>
#include <mutex>

class HandOver {
public:
  void post(std::function<void()> entry) const { // from any thread
    std::lock_guard lock(queue_->mutex);
    queue_->entries.push_back(std::move(entry));
    if (queue_->entries.size() == 1) deliverLater(queue_);
  }

private:
  struct Queue {
    std::mutex mutex;
    std::deque<std::function<void()>> entries; // the first stays while it runs
  };
  static void deliverLater(std::weak_ptr<Queue> waiting) {
    eng::post([waiting] {
      auto queue = waiting.lock();
      if (!queue) return;
      std::unique_lock lock(queue->mutex);
      auto entry = std::move(queue->entries.front());
      lock.unlock();
      entry();
      lock.lock();
      queue->entries.pop_front();
      if (!queue->entries.empty()) deliverLater(queue);
    });
  }
  std::shared_ptr<Queue> queue_ = std::make_shared<Queue>();
};
