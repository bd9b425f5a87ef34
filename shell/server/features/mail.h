#pragma once
#include "shell/server/commands.h"

namespace server {

// A battle that somebody began against a player. It lies in his mailbox, with its record to be seen:
//
//   tellOfBattle(call, victim, {.kind = BattleNews::Raid, .from = robber, .won = !result.won,
//                               .lost = coins, .record = result.record});
struct BattleNews {
  enum Kind { Attack, Revenge, Raid, WarRound = 5, WarPrediction }; // the first two on the ladder
  Kind kind = Attack;
  std::string from;       // the number of who began it; the text about a prediction
  bool won = false;       // by the player who is told
  long long lost = 0;     // else: the rank that he has now, or the coins that are gone
  std::string round{};    // of the war
  bool canRevenge = true; // in the war: he stands on the blue side
  std::string record{};   // with the attacker on the red side
};
void tellOfBattle(Call& call, Player& player, const BattleNews& news);

} // namespace server
