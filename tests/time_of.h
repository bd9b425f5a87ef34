#pragma once
#include <algorithm>
#include <ctime>

// In milliseconds of this thread, so that a busy machine changes little: the best of some rounds.
template <class F> double timeOf(F work) {
  const auto now = [] {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
  };
  double best = 1e9;
  for (int round = 0; round < 15; round++) {
    const double start = now();
    work();
    best = std::min(best, now() - start);
  }
  return best;
}
