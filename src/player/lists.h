#pragma once
// Sorting and filtering of what the player owns. The lists that are given stay as they are.
#include <algorithm>
#include <utility>
#include <vector>

enum tSortOrder { Ascending, Descending };
enum tStrainerMode { KeepMatching, KeepOthers };

// By a whole number; equal ones keep their order, and entries without key are left out. keyOf gives an optional number.
template <class List, class F> List sorted(const List& list, F keyOf, tSortOrder order) {
  std::vector<std::pair<int, typename List::value_type>> cells;
  for (auto& entry : list)
    if (auto key = keyOf(*entry)) cells.emplace_back(int(*key), entry);
  std::ranges::stable_sort(
      cells, [&](auto& a, auto& b) { return order == Ascending ? a.first < b.first : a.first > b.first; });
  List result;
  for (auto& cell : cells) result.push_back(std::move(cell.second));
  return result;
}

template <class List, class F> List kept(const List& list, tStrainerMode mode, F matches) {
  List result;
  for (auto& entry : list)
    if (matches(*entry) == (mode == KeepMatching)) result.push_back(entry);
  return result;
}
