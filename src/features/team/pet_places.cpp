#include "team/pet_places.h"

#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/pet_card.h"

#include <algorithm>

using namespace eng;

void PetPlaces::show(const std::vector<PetPlace>& places) {
  hidePet();
  clear();
  for (int place = 0; place < std::min(2, int(places.size())); place++) {
    const auto& [pet, locked] = places[place];
    auto* slot = put(this, LMenu::create(locked ? "none_card_slot_lock_small.png" : "none_pet_slot_small.png"),
                     {.at = DP(place == 0 ? 62 : 260, 275), .scale = .8f});
    if (locked) {
      put(slot, picture("pushtower_no_open.png"), {.at = slot->middle()});
      slot->setTarget(this, [this, place] { lockedTapped(place); });
      continue;
    }
    slot->setTouchSpecially(false);
    if (!pet) {
      slot->setCloseTapSound(!emptyTapped);
      slot->setTarget(this, [this] { emptyTapped(); });
      continue;
    }
    slot->setCloseTapSound(true);
    auto card = YPetShow::create(pet->getCardInfo()->getCardSerialNum(), true);
    card->setScale(.57f);
    slot->setSprite(card);
    const auto show = [this, pet = pet] { showPet(pet); };
    slot->setTarget(this, show, TouchBegin);
    slot->setTarget(this, &PetPlaces::hidePet, TouchUpSide);
  }
}

void PetPlaces::showPet(const Ref<KCardInfoModel>& pet) {
  if (petInfo_) return; // another finger rests on the other one
  auto panel = screen("WHeaderDetailInfo", pet);
  petInfo_ = panel;
  overlayScreen(panel);
}

void PetPlaces::hidePet() {
  if (petInfo_) petInfo_->remove();
}

void PetPlaces::onExit() {
  hidePet();
  Node::onExit();
}
