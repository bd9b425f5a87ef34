/*
 * Reads numbers from text, walks UTF-8 and fills format patterns. The readers skip leading blanks,
 * take what looks like a number and ignore the rest. Formatting goes through the pattern piece by
 * piece: literal text is copied, placeholderAt() parses what follows a percent sign, and the
 * argument's own kind decides how it is printed. The pattern never reaches snprintf directly;
 * printed() builds a fresh one from checked parts.
 */
#include "engine/core/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <limits>
#include <optional>

namespace eng {
namespace {

bool digit(char c) { return c >= '0' && c <= '9'; }
bool blank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
// UTF-8 bytes after the first of a character have the form 10xxxxxx, so a character boundary can
// be found from one byte.
bool continues(char c) { return (static_cast<unsigned char>(c) & 0xC0) == 0x80; }

std::string_view skipBlanks(std::string_view text) {
  while (!text.empty() && blank(text.front())) text.remove_prefix(1);
  return text;
}

// Takes one sign only: "12abc" gives 12, "+-5" gives 0.
template <class T> T leadingInteger(std::string_view text) {
  text = skipBlanks(text);
  bool negative = !text.empty() && text.front() == '-';
  if (!text.empty() && (text.front() == '-' || text.front() == '+')) text.remove_prefix(1);
  if (text.empty() || !digit(text.front())) return 0;
  size_t length = 0;
  while (length < text.size() && digit(text[length])) length++;
  // The sign goes back in front of the digits, so that the lowest number is in range.
  std::string number = (negative ? "-" : "") + std::string(text.substr(0, length));
  T value = 0;
  auto result = std::from_chars(number.data(), number.data() + number.size(), value);
  // At least one digit is certain here, so range is the only way to fail: "99999999999" read as
  // int gives 2147483647.
  if (result.ec == std::errc::result_out_of_range)
    return negative ? std::numeric_limits<T>::min() : std::numeric_limits<T>::max();
  return value;
}

constexpr int longestField = 4096; // a downloaded "%999999999d" must not fill the memory

// A precision of -1 means none was written, which differs from 0: "%.f" has precision 0.
struct Placeholder {
  std::string flags;
  int width = 0;
  int precision = -1;
  char kind = 0;
  size_t length = 0; // of the whole placeholder, 0 when there is none
};

// Expects text to begin with the percent sign, hence the start at 1. Length stays 0 unless a
// supported kind closes the placeholder, and the caller then treats the percent sign as plain
// text.
Placeholder placeholderAt(std::string_view text) {
  Placeholder found;
  size_t at = 1;
  auto number = [&] {
    int value = 0;
    while (at < text.size() && digit(text[at])) value = std::min(longestField, value * 10 + (text[at++] - '0'));
    return value;
  };
  while (at < text.size() && std::string_view("-+ #0").find(text[at]) != std::string_view::npos)
    found.flags += text[at++];
  found.width = number();
  if (at < text.size() && text[at] == '.') {
    at++;
    found.precision = number();
  }
  // One or two l are accepted and forgotten, since printed() gets its length modifier from the
  // caller according to the type it really passes.
  for (int i = 0; i < 2 && at < text.size() && text[at] == 'l'; i++) at++;
  if (at < text.size() && std::string_view("diufs").find(text[at]) != std::string_view::npos) {
    found.kind = text[at];
    found.length = at + 1;
  }
  return found;
}

// Pads by characters where printf would count bytes: "é" at width 3 gets two spaces although it
// takes two bytes. The early return also keeps the unsigned subtraction below from wrapping.
std::string padded(std::string text, const Placeholder& place) {
  size_t width = chars(text);
  if (width >= size_t(place.width)) return text;
  std::string fill(place.width - width, ' ');
  return place.flags.find('-') != std::string::npos ? text + fill : fill + text;
}

// Width and precision travel as arguments: "%-8.2f" becomes "%-*.*f" with 8 and 2. T must match
// length and kind, because snprintf cannot check it.
template <class T> std::string printed(const Placeholder& place, const char* length, char kind, T value) {
  std::string pattern = "%" + place.flags + "*" + (place.precision >= 0 ? ".*" : "") + length + kind;
  auto print = [&](char* to, size_t size) {
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wformat-nonliteral"
    return place.precision >= 0 ? std::snprintf(to, size, pattern.c_str(), place.width, place.precision, value)
                                : std::snprintf(to, size, pattern.c_str(), place.width, value);
#pragma GCC diagnostic pop
  };
  // The first pass only measures; the second writes, with one byte more for the terminator that
  // the string already has room for.
  std::string result(std::max(0, print(nullptr, 0)), '\0');
  print(result.data(), result.size() + 1);
  return result;
}

// Converting a double outside the range of int64_t is undefined, so NaN and both ends are settled
// before the cast. The upper test includes 2^63 itself, which is one more than int64_t can hold.
int64_t whole(double value) {
  if (std::isnan(value)) return 0;
  if (value >= 9.2233720368547748e18) return std::numeric_limits<int64_t>::max();
  if (value <= -9.2233720368547758e18) return std::numeric_limits<int64_t>::min();
  return static_cast<int64_t>(value);
}

} // namespace

int toInt(std::string_view text) { return leadingInteger<int>(text); }
int64_t toInt64(std::string_view text) { return leadingInteger<int64_t>(text); }
bool toBool(std::string_view text) { return toInt(text) != 0; }

float toReal(std::string_view text) {
  text = skipBlanks(text);
  std::string_view digits = text;
  if (!digits.empty() && (digits.front() == '-' || digits.front() == '+')) digits.remove_prefix(1);
  if (!digits.empty() && digits.front() == '.') digits.remove_prefix(1);
  if (digits.empty() || !digit(digits.front())) return 0; // neither "inf" nor "nan"
  // from_chars accepts a minus sign but no plus.
  if (text.front() == '+') text.remove_prefix(1);
  float value = 0;
  auto result = std::from_chars(text.data(), text.data() + text.size(), value);
  return result.ec == std::errc() ? value : 0;
}

size_t chars(std::string_view utf8) {
  return std::count_if(utf8.begin(), utf8.end(), [](char c) { return !continues(c); });
}

std::string_view cutChars(std::string_view utf8, size_t count) {
  // The countdown moves only at the first byte of a character, so the cut falls just before the
  // first character too many, and trailing bytes stay with their character.
  for (size_t i = 0; i < utf8.size(); i++)
    if (!continues(utf8[i]) && count-- == 0) return utf8.substr(0, i);
  return utf8;
}

std::string_view cutBytes(std::string_view utf8, size_t count) {
  // Beyond this line utf8[count] exists. If that byte continues a character, the loop backs up to
  // its start: "aé" cut to 2 bytes leaves "a".
  if (utf8.size() <= count) return utf8;
  while (count > 0 && continues(utf8[count])) count--;
  return utf8.substr(0, count);
}

// The text must not be empty. At least one byte is consumed per call, so a loop over any input
// ends.
char32_t nextChar(std::string_view& utf8) {
  constexpr char32_t broken = 0xFFFD;
  unsigned char first = utf8.front();
  utf8.remove_prefix(1);
  if (first < 0x80) return first;
  // C0 and C1 are left out, as they could only begin overlong forms of ASCII.
  int more = first >= 0xF0 && first < 0xF8   ? 3
             : first >= 0xE0 && first < 0xF0 ? 2
             : first >= 0xC2 && first < 0xE0 ? 1
                                             : 0;
  if (!more) return broken;
  // Keeps the payload of the first byte: 5, 4 or 3 bits for 1, 2 or 3 further bytes.
  char32_t code = first & (0x3F >> more);
  for (; more; more--) {
    // The byte that does not fit stays in the text and begins the next character.
    if (utf8.empty() || !continues(utf8.front())) return broken;
    code = code << 6 | (static_cast<unsigned char>(utf8.front()) & 0x3F);
    utf8.remove_prefix(1);
  }
  return code > 0x10FFFF || (code >= 0xD800 && code < 0xE000) ? broken : code;
}

// "%d day(s)" becomes "1 day" or "2 days".
static std::string counted(std::string_view text, std::optional<long long> number) {
  constexpr std::string_view several = "(s)";
  // With no number printed yet, "(s)" stays as written.
  const size_t at = number ? text.find(several) : text.npos;
  if (at == text.npos) return std::string(text);
  return std::string(text.substr(0, at)) + (*number == 1 ? "" : "s") + std::string(text.substr(at + several.size()));
}

std::string detail::format(std::string_view pattern, const Argument* arguments, size_t count) {
  std::string result;
  size_t next = 0;
  std::optional<long long> last; // number that was printed
  while (!pattern.empty()) {
    size_t percent = pattern.find('%');
    // Uses the number printed before this piece, so "%d day(s)" is settled when the text after the
    // placeholder is copied.
    result += counted(pattern.substr(0, percent), last);
    if (percent == std::string_view::npos) break;
    pattern.remove_prefix(percent);
    if (pattern.starts_with("%%")) {
      result += '%';
      pattern.remove_prefix(2);
      continue;
    }
    Placeholder place = placeholderAt(pattern);
    if (!place.length) {
      result += '%';
      pattern.remove_prefix(1);
      continue;
    }
    std::string_view written = pattern.substr(0, place.length);
    pattern.remove_prefix(place.length);
    const Argument* argument = next < count ? &arguments[next] : nullptr;
    // Nothing is used up here: "%s %d" with the single argument 5 prints "%s 5".
    if (!argument || (place.kind == 's') != (argument->kind == Argument::Text)) {
      result += written;
      continue;
    }
    next++;
    if (place.kind == 's') {
      // Precision limits bytes, as in printf, but never splits a character, while width counts
      // characters.
      auto text = place.precision >= 0 ? cutBytes(argument->text, place.precision) : argument->text;
      result += padded(std::string(text), place);
    } else if (place.kind == 'f') {
      double value = argument->kind == Argument::Real       ? argument->real
                     : argument->kind == Argument::Unsigned ? double(uint64_t(argument->integer))
                                                            : double(argument->integer);
      result += printed(place, "", 'f', value);
    } else if (argument->kind == Argument::Unsigned) {
      // The argument's type outweighs the letter, so a large unsigned number does not turn
      // negative under %d.
      result += printed(place, "ll", 'u', static_cast<unsigned long long>(argument->integer));
      last = argument->integer;
    } else {
      long long value = argument->kind == Argument::Real ? whole(argument->real) : argument->integer;
      // A negative number under %u keeps its minus sign instead of wrapping to a huge one.
      result += printed(place, "ll", place.kind == 'u' && value >= 0 ? 'u' : 'd', value);
      last = value;
    }
  }
  return result;
}

} // namespace eng
