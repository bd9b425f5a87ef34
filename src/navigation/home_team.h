#pragma once
// The strip on the home screen that shows who fights for the player: five heroes, and beside them the pets.
#include "player/teams.h"

#include "engine/scene/node.h"

class WHomeTeamLayer : public eng::Layer {
public:
  eng::Call<void(int place)> tapped; // 0 is the captain, 1 to 4 are members
  eng::Call<void(int place)> petTapped;

  WHomeTeamLayer();
  void petTeamSwitch(bool pets, bool animated);

private:
  void show();
  void addNumbers(const WTeamInfoModel& team);
  void addHeroes(const WTeamInfoModel& team);
  void addPets(const WTeamInfoModel& team);

  eng::Node* numbers_;
  eng::Node* places_; // heroes, and to the right of them pets; slides under a window
};
