// pack ASSETS PACKAGE: stores the tables and texts of the game the way it reads them from its package.
//
// A source table has tabs between its cells. Its first line names the columns; its second one tells in which column of
// the game's table each lies, and what it holds: "0 int", "1 text", "4 real", "11 skill_info" for the key of a row in
// another table, "0 @heroes|@pets" for a serial number of either list in pictures/serials.tsv, "10 int," for numbers
// with a comma between them. A column without place is a remark. So is a line that begins with "#".
#include "engine/core/text.h"
#include "engine/io/files.h"
#include "support/local_files.h"
#include "support/text.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <filesystem>
#include <map>
#include <set>

namespace fs = std::filesystem;

struct Column {
  std::string name, kind;
  int place = -1;
  std::string separator; // between several values in one cell
};

struct Table {
  std::string name;
  std::vector<Column> columns;
  std::vector<std::vector<std::string>> rows;
};

static std::map<std::string, std::set<std::string>> keys; // of each table, and the serial numbers of pictures
static int faults = 0;

template <class... A> static void fault(std::string_view pattern, const A&... values) {
  std::fprintf(stderr, "%s\n", eng::fmt(pattern, values...).c_str());
  faults++;
}

static std::vector<std::string> cut(std::string_view text, char separator) {
  std::vector<std::string> pieces(1);
  for (char c : text)
    if (c == separator) pieces.emplace_back();
    else pieces.back() += c;
  return pieces;
}

template <class Number> static bool isA(const std::string& text) {
  Number number{};
  const char* end = text.data() + text.size();
  auto [stop, error] = std::from_chars(text.data(), end, number);
  return stop == end && error == std::errc();
}

static bool fits(const std::string& value, const std::string& kind) {
  if (kind == "text") return true;
  if (kind == "real") return isA<float>(value);
  if (kind == "int") return isA<int>(value);
  for (auto& table : cut(kind, '|'))
    if (keys[table].contains(value)) return true;
  return value == "0";
}

static Table read(const fs::path& path) {
  Table table{path.stem(), {}, {}};
  std::vector<std::vector<std::string>> lines;
  for (auto& line : cut(*eng::files::read(path.string()), '\n'))
    if (!line.empty() && line[0] != '#') lines.push_back(cut(line, '\t'));
  if (lines.size() < 2) {
    fault("%s: no columns", table.name);
    return table;
  }
  lines[1].resize(lines[0].size());
  for (size_t i = 0; i < lines[0].size(); i++) {
    Column column{lines[0][i], {}, -1, {}};
    if (auto place = cut(lines[1][i], ' '); place.size() == 2 && isA<int>(place[0])) {
      column.place = eng::toInt(place[0]);
      column.kind = place[1];
      if (char last = column.kind.back(); last == ',' || last == ':') {
        column.separator = last;
        column.kind.pop_back();
      }
    } else if (!lines[1][i].empty()) fault("%s: what is \"%s\"?", table.name, lines[1][i]);
    table.columns.push_back(column);
  }
  table.rows.assign(lines.begin() + 2, lines.end());
  for (auto& row : table.rows) {
    if (row.size() > table.columns.size()) fault("%s, %s: more cells than columns", table.name, row[0]);
    row.resize(table.columns.size());
    if (!keys[table.name].insert(row[0]).second) fault("%s, %s: twice the same key", table.name, row[0]);
  }
  return table;
}

// The game cuts dictionaries at each comma and colon, also within a text.
static bool wouldBeCut(const std::string& cell) {
  if (!cell.starts_with("{'")) return false;
  return std::ranges::any_of(cut(cell, ','), [](auto& entry) {
    return std::ranges::count(entry, '\'') != 4 || std::ranges::count(entry, ':') != 1;
  });
}

static void check(const Table& table) {
  for (auto& row : table.rows)
    for (size_t i = 0; i < row.size(); i++) {
      auto& column = table.columns[i];
      if (row[i].empty() || column.place < 0) continue;
      bool good = row[i].find(';') == std::string::npos;
      for (auto& value : KCommonFunction::getArrformStringBySymbol(row[i], column.separator))
        good = good && fits(value, column.kind);
      if (!good) fault("%s, %s, %s: \"%s\" is no %s", table.name, row[0], column.name, row[i], column.kind);
      if (wouldBeCut(row[i])) fault("%s, %s: a text has a comma or colon in it", table.name, row[0]);
    }
}

static std::string packed(const Table& table) {
  int width = 0;
  for (auto& column : table.columns) width = std::max(width, column.place + 1);
  std::vector<std::string> cells(width);
  std::string text = table.name == "notice_info" ? "" : "1\n"; // the version, which the texts do not have
  auto add = [&](auto&& cellOf) {
    for (size_t i = 0; i < table.columns.size(); i++)
      if (table.columns[i].place >= 0) cells[table.columns[i].place] = cellOf(i);
    for (auto& cell : cells) text += cell + ";";
    text += "\n";
  };
  add([&](size_t i) { return table.columns[i].name; });
  for (auto& row : table.rows) add([&](size_t i) { return row[i]; });
  return text;
}

// What the game writes is the player's alone, but everybody may read the package.
static void openToAll(const std::string& file) {
  fs::permissions(file, fs::perms::group_read | fs::perms::others_read, fs::perm_options::add);
}

static void store(std::string_view text, const std::string& name) {
  eng::files::makeFolder(fs::path(name).parent_path().string());
  if (!FSFileManager::writeStringToFile(text, name, WritableFolder, BuiltInKey)) return fault("cannot write %s", name);
  openToAll(FSFileManager::hashFileName(eng::files::writable() + name));
}

// Lists keep their plain names in the package.
static void storeList(const eng::Value& values, const std::string& name) {
  eng::files::makeFolder(fs::path(name).parent_path().string());
  if (!values.dict() || !FSFileManager::writeDictionaryToFile(*values.dict(), name, WritableFolder, BuiltInKey) ||
      !eng::files::rename(FSFileManager::hashFileName(eng::files::writable() + name), name))
    return fault("cannot write %s", name);
  openToAll(eng::files::writable() + name);
}

int main(int count, char** arguments) {
  if (count != 3) return 2;
  fs::path assets = fs::absolute(arguments[1]);
  eng::files::setWritable(fs::absolute(arguments[2]).string());

  for (auto& line : cut(eng::files::read((assets / "pictures/serials.tsv").string()).value_or(""), '\n')) {
    auto cells = cut(line, '\t');
    for (auto& piece : cut(cells.back(), ' ')) {
      auto range = cut(piece, '-');
      for (int serial = eng::toInt(range.front()); serial <= eng::toInt(range.back()); serial++)
        keys["@" + cells.front()].insert(std::to_string(serial));
    }
  }
  std::vector<Table> tables;
  std::error_code absent; // an update may bring only some of them
  for (auto folder : {"tables", "texts"})
    for (auto& entry : fs::recursive_directory_iterator(assets / folder, absent)) {
      if (entry.path().extension() == ".tsv") tables.push_back(read(entry.path()));
      else if (entry.path().extension() == ".plist")
        storeList(eng::files::readList(entry.path().string()),
                  entry.path().lexically_relative(assets / folder).replace_extension().string());
      else if (entry.is_regular_file())
        store(*eng::files::read(entry.path().string()), entry.path().lexically_relative(assets / folder).string());
    }
  for (auto& table : tables) {
    check(table);
    store(packed(table), eng::fmt("%s/%s", KCommonFunction::analyzeResPath(), table.name));
  }
  return faults != 0;
}
