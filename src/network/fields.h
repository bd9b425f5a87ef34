#pragma once
// The text fields of a request or an answer. Reading past the end gives "" and 0.
#include "engine/core/call.h"
#include "engine/core/text.h"

#include <algorithm>
#include <charconv>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

class Fields {
public:
  struct Field {
    std::string text;
    template <class T>
    requires std::is_arithmetic_v<T> Field(T number) : text(std::to_string(number)) {}
    Field(std::string text) : text(std::move(text)) {}
    Field(std::string_view text) : text(text) {}
    Field(const char* text) : text(text) {}
  };

  Fields() = default;
  Fields(std::initializer_list<Field> fields) {
    for (auto& field : fields) texts_.push_back(field.text);
  }
  explicit Fields(std::vector<std::string> texts) : texts_(std::move(texts)) {}

  void add(Field field) { texts_.push_back(std::move(field.text)); }
  int count() const { return int(texts_.size()); }
  bool has(int index) const { return index >= 0 && index < count(); }
  const std::string& text(int index) const {
    static const std::string none;
    return has(index) ? texts_[index] : none;
  }
  int num(int index) const { return eng::toInt(text(index)); }
  int64_t num64(int index) const { return eng::toInt64(text(index)); }
  float real(int index) const { return eng::toReal(text(index)); }
  bool flag(int index) const { return eng::toBool(text(index)); }

  // The result code of an answer, 0 for success. Without an answer, or without a number at its beginning, it has
  // failed; so has a success that was cut short before the last field that it has to bring.
  static constexpr int failed = -99;
  int result(bool unanswered = false, int last = 0) const {
    int code = failed;
    if (!unanswered) std::from_chars(text(0).data(), text(0).data() + text(0).size(), code);
    if (code == 0 && !has(last)) code = failed;
    isCut_ |= code == failed;
    return code;
  }
  bool isCut() const { return isCut_; } // result() or record() has missed something

  // The fields from one index on, cut into complete groups: for (Fields card : answer.groups(2, 17)) …
  std::vector<Fields> groups(int from, int width) const {
    std::vector<Fields> result;
    for (int at = from; width > 0 && at + width <= count(); at += width)
      result.emplace_back(std::vector<std::string>(texts_.begin() + at, texts_.begin() + at + width));
    return result;
  }
  Fields rest(int from) const { return Fields({texts_.begin() + std::min(from, count()), texts_.end()}); }
  // The texts behind a field that tells their number. What is cut off does not count.
  std::vector<std::string> counted(int at) const {
    const int first = std::min(at + 1, count()), number = std::clamp(num(at), 0, count() - first);
    return {texts_.begin() + first, texts_.begin() + first + number};
  }
  // A battle record, from the field that announces its size on. It comes in pieces of 255 bytes, of which only the last
  // may be shorter; "" unless it is whole.
  std::string record(int size) const {
    std::string whole = joined(size + 1);
    bool isWhole = !whole.empty() && num64(size) == int64_t(whole.size());
    for (int piece = size + 1; piece + 1 < count(); piece++) isWhole &= texts_[piece].size() == 255;
    isCut_ |= !isWhole;
    return isWhole ? whole : "";
  }
  // All fields from one index on as one text: long ones arrive in pieces.
  std::string joined(int from, int count = -1) const {
    std::string result;
    for (int at = from; has(at) && count != 0; at++, count--) result += texts_[at];
    return result;
  }
  const std::vector<std::string>& texts() const { return texts_; }

private:
  std::vector<std::string> texts_;
  mutable bool isCut_ = false;
};

// Who has asked a system for something is told what the server answered: its result, or a struct that tells more.
template <class T = int> using Answer = eng::Call<void(const T&)>;
