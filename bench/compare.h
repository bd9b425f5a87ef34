#pragma once
// Measures the game against plain code that does the same work in the same process, and prints the ratio.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

// Both sides take turns, so that a busy moment of the machine hits both; the median counts.
template <class Game, class Plain> void compare(const char* work, double most, Game game, Plain plain) {
  constexpr int rounds = 31;
  std::vector<double> ours, theirs;
  auto time = [](auto& function) {
    auto start = std::chrono::steady_clock::now();
    function();
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count();
  };
  for (int i = 0; i < rounds; i++) {
    ours.push_back(time(game));
    theirs.push_back(time(plain));
  }
  std::sort(ours.begin(), ours.end());
  std::sort(theirs.begin(), theirs.end());
  double a = ours[rounds / 2], b = theirs[rounds / 2];
  std::printf("%-52s %10.1f us %10.1f us  ratio %5.2f  (at most %.1f)%s\n", work, a, b, a / b, most,
              a / b > most ? "  TOO SLOW" : "");
}
