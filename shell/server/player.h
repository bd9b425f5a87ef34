#pragma once
#include "shell/server/fields.h"

namespace server {

// An account with all that the server keeps for it, in a file of its own.
class Player {
public:
  // Starts with the given values, unless the file has others.
  Player(std::filesystem::path file, Values fresh);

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

  // Gives values their first ones again: those that begin with "today-" each day, with "week-" on Mondays, and with
  // "season-" on the first of each month.
  void startDay();
  void save();     // when something has changed

private:
  std::filesystem::path file_;
  Values fresh_, values_;
  bool changed_ = false;
};

} // namespace server
