#pragma once
// The people who live on a server without a client. Who they are follows from a seed, and how far they have come from
// the time that has passed since: nothing runs while nobody looks.
#include "shell/server/fields.h"
#include "shell/server/world/person.h"

#include <cstdint>

namespace server {

// Midnight and days are those of this computer's place.
struct Today {
  explicit Today(long long seconds);
  long long seconds, day; // since 1970
  long long midnight;     // when this day began
};

class Inhabitants {
public:
  Inhabitants(Fields names, std::uint64_t seed, long long since);

  std::size_t count() const { return names_.size(); }
  int indexOf(const std::string& id) const; // -1 for others
  const std::vector<Person>& all(long long now);
  // What differs from a new player's values: level, balances, cards, equipment, pets and teams.
  Values values(int index, long long now) const;

  // From 0 to 1, always the same for the same things.
  double chance(int index, const std::string& what, long long when = 0) const;
  // The next moment, now or later, at which he is there.
  long long nextVisit(int index, long long now) const;

private:
  struct Fighter;
  std::vector<Fighter> team(int index, int level) const; // the best first
  int levelOf(int index, const Today& now) const;
  int vipOf(int index) const;
  long long coinsOf(int index, int level, const Today& now) const;
  struct Visit {
    long long from, to;
  };
  std::vector<Visit> visits(int index, long long midnight, long long day) const;

  Fields names_;
  std::uint64_t seed_;
  long long since_, day_ = -1, second_ = -1;
  std::vector<Person> people_;
};

// The power of some of a player's heroes, or of the team that others see, as clients show it.
class Player;
long long powerOf(const Player& player, const Fields& team);
long long powerOf(const Player& player);

} // namespace server
