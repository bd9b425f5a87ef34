#pragma once
#include "shell/server/battle/fighter.h"

namespace server::combat {

// The kinds of battle that the client knows.
enum Kind {
  Lesson = -3, // these two end with their first wave
  Opening,
  Campaign = 0,
  WorldBoss,
  Tower,
  Ladder,
  Arena,
  Fairyland = 6,
  Friends,
  Guild,
  War,
  NextWar,
  LastWar,
};

struct Setup {
  Kind kind = Campaign;
  int stage = 0;
  LineUp red;
  std::vector<LineUp> blue; // one for each wave
  double seconds = 120;     // in the campaign for each wave
  int map = 0;              // of the tower, where
  int standing = 0;         // so many of the red cards stand from the floor below, and others join them; 0 for none
  double bonus = 0;         // on the score, of 1
};

struct Result {
  bool won = false;
  int stars = 0;        // up to 3, for heroes who have not fallen
  long long damage = 0; // that the other side took
  int score = 0;
  std::map<std::string, double> standing{}; // the cards that have not fallen, with the share of their health
  std::vector<std::string> line{};          // those of the red ones who are on the field, in their order
  std::string record;                       // for the client
};

// Fights it out. The same seed gives the same battle.
Result fight(const Setup& setup, unsigned seed);

} // namespace server::combat
