#pragma once
// For what other threads, servers and the phone bring: runs frames until it is there, and gives up after 20 seconds.
#include "engine/scene/stage.h"

#include <chrono>
#include <thread>

template <class F> bool soon(F condition) {
  using Clock = std::chrono::steady_clock;
  for (const auto end = Clock::now() + std::chrono::seconds(20); Clock::now() < end;) {
    eng::stage().frame(1.0 / 60);
    if (condition()) return true;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return false;
}
