#pragma once
// Measures the game against plain code that does the same work in the same process, and prints the ratio; or against
// the time that a frame leaves.
#include <algorithm>
#include <array>
#include <cstdio>
#include <ctime>

template <class F> double timeOf(F& function) { // in microseconds of this thread, which others do not take from it
  const auto now = [] {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e6 + double(time.tv_nsec) / 1e3;
  };
  const double start = now();
  function();
  return now() - start;
}

// The best round of each counts, as whoever else is at work on the machine takes caches and half of a core for a while,
// and makes all others slower. They take turns, for long enough to have quiet moments.
template <class... F> std::array<double, sizeof...(F)> bestTimes(F&... functions) {
  constexpr double enough = 2e6;
  std::array<double, sizeof...(F)> best;
  best.fill(enough);
  for (double spent = 0; spent < enough;) {
    auto* time = best.data();
    const auto take = [&](double one) {
      spent += one;
      *time = std::min(*time, one);
      time++;
    };
    (take(timeOf(functions)), ...);
  }
  return best;
}

template <class Game, class Plain> void compare(const char* work, double most, Game game, Plain plain) {
  const auto [a, b] = bestTimes(game, plain);
  std::printf("%-52s %10.1f us %10.1f us  ratio %5.2f  (at most %.1f)%s\n", work, a, b, a / b, most,
              a / b > most ? "  TOO SLOW" : "");
}

inline void within(const char* work, double time, double most) {
  std::printf("%-52s %10.1f us  (at most %.0f)%s\n", work, time, most, time > most ? "  TOO SLOW" : "");
}

template <class Game> void withinFrame(const char* work, Game game) {
  constexpr double frame = 16000;
  const auto [time] = bestTimes(game);
  within(work, time, frame);
}
