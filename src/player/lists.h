#pragma once
// Sorting and filtering of what the player owns. The lists that are given stay as they are.
#include "support/text.h"

enum tSortOrder { Ascending, Descending };
enum tStrainerMode { KeepMatching, KeepOthers };

// By a whole number; equal ones keep their order, and entries without key are left out. keyOf gives an optional number.
template <class List, class F> List sorted(const List& list, F keyOf, tSortOrder order) {
  std::vector<KSortCell> cells;
  for (int i = 0; i < int(list.size()); i++)
    if (auto key = keyOf(*list[i])) cells.push_back({i, int(*key)});
  List result;
  for (auto& cell : KCommonFunction::BubbleSort(std::move(cells), order == Descending))
    result.push_back(list[cell.index]);
  return result;
}

template <class List, class F> List kept(const List& list, tStrainerMode mode, F matches) {
  List result;
  for (auto& entry : list)
    if (matches(*entry) == (mode == KeepMatching)) result.push_back(entry);
  return result;
}
