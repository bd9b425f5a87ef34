#pragma once
#include "shell/server/fields.h"

namespace server {

// A row of the game's data tables, of which the clients have a copy. Cells are found by the names of their columns;
// one that is empty reads as "" and 0. Raises out_of_range when the table has no such column.
class Row {
public:
  Row() = default;
  explicit Row(std::map<std::string, std::string> cells) : cells_(std::move(cells)) {}
  const std::string& text(const std::string& column) const { return cells_.at(column); }
  int number(const std::string& column) const { return std::atoi(text(column).c_str()); }
  double real(const std::string& column) const { return std::atof(text(column).c_str()); }

private:
  std::map<std::string, std::string> cells_;
};

using Table = std::map<std::string, Row>; // by the first column

const Table& table(const std::string& name);
const Row* findRow(const std::string& table, const std::string& key); // none when it is not there
const Row& rowOf(const std::string& table, const std::string& key);   // raises runtime_error when it is not there
// A value of the configuration, or an entry of a list that lies there. "" when there is none.
std::string config(const std::string& key, const std::string& name = "");

int configNumber(const std::string& key, const std::string& name = "");
std::string entry(const std::string& list, const std::string& name); // of a cell such as {'1':'10','2':'15'}
Fields split(const std::string& text, char separator);

} // namespace server
