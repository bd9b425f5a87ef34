#pragma once
#include <algorithm>
#include <cstddef>
#include <memory>
#include <vector>

namespace eng {

// Times are compared with this: 60 frames of 1/60 are a second.
inline constexpr double tolerance = 1e-6;

// What runs now, in order of its start. It may change while it is walked: who left is not met again, also when it has
// joined anew since. T has a member `size_t place`, its place in the list from 1 on, 0 outside.
template <class T> class Running {
public:
  void join(const std::shared_ptr<T>& one) {
    entries_.push_back(one);
    one->place = entries_.size();
  }
  void leave(T& one) {
    one.place = 0;
    left_ = true;
  }
  size_t count() const { return entries_.size(); }
  // Up to the given place in the list: newcomers below it are met in the same walk.
  template <class F> void walk(size_t limit, F function) {
    ++walks_;
    size_t i = 0;
    for (size_t end; i < (end = std::min(entries_.size(), limit));)
      for (; i < end; ++i) {
        T* one = entries_[i].get(); // held by its entry, which stays until the walk is over
        if (one->place == i + 1) function(*one);
      }
    if (--walks_ == 0 && left_) tidy();
  }
  template <class F> bool any(F test) const {
    for (size_t i = 0; i < entries_.size(); ++i)
      if (entries_[i]->place == i + 1 && test(*entries_[i])) return true;
    return false;
  }

private:
  void tidy() {
    left_ = false;
    size_t kept = 0;
    for (size_t i = 0; i < entries_.size(); ++i)
      if (entries_[i]->place == i + 1) {
        std::swap(entries_[kept], entries_[i]);
        entries_[kept]->place = kept + 1;
        ++kept;
      }
    // What goes now may change the list by its end.
    std::vector<std::shared_ptr<T>> gone(std::make_move_iterator(entries_.begin() + ptrdiff_t(kept)),
                                         std::make_move_iterator(entries_.end()));
    entries_.resize(kept);
  }

  std::vector<std::shared_ptr<T>> entries_;
  int walks_ = 0;
  bool left_ = false;
};

} // namespace eng
