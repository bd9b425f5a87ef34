#pragma once
// What the player owns: kept by id, sorted and filtered.
#include "engine/core/object.h"
#include "support/text.h"

#include <algorithm>
#include <iterator>
#include <unordered_map>
#include <unordered_set>
#include <vector>

// Posted when the server has told something new about the player's heroes or equipment; see follow.h.
inline constexpr char belongingsChanged[] = "belongings";

// Things in the order in which they came, each found by its id: Owned<KCardInfoModel, &KCardInfoModel::getCardId>.
template <class T, const std::string& (T::*idOf)() const> class Owned {
public:
  using List = std::vector<eng::Ref<T>>;
  const List& list() const { return list_; }
  T* find(const std::string& id) const {
    auto found = byId_.find(id);
    return found == byId_.end() ? nullptr : found->second;
  }
  void add(eng::Ref<T> thing) { // takes the place of one with the same id
    auto*& known = byId_[(thing.get()->*idOf)()];
    auto place = known ? std::ranges::find(list_, known, &eng::Ref<T>::get) : list_.end();
    known = thing.get();
    if (place == list_.end()) list_.push_back(std::move(thing));
    else *place = std::move(thing);
  }
  eng::Ref<T> remove(const std::string& id) { // which may be the thing's own
    eng::Ref<T> thing = find(id);
    byId_.erase(id);
    std::erase(list_, thing);
    return thing;
  }

  // The server's list adds to this one. After awaitAll(), the next one names everything that there is: gives what is
  // not named, for the caller to remove.
  void awaitAll() { awaitsAll_ = true; }
  List missingIn(const List& told) {
    List missing;
    if (!std::exchange(awaitsAll_, false)) return missing;
    std::unordered_set<std::string> named;
    for (auto& thing : told) named.insert((thing.get()->*idOf)());
    std::ranges::copy_if(list_, std::back_inserter(missing),
                         [&](auto& thing) { return !named.contains((thing.get()->*idOf)()); });
    return missing;
  }

private:
  List list_;
  std::unordered_map<std::string, T*> byId_;
  bool awaitsAll_ = false;
};

// Sorting and filtering. The lists that are given stay as they are.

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
