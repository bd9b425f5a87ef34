/*
 * Draws one combination on a given row, name on the left and effects on the right, and tells
 * whether the main team makes a combination up.
 */
#include "heroes/combination_row.h"

#include "data/texts.h"
#include "player/combinations.h"
#include "player/teams.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/moving_label.h"

using namespace eng;

void addCombination(Node* row, int combination, bool active) {
  auto* system = MCardsCombSystem::shareMCardsCombSystem();
  const auto* info = system->getCardsCombInfoById(combination);
  const float left = D(14), top = row->size().h - D(4);
  auto* name = put(row, fittedName(info ? fmt("[%s]", info->getCardCombName()) : words("Z-837"), D(11), D(90)),
                   {.at = {left, top}, .anchor = {0, 1}, .color = active ? Color{190, 80, 255} : Color{150, 122, 172}});
  // An unknown id gets the text Z-837 for a name and nothing beside it.
  if (!info) return;
  // The effects get what the name leaves over: on a row 270 wide, a name of 60 leaves 270 - 60 -
  // 28 - 4 = 178.
  const Size room{row->size().w - name->size().w - 2 * left - D(4), row->size().h - D(6)};
  put(row,
      fitted(system->getCombsHeroAndSkillDesc(combination), D(11), room, {.box = {room.w, 0}, .align = Align::Left}),
      {.at = {row->size().w - left, top},
       .anchor = {1, 1},
       .color = active ? Color{251, 198, 118} : Color{165, 160, 155}});
}

bool isOfMainTeam(const MCardsCombInfo& combination) {
  std::vector<int> heroes;
  const auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  // The team is read afresh on each call, so the answer holds for the moment of asking.
  for (auto* card : teams->cardsOf(teams->getTeam(StageMode)))
    heroes.push_back(card->getCardInfo()->getCardSerialNum());
  return combination.isActiveComb(heroes);
}
