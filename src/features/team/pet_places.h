#pragma once
// The two places for pets beside a formation. A pet that a finger rests on tells about himself, and a locked place can
// be opened.
//
//   pets_ = put(body, make<PetPlaces>());
//   pets_->show(TPetTeamController::getPetTeamModelWithGameMode(mode));
//
// The pets of a team that the screen keeps by itself are chosen here, too:
//
//   pets_->emptyTapped = {pets_, &PetPlaces::choose};
#include "engine/scene/node.h"
#include "player/card_system.h"
#include "player/pet_teams.h"
#include "ui/locked_places.h"

class PetPlaces : public eng::Node {
public:
  eng::Call<void()> emptyTapped;
  eng::Call<void(int place)> lockedTapped{unlockPetPlace};
  void show(std::vector<PetPlace> places);
  const std::vector<PetPlace>& places() const { return places_; }
  void choose();   // on the screen of all pets
  void openNext(); // which the player has paid for
  void onExit() override;

private:
  void take(const CardList& pets);
  void showPet(const eng::Ref<KCardInfoModel>& pet);
  void hidePet();
  std::vector<PetPlace> places_;
  eng::Weak<eng::Node> petInfo_;
};
