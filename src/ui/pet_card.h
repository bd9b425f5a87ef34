#pragma once
#include "engine/draw/sprite.h"

// A pet as a card. Pets are rows of the heroes' table.
class YPetShow : public eng::Sprite {
public:
  static eng::Ref<YPetShow> create(int pet, bool showStars);
};
