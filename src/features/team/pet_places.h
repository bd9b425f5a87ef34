#pragma once
// The two places for pets beside a formation. A pet that a finger rests on tells about himself, and a locked place can
// be opened.
//
//   pets_ = put(body, make<PetPlaces>());
//   pets_->show(TPetTeamController::getPetTeamModelWithGameMode(mode));
#include "engine/scene/node.h"
#include "player/pet_teams.h"
#include "ui/locked_places.h"

class PetPlaces : public eng::Node {
public:
  eng::Call<void()> emptyTapped;
  eng::Call<void(int place)> lockedTapped{unlockPetPlace};
  void show(const std::vector<PetPlace>& places);
  void onExit() override;

private:
  void showPet(const eng::Ref<KCardInfoModel>& pet);
  void hidePet();
  eng::Weak<eng::Node> petInfo_;
};
