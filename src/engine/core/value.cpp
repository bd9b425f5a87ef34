/*
 * Implements a value that holds text or another object, and the list and dictionary built from
 * such values. Numbers are stored as decimal text and parsed again when read. The dictionary keeps
 * entries in the order they were set and adds a hash index once it grows. Methods that drop a
 * value first move it into a local, so that its destructor runs when the container is consistent
 * again.
 */
#include "engine/core/value.h"

#include "engine/core/text.h"

#include <algorithm>
#include <unordered_map>

namespace eng {
namespace {
// The bytes are const, so a Text can be shared without one holder changing it for another.
struct Text : Object {
  explicit Text(std::string_view text) : bytes(text) {}
  const std::string bytes;
};
} // namespace

Value::Value(std::string_view text) : object_(make<Text>(text)) {}
Value::Value(const char* text) {
  if (text) object_ = make<Text>(text);
}
Value::Value(int number) : Value(int64_t(number)) {}
Value::Value(int64_t number) : Value(std::to_string(number)) {}

bool Value::isText() const { return exactly<Text>(object_); }
// Anything but a Text reads as empty, which makes number() and real() give 0 for it.
std::string_view Value::text() const {
  auto* text = exactly<Text>(object_);
  return text ? std::string_view(text->bytes) : std::string_view();
}
int Value::number() const { return toInt(text()); }
float Value::real() const { return toReal(text()); }
List* Value::list() const { return as<List>(); }
Dict* Value::dict() const { return as<Dict>(); }
// Text is an internal holder and is not handed out as an object.
Object* Value::object() const { return isText() ? nullptr : object_.get(); }

// Since numbers are texts, Value(7) equals Value("7"), but not Value("07").
bool operator==(const Value& a, const Value& b) {
  return same(a, b) || (a.isText() && b.isText() && a.text() == b.text());
}

void List::insert(int index, Value value) {
  // Clamping turns a negative index into the front and one past the end into an append.
  items_.insert(items_.begin() + std::clamp(index, 0, count()), std::move(value));
}
// What goes out is let go last: its destructor may call back into this list.
void List::set(int index, Value value) {
  if (inside(index)) std::swap(items_[index], value);
}
void List::swap(int a, int b) {
  if (inside(a) && inside(b)) std::swap(items_[a], items_[b]);
}
void List::removeAt(int index) {
  if (!inside(index)) return;
  // Erasing directly could run a destructor while the vector is still shifting its elements.
  Value gone = std::move(items_[index]);
  items_.erase(items_.begin() + index);
}
void List::remove(const Value& value) { removeAt(find(value)); }
void List::clear() { auto gone = std::exchange(items_, {}); }

int List::find(const Value& value) const {
  auto found = std::find(items_.begin(), items_.end(), value);
  return found == items_.end() ? -1 : int(found - items_.begin());
}
Ref<List> List::copy() const {
  auto result = make<List>();
  result->items_ = items_;
  return result;
}

// Lists from files may hold thousands of keys; for the usual handful looking through them is quicker.
struct Dict::Index {
  // Maps a key to its entry's number, not its position: positions shift with each erase, numbers
  // stay.
  std::unordered_map<std::string, uint64_t> numbers;
};

int Dict::find(std::string_view key) const {
  auto found = entries_.end();
  if (!index_) {
    found = std::find_if(entries_.begin(), entries_.end(), [&](const Entry& entry) { return entry.key == key; });
  } else if (auto known = index_->numbers.find(std::string(key)); known != index_->numbers.end()) {
    // Entries are sorted by number, because set() appends with a growing one and erase() keeps the
    // order. After numbers 0, 1, 2 lose 1, the search for 2 finds position 1.
    found = std::lower_bound(entries_.begin(), entries_.end(), known->second,
                             [](const Entry& entry, uint64_t number) { return entry.number < number; });
  }
  return found == entries_.end() ? -1 : int(found - entries_.begin());
}
void Dict::erase(int index) {
  // Must come first, as the key is read from the entry that the next line destroys.
  if (index_) index_->numbers.erase(entries_[index].key);
  entries_.erase(entries_.begin() + index);
}
Value Dict::keyAt(int index) const { return index >= 0 && index < count() ? Value(entries_[index].key) : Value(); }
Value Dict::at(int index) const { return index >= 0 && index < count() ? entries_[index].value : Value(); }
Value Dict::get(std::string_view key) const { return at(find(key)); }
Value Dict::get(int key) const { return get(std::to_string(key)); }
// Setting a known key moves it to the end under a new number, so the order is that of the latest
// set().
void Dict::set(std::string_view key, Value value) {
  // Declared first to be destroyed last, after entries and index agree again.
  Value old;
  if (int index = find(key); index >= 0) {
    old = std::move(entries_[index].value);
    erase(index);
  }
  entries_.push_back({std::string(key), std::move(value), next_++});
  if (index_) {
    // Once built, the index is kept up to date even if the count falls back to 64 or less; clear()
    // drops it.
    index_->numbers[entries_.back().key] = entries_.back().number;
  } else if (entries_.size() > 64) {
    index_ = std::make_shared<Index>();
    for (auto& entry : entries_) index_->numbers[entry.key] = entry.number;
  }
}
void Dict::set(int key, Value value) { set(std::to_string(key), std::move(value)); }
void Dict::remove(std::string_view key) {
  int index = find(key);
  if (index < 0) return;
  Value gone = std::move(entries_[index].value);
  erase(index);
}
void Dict::remove(int key) { remove(std::to_string(key)); }
void Dict::clear() {
  // With the index gone and the entries swapped out, a destructor that calls back finds an empty
  // dictionary. Numbering goes on from next_.
  index_ = nullptr;
  auto gone = std::exchange(entries_, {});
}
std::vector<std::string> Dict::keys() const {
  std::vector<std::string> result;
  for (auto& entry : entries_) result.push_back(entry.key);
  return result;
}
Ref<Dict> Dict::copy() const {
  auto result = make<Dict>();
  result->entries_ = entries_;
  result->next_ = next_;
  // Cloned rather than shared, as each dictionary edits its own index. The numbers in it stay
  // valid because the entries keep theirs.
  if (index_) result->index_ = std::make_shared<Index>(*index_);
  return result;
}

Ref<List> list(std::initializer_list<Value> values) {
  auto result = make<List>();
  for (auto& value : values) result->add(value);
  return result;
}

} // namespace eng
