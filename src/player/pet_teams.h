#pragma once
// What stands in the places that a team has for pets.
#include "player/teams.h"

struct PetPlace {
  eng::Ref<KCardInfoModel> pet; // none in a free or locked place
  bool locked = false;
};

// Read from the teams each time. The place of a pet that the player has no more is free.
class TPetTeamController {
public:
  static std::vector<PetPlace> getPetTeamModelWithTeamId(int team);
  static std::vector<PetPlace> getPetTeamModelWithGameMode(tGameMode mode);
};
