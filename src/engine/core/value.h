#pragma once
// What tables, answers, property lists and notices carry: none, a text, a list, a dictionary or any object.
#include "engine/core/object.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace eng {

class List;
class Dict;

class Value {
public:
  Value() = default;
  Value(std::nullptr_t) {}
  Value(std::string_view text);
  Value(const std::string& text) : Value(std::string_view(text)) {}
  Value(const char* text);
  Value(int number);
  Value(int64_t number);
  Value(Object* object) : object_(object) {}
  template <class T> Value(Ref<T> object) : object_(std::move(object)) {}

  explicit operator bool() const { return bool(object_); } // not none; an empty text is something
  bool isText() const;
  // Asked for another kind than it is, a value gives "", 0 or none.
  std::string_view text() const;
  std::string string() const { return std::string(text()); }
  int number() const;
  float real() const;
  List* list() const;
  Dict* dict() const;
  Object* object() const;
  template <class T> T* as() const { return eng::as<T>(object_); }

  friend bool operator==(const Value& a, const Value& b); // texts by content, the rest by identity
  friend bool same(const Value& a, const Value& b) { return a.object_ == b.object_; } // the very same one

private:
  Ref<Object> object_; // texts too, so that "the very same text" has a meaning
};

// Ordered, of mixed kinds; may change while it is walked by index. An index outside gives none.
class List : public Object {
public:
  int count() const { return int(items_.size()); }
  Value at(int index) const { return inside(index) ? items_[index] : Value(); }
  Value last() const { return at(count() - 1); }
  std::string_view text(int index) const { return inside(index) ? items_[index].text() : std::string_view(); }
  int number(int index) const { return inside(index) ? items_[index].number() : 0; }
  void add(Value value) { items_.push_back(std::move(value)); }
  void insert(int index, Value value); // past the end appends
  void set(int index, Value value);
  void swap(int a, int b);
  void removeAt(int index);
  void remove(const Value& value); // first equal one
  void clear();
  int find(const Value& value) const; // -1 when absent
  Ref<List> copy() const;             // the same entries in a new list

private:
  bool inside(int index) const { return index >= 0 && index < count(); }
  std::vector<Value> items_;
};

// Text keys or integer keys, in order of insertion; storing an existing key moves the entry to the end.
class Dict : public Object {
public:
  int count() const { return int(entries_.size()); }
  Value keyAt(int index) const; // the key as text
  Value at(int index) const;
  Value get(std::string_view key) const;
  Value get(int key) const;
  void set(std::string_view key, Value value);
  void set(int key, Value value);
  void remove(std::string_view key);
  void remove(int key);
  void clear();
  std::vector<std::string> keys() const;
  Ref<Dict> copy() const;

private:
  struct Entry {
    std::string key;
    Value value;
    uint64_t number; // rising; entries are found by it again when others left
  };
  struct Index;
  int find(std::string_view key) const;
  void erase(int index);
  std::vector<Entry> entries_;
  uint64_t next_ = 0;
  std::shared_ptr<Index> index_; // of large dictionaries only
};

Ref<List> list(std::initializer_list<Value> values = {});

} // namespace eng
