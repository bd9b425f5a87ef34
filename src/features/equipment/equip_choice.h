#pragma once
// What the bag of equipment is opened for: what it lists, in what order and under which tabs, and how much of it may be
// chosen.
#include "player/card_system.h"
#include "player/equipment_system.h"

struct EquipChoice {
  enum Kind {
    Browse,
    Sell,
    Dress, // a hero
    BasicRecipes,
    AdvancedRecipes,
    GodRecipes,
    MaterialRecipes,
    Repair,
    Strengthen, // from here on one piece, or several, for the screen that asks
    Baptize,
    Disassemble,
    Purge,
    Fuse,
    Synthesize,
    Contribute,
  };
  Kind kind = Browse;
  // Hears what the player has confirmed. Of a pile, getChooseNum() of its members are chosen; idsOf() names them.
  eng::Call<void(const EquipList&)> chosen{};
  EquipList preselected{};      // as chosen() gave them
  EquipList ignored{};          // Strengthen to Fuse: what is not listed
  bool library = false;         // recipes: also those that are not in use
  std::string card{};           // Dress: the hero
  std::vector<int> slots{};     // Dress: his places to fill, from 0
  float rate = 0;               // Contribute: of the price
  eng::Call<int()> allowance{}; // Contribute: how much more counts
  // Contribute, in place of chosen(). With `agreed` he was asked already, as it is more than counts.
  eng::Call<void(const EquipList&, bool agreed)> given{};

  bool isRecipes() const;
  int limit() const; // how many entries may be chosen
  std::vector<EquipList> tabs() const;
  static PropList props();
};

bool isPile(const KEquipInfoModel& equip);
int countOf(const KEquipInfoModel& equip); // pieces in a pile, else 1
std::vector<std::string> idsOf(const EquipList& chosen);
bool suits(const KEquipInfoModel& equip, const KCardInfoModel& hero); // is recommended for him
