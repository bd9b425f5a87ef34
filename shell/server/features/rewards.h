#pragma once
#include "shell/server/commands.h"

namespace server {

struct Reward {
  // As the client numbers them.
  enum Kind {
    Coins = 1,
    Diamonds,
    Vigour,
    Card,
    Equipment,
    Fragment,
    CardCores = 8,
    ActiveDegree,
    Prop,
    SmeltPoints,
    RareSmeltPoints,
    Singularity,
    Energy,
    Honour = 18,
    GoddessTears,
    BurningFruit,
    BurningScrolls,
  };

  Kind kind;
  std::string thing = "0"; // serial of the hero, item, fragment or prop
  int count = 1;
  bool byLuck = false;

  // In answers: kind, thing, level, count and, after battles, 1 for luck.
  Fields fields() const;
  static std::vector<Reward> read(const Fields& fields, std::size_t from); // of five fields each
};

// In tables and records: "1:2000 5:1:1010121" is 2000 coins and one piece of that serial.
std::vector<Reward> readRewards(const std::string& text);
std::string formatRewards(const std::vector<Reward>& rewards);
std::vector<Reward> readAwards(const std::string& text); // in the configuration: "1/2000/2/5", kinds and counts

void add(std::vector<Reward>& all, const std::vector<Reward>& more); // the same things together
int takeCoins(std::vector<Reward>& rewards);                         // out of them, where answers tell these apart

// Writes them into an answer, with or without the field for luck.
void append(Fields& answer, const std::vector<Reward>& rewards, bool withLuck);

// Adds them to what the player has. The client hears of things by pushes, and reckons balances itself.
void give(Call& call, const std::vector<Reward>& rewards);

// What new levels bring besides.
struct Growth {
  int vigour = 0, leadership = 0, cards = 0;
};
Growth gainExperience(Player& player, int experience);

// What the settlement of a battle tells of them.
struct Gains {
  int coins = 0, coinTimes = 1, experience = 0, experienceTimes = 1;
  Growth growth{};
};
void append(Fields& answer, const Player& player, const Gains& gains);

// One of a pool in the table "prizes", by chance.
std::vector<Reward> drawPrize(const Player& player, const std::string& pool);

} // namespace server
