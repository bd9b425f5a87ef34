#include "shell/server/record.h"

#include <algorithm>

namespace server {

static std::filesystem::path withEnding(std::filesystem::path file, const char* ending) { return file += ending; }

static Values readWhole(const std::filesystem::path& file) { // or nothing
  try {
    return readValues(file);
  } catch (const std::runtime_error&) { return {}; }
}

// Files of older servers do not tell where they end, but names are never taken out of them.
static bool isWhole(const Values& values, const Values& before, const Values& fresh) {
  return !values.empty() && std::ranges::all_of(fresh, [&](auto& value) {
    return values.contains(value.first) || !before.contains(value.first);
  });
}

static bool copied(const std::filesystem::path& file, const std::filesystem::path& name) {
  std::error_code failure, ignored;
  copy_file(file, name, std::filesystem::copy_options::overwrite_existing, failure);
  if (failure) remove(name, ignored); // what a full disk has taken of it
  return !failure;
}

static Values readKept(const std::filesystem::path& file, const Values& fresh) {
  if (!exists(file)) return {};
  const auto last = withEnding(file, ".before"), whole = withEnding(file, ".new"), aside = withEnding(file, ".damaged");
  const Values values = readWhole(file), before = readWhole(last);
  if (isWhole(values, before, fresh)) return values;
  std::error_code failure; // the next start tries again
  if (before.empty()) rename(file, aside, failure);
  else {
    copied(file, aside);
    rename(copied(last, whole) ? whole : last, file, failure); // for which there is always room
  }
  return before;
}

Record::Record(std::filesystem::path file, Values fresh)
    : file_(std::move(file)), fresh_(std::move(fresh)), values_(fresh_) {
  for (auto& [name, fields] : readKept(file_, fresh_)) values_[name] = fields;
}

Fields& Record::change(const std::string& name) {
  changed_ = true;
  return values_[name];
}

bool Record::pay(const std::string& name, long long amount) {
  if (number(name) < amount) return false;
  add(name, -amount);
  return true;
}

int Record::numberOf(const std::string& name, const std::string& thing, int otherwise) const {
  const Fields& pairs = list(name);
  for (std::size_t i = 0; i + 1 < pairs.size(); i += 2)
    if (pairs[i] == thing) return std::atoi(pairs[i + 1].c_str());
  return otherwise;
}

void Record::setNumberOf(const std::string& name, const std::string& thing, int number) {
  Fields& pairs = change(name);
  std::size_t i = 0;
  while (i + 1 < pairs.size() && pairs[i] != thing) i += 2;
  pairs.resize(std::max(pairs.size(), i + 2));
  pairs[i] = thing;
  pairs[i + 1] = std::to_string(number);
}

void Record::save() {
  if (!changed_ || file_.empty()) return;
  if (const auto before = withEnding(file_, ".before"); exists(file_)) {
    remove(before);
    create_hard_link(file_, before);
  } else writeValues(before, values_); // many files never change again
  writeValues(file_, values_);
  changed_ = false;
}

} // namespace server
