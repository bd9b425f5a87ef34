#include "player/pet_teams.h"

#include "player/card_system.h"

static std::vector<PetPlace> compose(const WTeamInfoModel& team) {
  std::vector<PetPlace> places;
  for (auto& id : team.pets) {
    if (id == "0" || id == "-1") places.push_back({nullptr, id == "-1"});
    else if (auto* pet = KCardSystem::shareKCardSystem()->getPetInfoModelFromListByPetId(id)) places.push_back({pet});
  }
  return places;
}

std::vector<PetPlace> TPetTeamController::getPetTeamModelWithTeamId(int team) {
  return compose(WHeroTeamManager::shareWHeroTeamManager()->getTeamById(team));
}

std::vector<PetPlace> TPetTeamController::getPetTeamModelWithGameMode(tGameMode mode) {
  return compose(WHeroTeamManager::shareWHeroTeamManager()->getTeam(mode));
}
