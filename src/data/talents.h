#pragma once
// Talents, a tree of them for each type of heroes. Each level is a skill that all heroes of the type have.
#include "data/table.h"

#include <map>
#include <vector>

class WTalentInfo : public eng::Object {
  CELL(0, int, TalentID)
  CELL(1, int, TalentKind) // the type of the heroes
  CELL(2, int, MaxLevel)
  CELLS(6, 9, 1, int, skills)

public:
  struct Requirement {
    int talent, level;
  };
  struct Cost {
    int coins = 0, honour = 0, cardCores = 0;
  };
  const std::vector<Requirement>& getRequireMents() const { return requirements_; } // other talents, in their order
  int getLevelRequire(int level) const;                                             // of the player; 0 for none
  Cost getLevelupCostInfo(int level) const;                                         // of reaching it
  int getTalentDescSkillIdByTalentLev(int level) const;                             // -1 for none

  void fill(Column<3>, std::string_view cell); // {'1':'10','2':'13'}
  void fill(Column<4>, std::string_view cell); // {'101':'3'}
  void fill(Column<5>, std::string_view cell); // {'1':'1000/10/0'}

private:
  std::map<int, int> playerLevels_;
  std::vector<Requirement> requirements_;
  std::map<int, Cost> costs_;
};

class WTalentInfoList : public Table<WTalentInfo> {
public:
  WTalentInfoList() : Table("talent", Doubles::FindFirst) {}
};
