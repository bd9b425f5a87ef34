#pragma once
// Which things of a list the player has marked, such as goods that he buys together. They are kept by id, so that the
// marks outlive the rows:
//
//   Marks<> marked_;
//   row->check(marked_.has(goods.id));                 // where a row is built
//   marked_.toggle(goods.id); list_->readData(true);   // where it is tapped
//   marked_.keepOnly(ids);                             // when other goods have come
#include <algorithm>
#include <vector>

template <class Id = int> class Marks {
public:
  bool has(const Id& id) const { return std::ranges::find(ids_, id) != ids_.end(); }
  void toggle(const Id& id) {
    if (!std::erase(ids_, id)) ids_.push_back(id);
  }
  void clear() { ids_.clear(); }
  void keepOnly(const std::vector<Id>& present) {
    std::erase_if(ids_, [&](auto& id) { return std::ranges::find(present, id) == present.end(); });
  }
  const std::vector<Id>& ids() const { return ids_; } // in the order in which they were marked

private:
  std::vector<Id> ids_;
};
