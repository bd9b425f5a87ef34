#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace server {

using Fields = std::vector<std::string>;

inline void append(Fields& fields, const Fields& more) { fields.insert(fields.end(), more.begin(), more.end()); }
inline Fields joined(Fields fields, const Fields& more) {
  append(fields, more);
  return fields;
}
// Of a number; those with a fraction are no fields as they are.
template <class Number>
requires(!std::is_floating_point_v<Number>) std::string text(Number number) {
  return std::to_string((long long)(number));
}

// Named lists of fields: what the server knows of a player.
using Values = std::map<std::string, Fields>;

// One line of a text file: fields with ";" between them, up to a "#" that begins a word. Blanks around a field do not
// count. A field in double quotes may hold anything, with \" \\ and \n inside; "" is an empty one.
// Raises invalid_argument when a quote is not closed.
Fields parseFields(std::string_view line);
std::string formatFields(const Fields& fields);

// A file with a line "name = fields" for each value; a line that begins with a blank brings more of the fields.
// A folder stands for all files in it. Raises runtime_error, naming file and line, also for a value that is not among
// those that are known, if any are given.
Values readValues(const std::filesystem::path& file, const Values* known = nullptr);
// The file is on the disk when this returns. Its first line announces the last one, so that one that was cut short is
// faulty.
void writeValues(const std::filesystem::path& file, const Values& values);

} // namespace server
