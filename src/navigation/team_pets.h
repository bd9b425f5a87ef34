#pragma once
#include "engine/scene/node.h"

#include <string_view>

// The two places of a team for pets. A tap leads to the choice of pets, to the shop when there are none, or opens a
// locked place.
class WTeamPetShow : public eng::Node {
public:
  explicit WTeamPetShow(int team, std::string_view emptySlot = "home_team_pet_slot.png");

private:
  void choose();
  int team_;
};
