#pragma once
#include "shell/server/tables.h"

namespace server::combat {

// What decides a fight. Protection, critical strokes and dodging are percentages.
struct Strength {
  double health = 1, damage = 1, speed = 100, protection = 0, critical = 5, dodge = 4;
};

// What an active skill does, read from its row.
struct Skill {
  explicit Skill(const Row& row);

  int number;
  enum { All, First = -1, Any = -2, Weakest = -3, SelfAndWeakest = -5 } targets;
  int count; // of the targets, unless they are all
  bool forAllies, linkable, knocksBack, revives;
  int linkChance;        // percentage
  double damage;         // factors
  double healing;        // share of the health
  double energy;         // that it costs, of 1
  double pause, lasting; // seconds

  struct Change {
    int kind; // of the attribute, as the client knows it
    double Strength::*what;
    double factor, amount;
  };
  std::vector<Change> changes;
  struct Bound {
    int kind, chance;
  };
  std::vector<Bound> bounds;
  int figure; // that it gives for a while
};

// Statuses as the client knows them.
enum Status { Stunned = 1, Frozen = 2, Silenced = 3, Sheep = 7 };

// A card with all that it brings into a battle. Its id is its own in the whole battle.
struct Fighter {
  std::string id;
  int hero = 0; // or the monster's picture
  Strength strength = {};
  int attackType = 4, armourType = 4;
  Skill attack;
  std::vector<Skill> skills = {};
  int breakthroughs = 0, award = 0, boss = 0;
  bool isQuick = false; // of the heroes of agility
  bool isStrong = false;
  double health = 1; // the share of it with which he comes
};

struct Pet {
  std::string id;
  int number = 0;
  std::vector<std::string> strengthens = {}; // ids of cards
};

struct LineUp {
  std::vector<Fighter> cards; // up to five stand on the field, the others wait for a place
  std::vector<Fighter> links; // only join when skills are linked
  std::vector<Pet> pets;
};

} // namespace server::combat
