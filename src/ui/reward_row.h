#pragma once
// A row that tells what a rank or a score brings. Tables name such rewards in three cells, and those of one reward
// stand in the same place of each:
//
//   CELL(5, RewardParts, Things)
//   CELL(6, RewardParts, Captions) // how many, as text
//   CELL(8, RewardParts, Types)
//
//   return rewardRow(index, words("B-373", row.getPlace()), {row.getThings(), row.getCaptions(), row.getTypes()});
#include "data/table.h"
#include "ui/table_cell.h"

struct RewardParts : std::vector<std::string> {};
template <> struct Cell<RewardParts> {
  static RewardParts read(std::string_view cell); // the values of a dictionary
};

struct RewardCells {
  RewardParts things, captions, types;
};
eng::Ref<LTableViewCell> rewardRow(int index, std::string_view caption, const RewardCells& rewards); // three shine

void centreRewardRows(LTableView* list); // which are narrower than its frame
