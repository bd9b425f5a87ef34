#pragma once
#include "data/heroes.h"
#include "engine/draw/sprite.h"

// A pet as a card. Pets are rows of the heroes' table.
class YPetShow : public eng::Sprite {
public:
  static eng::Ref<YPetShow> create(int pet, bool showStars);
};

std::string petHelps(const KCardInfo& pet); // which heroes it strengthens
// By how much it raises their health, mana and damage: three values, each on its plate from a lower left corner on.
void addPetValues(eng::Node* parent, const KCardInfo& pet, const std::array<eng::Vec, 3>& places);
