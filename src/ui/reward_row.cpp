/*
 * Makes list rows that show what a rank or a score brings. Cell::read turns a table cell into a
 * list of strings, and rewardRow() joins three such lists by position into rewards for a
 * RewardBoard. The captions are shown as they stand, and the counts are read out of them.
 */
#include "ui/reward_row.h"

#include "player/rewards.h"
#include "support/layout.h"
#include "support/text.h"
#include "ui/labels.h"
#include "ui/reward_board.h"
#include "ui/table_view.h"

#include <algorithm>

using namespace eng;

RewardParts Cell<RewardParts>::read(std::string_view cell) {
  RewardParts parts;
  const auto told = KCommonFunction::getDictionaryByString(cell);
  // A cell that gives no dictionary leaves the list empty.
  for (int i = 0; told && i < told->count(); i++) parts.push_back(told->at(i).string());
  return parts;
}

static int numberIn(std::string_view caption) { // such as x500
  // Skips to the first digit from 1 to 9, so x500 leaves 500. Without such a digit find_first_of
  // gives npos, and min() then removes the whole text instead of going past its end.
  caption.remove_prefix(std::min(caption.size(), caption.find_first_of("123456789")));
  return toInt(caption);
}

Ref<LTableViewCell> rewardRow(int index, std::string_view caption, const RewardCells& rewards) {
  constexpr int best = 3;
  auto row = LTableViewCell::create(index < best ? "rewards_cell_recieved.png" : "rewards_cell_have_recieved.png");
  row->setTouchEnabled(false);
  auto* plate = put(row.get(), slice("reward_progress_base.png", DS(140, 16)), {.at = {D(82), row->size().h - D(14)}});
  put(plate, fitted(caption, D(12), DS(130, 16)), {.at = plate->middle(), .color = Color{255, 255, 90}});

  const auto& [things, captions, types] = rewards;
  // The lists are read with one index below, so if their lengths differ the row keeps just its
  // caption.
  if (things.empty() || captions.size() != things.size() || types.size() != things.size()) return row;
  std::vector<Ref<YDropNode>> shown;
  for (size_t i = 0; i < things.size(); i++)
    shown.push_back(make<YDropNode>(toInt(types[i]), toInt(things[i]), 0, numberIn(captions[i])));
  // D(10) from the left and D(20) narrower than the row, so the margins are equal.
  put(row.get(), make<RewardBoard>(shown, row->size().w - D(20), captions), {.at = DP(10, 4), .anchor = {0, 0}});
  return row;
}

void centreRewardRows(LTableView* list) {
  list->setAt(DP(7, 1));
  list->setIndicatorPointOff(0);
}
