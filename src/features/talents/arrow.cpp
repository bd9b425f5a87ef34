/*
 * Draws an arrow from pictures laid on one spot: a dark one, a lit one and, for a fork or a join,
 * two halves. The constructor shows the dark one; reload() asks the talent system about the ways
 * and switches visibility.
 */
#include "talents/arrow.h"

#include "player/talents.h"

#include <algorithm>

using namespace eng;

MTalentArrow::MTalentArrow(Kind kind, std::vector<Way> ways) : ways_(std::move(ways)) {
  // Indexed by Kind, so the rows must keep the order of that enum.
  static const struct {
    const char *dark, *lit;
    std::vector<const char*> halves;
  } pictures[] = {
      {"telnet_down_black.png", "telnet_down_yellow.png", {}},
      {"telnet_right_black.png", "telnet_right_yellow.png", {}},
      {"telnet_12_black.png", "telnet_12_yellow.png", {"branch_left.png", "branch_right.png"}},
      {"telnet_21_black.png", "telnet_21_yellow.png", {"telnet_left_part_yellow.png", "telnet_right_part_yellow.png"}}};
  auto& looks = pictures[kind];
  auto dark = picture(looks.dark);
  setAnchor({.5f, .5f});
  setSize(dark->size());
  dark_ = put(this, dark, {.at = middle()});
  lit_ = put(this, picture(looks.lit), {.at = middle(), .hidden = true});
  for (auto* half : looks.halves) halves_.push_back(put(this, picture(half), {.at = middle(), .hidden = true}));
}

void MTalentArrow::reload() {
  const auto met = [](const Way& way) {
    return WTalentSystem::shareSystem()->getChildReqirementByFaminlyId(way.parent, way.child);
  };
  const bool all = std::ranges::all_of(ways_, met);
  dark_->setVisible(!all);
  lit_->setVisible(all);
  // If just the first of two ways is met, halves_[0] joins the dark picture. Halves take their way
  // by index, so ways_ must not be shorter than halves_.
  for (size_t i = 0; i < halves_.size(); i++) halves_[i]->setVisible(!all && met(ways_[i]));
}
