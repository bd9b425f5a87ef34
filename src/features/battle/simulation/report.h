#pragma once
// The luck of a battle that this device computes. The same seed draws the same; and a battle that runs again from its
// start gets what it got the first time, whatever the seed is now.
#include <array>
#include <random>
#include <vector>

class YBattleReportManager {
public:
  enum Channel { Targets, AuxiliarySkill, AttackSkill, Dodge, Converge, Critical, Channels };
  explicit YBattleReportManager(unsigned seed) : random_(seed) {}

  int draw(int below, Channel channel) { return getBattleInfoRecord(any(below), channel); } // from 0 on
  bool chance(int percent, Channel channel) { return getBattleInfoRecord(any(100) < percent, channel); }
  void resetBattleControlCount() { counts_ = {}; } // from now on, what was drawn comes again
  void seed(unsigned seed) { random_.seed(seed); }

  int getBattleInfoRecord(int value, Channel channel) {
    auto& drawn = drawn_[channel];
    const size_t at = counts_[channel]++;
    if (at == drawn.size()) drawn.push_back(value);
    return drawn[at];
  }

private:
  // The standard's distributions differ from machine to machine.
  int any(int below) { return below > 0 ? int(random_() % unsigned(below)) : 0; }
  std::mt19937 random_;
  std::array<size_t, Channels> counts_{};
  std::array<std::vector<int>, Channels> drawn_;
};
