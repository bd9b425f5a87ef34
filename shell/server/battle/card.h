#pragma once
// A card while it fights, and what the record tells of it.
#include "battle/record/battle.pb.h"
#include "shell/server/battle/fighter.h"

#include <algorithm>

namespace server::combat {

struct Card {
  const Fighter* fighter;
  int side, place = 0;
  double health = 1, energy = .5; // shares
  double at = 0;                  // on the time bar, 1 is a turn
  bool isRaging = false;
  std::vector<double> ready = {}; // when each skill can be used again

  struct Lasting {
    double until;
    int bound = 0, figure = 0;
    Skill::Change change = {};
  };
  std::vector<Lasting> lasting = {};

  bool isBound(std::initializer_list<int> kinds) const {
    return std::ranges::any_of(lasting, [&](auto& one) { return std::ranges::count(kinds, one.bound) > 0; });
  }
  bool stands() const { return isBound({Stunned, Frozen, Sheep}); }
  double now(double Strength::*what) const {
    double value = fighter->strength.*what;
    for (auto& one : lasting)
      if (one.change.what == what) value = value * one.change.factor + one.change.amount;
    if (isRaging && what == &Strength::damage) value *= 1.3;
    return std::max(value, 0.);
  }
  double speed() const { return std::max(20., now(&Strength::speed)) / 300; } // bars a second
};

float shown(double share); // the client shows shares as whole percentages, and hides who has none
void write(const Card& card, battle::Soldier& soldier);
void write(const Pet& pet, battle::Pet& told);

} // namespace server::combat
