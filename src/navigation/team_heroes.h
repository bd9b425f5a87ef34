#pragma once
#include "engine/scene/node.h"

#include <string_view>

// The heroes of a team: its captain, and up to four members beside him.
class WTeamHeroShow : public eng::Node {
public:
  eng::Call<void(int place)> tapped; // 0 is the captain
  // At home they wear what the season brings, and show which of them belong together. Who is new there flies in.
  enum Look { Plain, AtHome };
  WTeamHeroShow(int team, Look look, std::string_view emptySlot = "empty_card_slot.png");
};
