/*
 * Loads answer templates from a folder and fills them with values when an answer is due. Loading
 * makes a trial fill of each field with the known values, so an unknown name stops the
 * construction and not a later answer. The raw field is what is kept, since its values may differ
 * from call to call.
 */
#include "shell/server/answers.h"

#include <fstream>
#include <regex>
#include <stdexcept>

namespace server {

// The full name is tried first, so a value may have a dot in its own name. Otherwise the part
// after the last dot picks: with two fields in hero, hero.count gives 2, hero.1 the second field
// and hero.2 one empty field.
static Fields valueOf(const std::string& name, const Values& values) {
  if (auto found = values.find(name); found != values.end()) return found->second;
  auto dot = name.rfind('.');
  auto whole = dot == name.npos ? values.end() : values.find(name.substr(0, dot));
  if (whole == values.end()) throw std::invalid_argument("no value is named " + name);
  if (name.substr(dot) == ".count") return {std::to_string(whole->second.size())};
  std::size_t index = std::stoul(name.substr(dot + 1));
  return {index < whole->second.size() ? whole->second[index] : ""};
}

// Appends a field of an answer file with its values filled in.
static void fill(const std::string& field, const Values& values, Fields& into) {
  static const std::regex names("\\{([a-z][a-z0-9.-]*)\\}");
  std::smatch name;
  if (std::regex_match(field, name, names)) {
    auto value = valueOf(name[1], values);
    append(into, value);
    return;
  }
  std::string text, rest = field;
  // Only the rest is searched again, so braces inside a filled-in value stay as they are.
  while (std::regex_search(rest, name, names)) {
    auto value = valueOf(name[1], values);
    text += name.prefix().str() + (value.empty() ? "" : value[0]);
    rest = name.suffix();
  }
  into.push_back(text + rest);
}

Answers::Answers(const std::filesystem::path& folder, const Values& known) {
  if (!std::filesystem::exists(folder)) return; // everything is answered by handlers
  for (auto& entry : std::filesystem::directory_iterator(folder)) {
    if (entry.path().extension() != ".txt") continue;
    auto stem = entry.path().stem().string();
    auto name = stem.substr(0, stem.find(' '));
    if (has(name)) throw std::runtime_error(entry.path().string() + ": another file answers " + name + ", too");
    // This makes the entry even for an empty file, which then answers with no fields.
    Fields& fields = files_[name];
    std::ifstream in(entry.path());
    std::string line;
    for (int number = 1; std::getline(in, line); number++) {
      try {
        for (auto& field : parseFields(line)) {
          Fields tried;
          fill(field, known, tried);
          fields.push_back(std::move(field));
        }
      } catch (const std::invalid_argument& error) {
        throw std::runtime_error(entry.path().string() + ":" + std::to_string(number) + ": " + error.what());
      }
    }
  }
}

Fields Answers::filled(const Fields& fields, const Values& values) {
  Fields answer;
  for (auto& field : fields) fill(field, values, answer);
  return answer;
}

} // namespace server
