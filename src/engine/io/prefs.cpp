#include "engine/io/prefs.h"

#include "engine/core/text.h"
#include "engine/io/files.h"

#include <map>

namespace eng::prefs {
namespace {

struct Store {
  std::string path;
  std::map<std::string, std::string, std::less<>> values;
  bool written = true;
};

Store& store() {
  static auto& store = *new Store; // settings are also saved while the program ends
  auto path = files::writable() + "preferences.plist";
  if (store.path != path) {
    store = {path, {}};
    auto kept = files::readList(path);
    if (auto* dict = kept.dict())
      for (auto& key : dict->keys()) store.values[key] = dict->get(key).text();
  }
  return store;
}

const std::string* find(std::string_view key) {
  auto& values = store().values;
  auto found = values.find(key);
  return found == values.end() ? nullptr : &found->second;
}

} // namespace

std::string text(std::string_view key, std::string_view none) {
  auto* value = find(key);
  return value ? *value : std::string(none);
}
int number(std::string_view key, int none) {
  auto* value = find(key);
  return value ? toInt(*value) : none;
}
bool flag(std::string_view key, bool none) { return number(key, none) != 0; }

void set(std::string_view key, std::string_view value) {
  if (auto* old = find(key); old && *old == value) return;
  store().values[std::string(key)] = value;
  store().written = false;
  flush();
}
void set(std::string_view key, const char* value) { set(key, std::string_view(value ? value : "")); }
void set(std::string_view key, int value) { set(key, std::string_view(std::to_string(value))); }
void set(std::string_view key, bool value) { set(key, int(value)); }

void flush() {
  auto& all = store();
  if (all.written) return;
  auto dict = make<Dict>();
  for (auto& [key, value] : all.values) dict->set(key, value);
  all.written = files::writeList(all.path, dict);
}

} // namespace eng::prefs
