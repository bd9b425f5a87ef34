/*
 * Turns the pet ids of a team into places, in the same order.
 */
#include "player/pet_teams.h"

#include "player/card_system.h"

static std::vector<PetPlace> compose(const WTeamInfoModel& team) {
  std::vector<PetPlace> places;
  // The id "-1" marks a locked place. A place with no pet and any other id counts as free.
  for (auto& id : team.pets)
    places.push_back({KCardSystem::shareKCardSystem()->getPetInfoModelFromListByPetId(id), id == "-1"});
  return places;
}

std::vector<PetPlace> TPetTeamController::getPetTeamModelWithTeamId(int team) {
  return compose(WHeroTeamManager::shareWHeroTeamManager()->getTeamById(team));
}

std::vector<PetPlace> TPetTeamController::getPetTeamModelWithGameMode(tGameMode mode) {
  return compose(WHeroTeamManager::shareWHeroTeamManager()->getTeam(mode));
}
