#pragma once
#include "network/fields.h"
#include "player/cards.h"

// Somebody else's card as the server tells it from one field on: hero, breakthroughs, experience, four skills, six
// pieces of equipment with the level of each, and 16 values. None for a hero of a newer version.
eng::Ref<KCardInfoModel> othersCard(std::string id, const Fields& told, int from);
inline constexpr int othersCardWidth = 35;
