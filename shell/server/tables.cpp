#include "shell/server/tables.h"

#include <fstream>
#include <mutex>
#include <sstream>
#include <stdexcept>

namespace server {

Fields split(const std::string& text, char separator) {
  Fields pieces;
  std::istringstream in(text);
  for (std::string piece; std::getline(in, piece, separator);) pieces.push_back(piece);
  return pieces;
}

static Table read(const std::string& name) {
  std::ifstream in(std::string(TABLES) + "/" + name + ".tsv");
  if (!in) throw std::runtime_error("there is no table " + name);
  Table table;
  Fields columns;
  std::string line;
  for (int number = 0; std::getline(in, line);) {
    if (line.empty() || line[0] == '#') continue;
    Fields cells = split(line, '\t');
    if (number++ == 0) columns = cells;
    if (number <= 2) continue; // the second line is meant for the client
    cells.resize(columns.size());
    std::map<std::string, std::string> row;
    for (std::size_t i = 0; i < columns.size(); i++) row[columns[i]] = cells[i];
    table.try_emplace(cells[0], std::move(row));
  }
  return table;
}

const Table& table(const std::string& name) {
  static std::mutex lock;
  static std::map<std::string, Table> tables;
  std::lock_guard guard(lock);
  auto found = tables.find(name);
  return found == tables.end() ? tables.emplace(name, read(name)).first->second : found->second;
}

const Row* findRow(const std::string& name, const std::string& key) {
  const Table& rows = table(name);
  auto found = rows.find(key);
  return found == rows.end() ? nullptr : &found->second;
}

const Row& rowOf(const std::string& name, const std::string& key) {
  if (const Row* row = findRow(name, key)) return *row;
  throw std::runtime_error(name + " has no row " + key);
}

std::string entry(const std::string& list, const std::string& name) {
  const std::string start = "'" + name + "':'";
  const auto from = list.find(start);
  if (from == list.npos) return "";
  return list.substr(from + start.size(), list.find('\'', from + start.size()) - from - start.size());
}

std::string config(const std::string& key, const std::string& name) {
  const Row* row = findRow("base_config", key);
  if (!row) return "";
  return name.empty() ? row->text("value") : entry(row->text("value"), name);
}

int configNumber(const std::string& key, const std::string& name) { return std::atoi(config(key, name).c_str()); }

} // namespace server
