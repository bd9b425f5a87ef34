#pragma once
#include "shell/server/fields.h"

namespace server {

// The answers of one server: text files whose names begin with the command, such as "10 player information.txt".
// A line holds one field or several, see parseFields. A name in braces stands for a value: alone for all its fields,
// which may be none, inside a text for the first. {name.2} is its third field, {name.count} their number.
class Answers {
public:
  // Raises runtime_error when a file is faulty or names a value that is not among the known ones.
  Answers(const std::filesystem::path& folder, const Values& known);

  bool has(const std::string& name) const { return files_.contains(name); }
  // Raises out_of_range when there is no such file.
  Fields make(const std::string& name, const Values& values) const { return filled(files_.at(name), values); }
  static Fields filled(const Fields& fields, const Values& values); // with values for the names in braces

private:
  std::map<std::string, Fields> files_;
};

} // namespace server
