#pragma once
#include "shell/server/battle/fighter.h"
#include "shell/server/features/war_calendar.h"
#include "shell/server/world/world.h"

namespace server {

// Whom somebody, player or inhabitant, sends into the war: five heroes and two pets, "0" where nobody stands, "-1" for
// a place that is locked.
Fields warTeam(const Player& player);
combat::LineUp warLineUp(const Player& player);

// The last 64 of a month. They are paired, and the winners go on to the next day's round. What is due has been fought
// when this is made, and everybody has been told; its fights can be seen until the next war.
class WarFinals {
public:
  WarFinals(Call& call, const WarMonth& month);

  struct Pair {
    std::string members[2]; // the upper one, and the lower one, where players stand
    std::string fights;     // who has won each, such as "0110"; "a" and "b" when that one of them did not come
    static constexpr int enough = 3, gaveUp = -1;
    int wins(int member) const;
    int winner() const; // -1 while it is open
    int memberOf(const std::string& id) const { return members[0] == id ? 0 : members[1] == id ? 1 : -1; }
  };
  std::vector<Pair> pairs(int day) const;  // none before that day
  int lostOn(const std::string& id) const; // the day; 0 while he fights on, -1 when he has never been there
  std::string champion() const { return record_.text("champion"); } // none before the end
  std::string fight(int day, int pair, int fight) const; // its record, each from 1 on; none when there was none

private:
  void choose();
  void crown();
  void fightOut(int day, int fight);
  void endDay(int day);
  void reward();

  Call& call_;
  const WarMonth month_;
  Record& record_;
};

// Of all months since this server stands, the latest last.
struct WarChampion {
  int session;
  std::string id;
};
std::vector<WarChampion> warChampions(Call& call);

int warServerOf(Call& call, const Person& person); // the number of a server in the list that players choose from

} // namespace server
