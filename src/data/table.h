#pragma once
// A data table is a list of columns: which cell sets which field.
//
//   static constexpr Column<KMonsterInfo> columns[] = {
//       column<&KMonsterInfo::setMonsterSerialNum>(0), column<&KMonsterInfo::setMonsterName>(2), …};
//   Table<KMonsterInfo> monsters("monster_info", columns);
//   monsters.find(serial);
#include "data/model.h"
#include "engine/core/text.h"

#include <span>
#include <type_traits>
#include <unordered_map>

std::string tablePath(std::string_view table); // the name under which a table is loaded and registered

template <class Row> struct Column {
  int number;
  void (*set)(Row& row, std::string_view cell);
};

namespace detail {
template <class T> T cellAs(std::string_view cell) {
  using Plain = std::remove_cvref_t<T>;
  if constexpr (std::is_same_v<Plain, bool>) return eng::toBool(cell);
  else if constexpr (std::is_floating_point_v<Plain>) return eng::toReal(cell);
  else if constexpr (std::is_same_v<Plain, int64_t>) return eng::toInt64(cell);
  else if constexpr (std::is_integral_v<Plain> || std::is_enum_v<Plain>) return static_cast<Plain>(eng::toInt(cell));
  else return Plain(cell);
}
template <class Setter> struct SetterOf;
template <class Row_, class R, class T> struct SetterOf<R (Row_::*)(T)> {
  using Row = Row_;
  using Cell = std::remove_cvref_t<T>;
};
} // namespace detail

template <auto Setter> constexpr auto column(int number) {
  using Of = detail::SetterOf<decltype(Setter)>;
  return Column<typename Of::Row>{
      number, [](typename Of::Row& row, std::string_view cell) { (row.*Setter)(detail::cellAs<typename Of::Cell>(cell)); }};
}

// Empty cells keep a field's first value, unlisted columns are ignored, and of rows with the same key the last one is found.
template <class Row, class Key = int> class Table : public YGameDataModel {
public:
  Table(std::string_view table, std::span<const Column<Row>> columns) : name_(tablePath(table)), columns_(columns) {}

  void load() { YGameDataManager::shareGameDataManager()->initDataByTxtFile(name_, *this); }
  const std::string& name() const { return name_; }
  int count() const { return int(rows_.size()); }
  Row* at(int index) const { return index >= 0 && index < count() ? rows_[index].get() : nullptr; }
  int indexOf(const Key& key) const { // -1 when absent
    auto found = index_.find(key);
    return found == index_.end() ? -1 : found->second;
  }
  Row* find(const Key& key) const { return at(indexOf(key)); }
  const std::vector<eng::Ref<Row>>& rows() const { return rows_; }

protected:
  void addModel() override { rows_.push_back(eng::make<Row>()); }
  // The file's own row numbers also count blank lines, so the row begun last is the one to fill.
  void setData(int, int number, std::string_view cell) override {
    if (cell.empty() || rows_.empty()) return;
    if (number == 0) index_[detail::cellAs<Key>(cell)] = count() - 1;
    for (auto& column : columns_)
      if (column.number == number) column.set(*rows_.back(), cell);
  }

private:
  std::string name_;
  std::span<const Column<Row>> columns_;
  std::vector<eng::Ref<Row>> rows_;
  std::unordered_map<Key, int> index_;
};
