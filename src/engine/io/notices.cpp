#include "engine/io/notices.h"

#include <algorithm>

namespace eng::notices::detail {
namespace {

struct Entry {
  const void* owner;
  std::string name;
  Heard heard;
  bool once;
  bool gone = false;
  bool lives() const { return !gone && heard; }
};

std::vector<std::shared_ptr<Entry>>& entries() {
  static auto* entries = new std::vector<std::shared_ptr<Entry>>; // static objects may still leave at exit
  return *entries;
}

template <class F> void leave(F which) {
  std::vector<std::shared_ptr<Entry>> left; // let go last: what they captured may call back
  auto& all = entries();
  auto end =
      std::stable_partition(all.begin(), all.end(), [&](auto& entry) { return entry->lives() && !which(*entry); });
  left.assign(std::make_move_iterator(end), std::make_move_iterator(all.end()));
  all.erase(end, all.end());
  for (auto& entry : left) entry->gone = true;
}

} // namespace

void on(const void* owner, std::string_view name, Heard heard, bool once) {
  if (!heard) return;
  auto known = [&](auto& entry) { return entry->owner == owner && entry->name == name && entry->lives(); };
  if (std::any_of(entries().begin(), entries().end(), known)) return;
  entries().push_back(std::make_shared<Entry>(Entry{owner, std::string(name), std::move(heard), once}));
}
void off(const void* owner, std::string_view name) {
  leave([&](const Entry& entry) { return entry.owner == owner && entry.name == name; });
}
void off(const void* owner) {
  leave([&](const Entry& entry) { return entry.owner == owner; });
}

} // namespace eng::notices::detail

void eng::notices::post(std::string_view name, const Value& value) {
  using namespace detail;
  const Value kept = value;
  std::vector<std::shared_ptr<Entry>> told;
  for (auto& entry : entries())
    if (entry->name == name) told.push_back(entry);
  for (auto& entry : told) {
    if (!entry->lives()) continue;
    if (entry->once) entry->gone = true;
    entry->heard(kept);
  }
  leave([](const Entry&) { return false; }); // those that are gone
}
