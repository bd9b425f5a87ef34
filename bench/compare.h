#pragma once
// Measures the game against plain code that does the same work in the same process, and prints the ratio; or against
// the time that a frame leaves.
#include <algorithm>
#include <cstdio>
#include <ctime>
#include <vector>

constexpr int rounds = 31;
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

// Both sides take turns, so that a busy moment of the machine hits both; the median counts.
template <class Game, class Plain> void compare(const char* work, double most, Game game, Plain plain) {
  std::vector<double> ours, theirs;
  for (int i = 0; i < rounds; i++) {
    ours.push_back(timeOf(game));
    theirs.push_back(timeOf(plain));
  }
  std::sort(ours.begin(), ours.end());
  std::sort(theirs.begin(), theirs.end());
  double a = ours[rounds / 2], b = theirs[rounds / 2];
  std::printf("%-52s %10.1f us %10.1f us  ratio %5.2f  (at most %.1f)%s\n", work, a, b, a / b, most,
              a / b > most ? "  TOO SLOW" : "");
}

template <class Game> void withinFrame(const char* work, Game game) {
  constexpr double frame = 16000;
  std::vector<double> times;
  for (int i = 0; i < rounds; i++) times.push_back(timeOf(game));
  std::sort(times.begin(), times.end());
  double time = times[rounds / 2];
  std::printf("%-52s %10.1f us  (at most %.0f)%s\n", work, time, frame, time > frame ? "  TOO SLOW" : "");
}
