/*
 * Clears the old gems, then stacks one for each group that the hero belongs to, all below a single
 * tagged node, so that one removal takes them all.
 */
#include "ui/combination_marks.h"

#include "engine/core/text.h"
#include "engine/draw/sprite.h"
#include "support/layout.h"

#include <algorithm>

using namespace eng;

static constexpr int gemsTag = 99;

void unmarkCombinations(Node* card) {
  if (auto* gems = card->child(gemsTag)) gems->remove();
}

void markCombinations(Node* card, const KCardInfoModel& hero, const MCardsCombSystem::Groups& groups, Vec at,
                      float scale) {
  unmarkCombinations(card);
  auto* gems = put(card, make<Node>(), {.at = at, .z = 99, .tag = gemsTag});
  const auto his = MCardsCombSystem::combinationsOf(hero, groups);
  float y = 0;
  for (int i = 0; i < std::min(4, int(groups.size())); i++) {
    // The picture goes by the group's place, not by the number of gems: a hero of the second and
    // fourth group gets 002 and 004, with no gap between.
    if (std::ranges::count(his, groups[i].first) == 0) continue;
    auto* gem =
        put(gems, picture(fmt("card_comb_icon_%03d.png", i + 1)), {.at = {0, y}, .anchor = {.5f, 0}, .scale = scale});
    y += gem->size().h * scale + D(1);
  }
}
