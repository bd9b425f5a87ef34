#pragma once
#include <string>
#include <vector>

namespace server {

// Somebody who lives on this server, as others see him: the player of an account, or one of the inhabitants.
struct Person {
  std::string id, name;
  int level = 1, vip = 0;
  std::string hero = "0"; // who leads his team, with breakthroughs and experience
  int breakthroughs = 0;
  long long experience = 0;
  long long power = 0; // of the whole team
  long long coins = 0;
  std::string guild = {}; // its number; none when he is in no guild
  bool isInhabitant = false, isOnline = false;
  long long seen = 0; // when he was there last
};

// People in the order of a score, the best first.
struct Ranking {
  struct Row {
    long long score;
    Person person;
  };
  std::vector<Row> rows;
  int placeOf(const std::string& id) const; // from 1 on; 0 when he is not among them
};

} // namespace server
