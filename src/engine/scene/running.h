#pragma once
#include <cstddef>
#include <memory>
#include <vector>

namespace eng {

// Times are compared with this: 60 frames of 1/60 are a second.
inline constexpr double tolerance = 1e-6;

// What runs now, in order of its start. It may change while it is walked: who left is not met again, also when it has
// joined anew since. T has a member `unsigned turn`, which counts its joining and leaving.
template <class T> class Running {
public:
  void join(const std::shared_ptr<T>& one) { entries_.push_back({one, ++one->turn}); }
  void leave(T& one) {
    ++one.turn;
    left_ = true;
  }
  // Newcomers are met in the same walk, up to so many.
  template <class F> void walk(size_t newcomers, F function) {
    ++walks_;
    for (size_t i = 0, end = entries_.size() + newcomers; i < entries_.size() && i < end; ++i) {
      T* one = entries_[i].one.get(); // held by its entry, which stays until the walk is over
      if (entries_[i].turn == one->turn) function(*one);
    }
    if (--walks_ || !left_) return;
    left_ = false;
    std::vector<Entry> gone; // their ends may change the list again
    size_t kept = 0;
    for (auto& entry : entries_)
      if (entry.turn == entry.one->turn) std::swap(entries_[kept++], entry);
    gone.assign(std::make_move_iterator(entries_.begin() + kept), std::make_move_iterator(entries_.end()));
    entries_.resize(kept);
  }
  template <class F> bool any(F test) const {
    for (auto& entry : entries_)
      if (entry.turn == entry.one->turn && test(*entry.one)) return true;
    return false;
  }

private:
  struct Entry {
    std::shared_ptr<T> one;
    unsigned turn = 0;
  };
  std::vector<Entry> entries_;
  int walks_ = 0;
  bool left_ = false;
};

} // namespace eng
