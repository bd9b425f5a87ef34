#pragma once
#include "shell/server/fields.h"

#include <utility>

namespace server {

// Named values that are kept in a file of their own, and changed in place.
class Record {
public:
  // Starts with the given values, unless the file has others. Without a file it is not kept. The state before the last
  // is kept beside it, and taken when the file is damaged.
  Record(std::filesystem::path file, Values fresh);

  const Values& values() const { return values_; }
  const Fields& list(const std::string& name) const { return values_.at(name); }
  std::string text(const std::string& name) const { return list(name).empty() ? "" : list(name)[0]; }
  long long number(const std::string& name) const { return std::atoll(text(name).c_str()); }

  // The value itself, to be changed in place: a copy that is set later would undo what others changed meanwhile.
  Fields& change(const std::string& name);
  void set(const std::string& name, Fields fields) { change(name) = std::move(fields); }
  void set(const std::string& name, const std::string& text) { set(name, Fields{text}); }
  void set(const std::string& name, long long number) { set(name, std::to_string(number)); }
  void add(const std::string& name, long long amount) { set(name, number(name) + amount); }
  // Takes an amount away; false, and nothing changes, when there is less.
  bool pay(const std::string& name, long long amount);

  // Of values that are pairs of a thing and its number.
  int numberOf(const std::string& name, const std::string& thing, int otherwise = 0) const;
  void setNumberOf(const std::string& name, const std::string& thing, int number);

  void replace(Values values) {
    values_ = std::move(values);
    changed_ = true;
  }
  void save();                                                 // when something has changed
  bool takeChange() { return std::exchange(changed_, false); } // for who keeps it in his own way

protected:
  std::filesystem::path file_;
  Values fresh_, values_;
  bool changed_ = false;
};

} // namespace server
