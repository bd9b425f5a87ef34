/*
 * Draws up to two pet places and rebuilds them from the whole list each time it changes. take()
 * and openNext() alter a copy of places_ and hand it to show(), which stores the list and draws it
 * anew, so the slots match what is stored.
 */
#include "team/pet_places.h"

#include "navigation/screens.h"
#include "support/layout.h"
#include "team/pet_list.h"
#include "ui/buttons.h"
#include "ui/pet_card.h"

#include <algorithm>

using namespace eng;

void PetPlaces::show(std::vector<PetPlace> places) {
  places_ = std::move(places);
  // The release that would close the panel belongs to a slot that clear() is about to drop.
  hidePet();
  clear();
  for (int place = 0; place < std::min(2, int(places_.size())); place++) {
    const auto& [pet, locked] = places_[size_t(place)];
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

void PetPlaces::choose() {
  PetChoice choice{.chosen = {this, &PetPlaces::take}};
  for (auto& [pet, locked] : places_) {
    choice.limit += !locked;
    if (pet) choice.before.push_back(pet);
  }
  pushScreen(make<KPetListShow>(std::move(choice)));
}

void PetPlaces::take(const CardList& pets) {
  auto places = places_;
  // Pets fill the open places in order, and those left over are emptied: one pet for two open
  // places gives the pet and null. A locked place is passed over without using up a pet.
  for (size_t next = 0; auto& place : places)
    if (!place.locked) place.pet = next < pets.size() ? pets[next++] : nullptr;
  show(std::move(places));
}

void PetPlaces::openNext() {
  auto places = places_;
  const auto next = std::ranges::find(places, true, &PetPlace::locked);
  if (next == places.end()) return;
  next->locked = false;
  show(std::move(places));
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

// The panel was handed to overlayScreen(), not put under this node, so leaving has to close it.
void PetPlaces::onExit() {
  hidePet();
  Node::onExit();
}
