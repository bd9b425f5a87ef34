#pragma once
#include "shell/server/clock.h"
#include "shell/server/tables.h"

namespace server {

// A month of the war between servers, as the table across_pvp tells it. Its times are those of a clock 8 hours ahead of
// UTC, wherever the server stands.
struct WarMonth {
  explicit WarMonth(long long time = now()); // the month in which that lies

  int number;             // 202701
  long long begins, ends; // moments, as all others here
  const Row* row;         // none when there is no war; then nothing else can be asked

  long long at(const std::string& column) const;
  bool isBetween(const std::string& from, const std::string& to) const { return at(from) <= now() && now() < at(to); }

  // The finals take six days with a round each, and up to five fights for each pair.
  static constexpr int days = 6, fights = 5;
  int day() const; // 0 before they begin, and from then on a number that goes on rising
  long long fightBegins(int day, int fight = 1) const;
  long long fightEnds(int day, int fight = fights) const;
};

} // namespace server
