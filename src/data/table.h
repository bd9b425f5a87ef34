#pragma once
// The row class of a data table tells beside each field which column fills it:
//
//   class KMonsterInfo : public eng::Object {
//     CELL(0, int, MonsterSerialNum)          // getMonsterSerialNum(), setMonsterSerialNum()
//     CELL(2, std::string, MonsterName, "?")  // "?" when the cell is empty
//     CELLS(9, 4, 1, int, skills)             // columns 9 to 12 fill skills[0] to skills[3]
//   };
//   auto monsters = eng::make<Table<KMonsterInfo>>("monster_info");
//   monsters->find(serial);
//
// Columns that no field names are ignored.
#include "data/model.h"
#include "engine/core/text.h"
#include "support/property.h"

#include <array>
#include <type_traits>
#include <unordered_map>

constexpr int columnLimit = 100;
template <int number> struct Column { static_assert(number < columnLimit); };

// Turns the text of a cell into a field; tables with cells of their own kind specialise it.
template <class T> struct Cell {
  static T read(std::string_view cell) {
    if constexpr (std::is_same_v<T, bool>) return eng::toBool(cell);
    else if constexpr (std::is_floating_point_v<T>) return eng::toReal(cell);
    else if constexpr (std::is_same_v<T, int64_t>) return eng::toInt64(cell);
    else if constexpr (std::is_integral_v<T>) return static_cast<T>(eng::toInt(cell));
    else return T(cell);
  }
};

template <> struct Cell<std::vector<int>> {
  static std::vector<int> read(std::string_view cell); // 6001,6002; 0 for none
};

#define CELL(Number, Type, Name, ...)                                                                                  \
  PROP(Type, Name, __VA_ARGS__)                                                                                        \
  void fill(Column<Number>, std::string_view cell) { Name##_ = Cell<Type>::read(cell); }

// A real field whose cell counts without its fraction.
#define CELL_WHOLE(Number, Name)                                                                                       \
  PROP(float, Name)                                                                                                    \
  void fill(Column<Number>, std::string_view cell) { Name##_ = static_cast<float>(eng::toInt(cell)); }

constexpr bool isOneOf(int column, int first, int count, int step) {
  return column >= first && column < first + count * step && (column - first) % step == 0;
}

// Fields in a row: Count of them, filled from every Step-th column on from First.
#define CELLS(First, Count, Step, Type, name)                                                                          \
public:                                                                                                                \
  std::array<Type, Count> name{};                                                                                      \
  template <int N> void fill(Column<N>, std::string_view cell) requires(isOneOf(N, First, Count, Step)) {              \
    name[(N - First) / Step] = Cell<Type>::read(cell);                                                                 \
  }

// The same, but an empty cell leaves no gap: the values behind it move up.
#define CELLS_PACKED(First, Count, Step, Type, Name)                                                                   \
  PROP(std::vector<Type>, Name)                                                                                        \
  template <int N> void fill(Column<N>, std::string_view cell) requires(isOneOf(N, First, Count, Step)) {              \
    Name##_.push_back(Cell<Type>::read(cell));                                                                         \
  }

std::string tablePath(std::string_view table);                // the name under which a table is loaded and registered
std::string missingRowName(std::string_view key, int serial); // what screens show for a row that is not there

namespace detail {
struct TextHash : std::hash<std::string_view> {
  using is_transparent = void;
};
template <class Key> struct TableIndex {
  using Given = Key;
  std::unordered_map<Key, int> rows;
};
template <> struct TableIndex<std::string> {
  using Given = std::string_view;
  std::unordered_map<std::string, int, TextHash, std::equal_to<>> rows;
};

template <class Row> using Fill = void (*)(Row&, std::string_view);
template <class Row, int N> constexpr Fill<Row> fillOf() {
  if constexpr (requires(Row & row, std::string_view cell) { row.fill(Column<N>(), cell); })
    return [](Row& row, std::string_view cell) { row.fill(Column<N>(), cell); };
  else return nullptr;
}
template <class Row, int... N> constexpr auto fillsOf(std::integer_sequence<int, N...>) {
  return std::array{fillOf<Row, N>()...};
}
} // namespace detail

// Column 0 is the key. Of rows with the same key the last one is found, unless the first is asked for.
enum class Doubles { FindLast, FindFirst };

template <class Row, class Key = int> class Table : public YGameDataModel {
public:
  using Given = typename detail::TableIndex<Key>::Given;

  explicit Table(std::string_view table, Doubles doubles = Doubles::FindLast)
      : name_(tablePath(table)), doubles_(doubles) {}
  bool init() override {
    YGameDataManager::shareGameDataManager()->initDataByTxtFile(name_, *this);
    return true;
  }

  const std::vector<eng::Ref<Row>>& rows() const { return rows_; }
  Row* find(Given key) const {
    auto found = index_.rows.find(key);
    return found == index_.rows.end() ? nullptr : rows_[found->second].get();
  }

protected:
  void addModel() override { rows_.push_back(eng::make<Row>()); }
  // The file's own row numbers also count blank lines, so the row begun last is the one to fill.
  void setData(int, int column, std::string_view cell) override {
    static constexpr auto fills = detail::fillsOf<Row>(std::make_integer_sequence<int, columnLimit>());
    if (cell.empty() || rows_.empty()) return;
    if (column == 0) enter(Cell<Key>::read(cell));
    if (column < columnLimit && fills[column]) fills[column](*rows_.back(), cell);
  }

  // The row, else a new one that is no part of the table and says in its name what is missing.
  Row* findOrNamed(int serial, void (Row::*setName)(std::string), std::string_view missing = "Z-730") const {
    if (auto* row = find(serial)) return row;
    auto row = eng::make<Row>();
    (row.get()->*setName)(missingRowName(missing, serial));
    eng::park(row);
    return row.get();
  }

private:
  void enter(Key key) {
    int row = int(rows_.size()) - 1;
    if (doubles_ == Doubles::FindLast) index_.rows[std::move(key)] = row;
    else index_.rows.emplace(std::move(key), row);
  }

  std::string name_;
  Doubles doubles_;
  std::vector<eng::Ref<Row>> rows_;
  detail::TableIndex<Key> index_;
};
