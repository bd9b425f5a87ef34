#pragma once
// A strip that shows a team: what it weighs and how strong it is, its five heroes, and beside them its pets.
#include "engine/scene/node.h"

class WHomeTeamLayer : public eng::Layer {
public:
  eng::Call<void(int place)> tapped; // 0 is the captain, 1 to 4 are members

  explicit WHomeTeamLayer(int team = 0); // without one, the team that fights in the stages
  void petTeamSwitch(bool pets, bool animated);

private:
  void show();
  int team_;
  eng::Node* numbers_;
  eng::Node* places_; // heroes, and to the right of them pets; slides under a window
};
