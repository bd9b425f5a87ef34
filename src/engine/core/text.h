#pragma once
// Texts are bytes with a length; these read, count, cut and fill them.
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace eng {

// Read the leading decimal number: blanks, one sign, digits. 0 when there are none; beyond the range it is the limit.
int toInt(std::string_view text);
int64_t toInt64(std::string_view text);
float toReal(std::string_view text);
bool toBool(std::string_view text);

size_t chars(std::string_view utf8);                            // characters, not bytes
std::string_view cutChars(std::string_view utf8, size_t count); // at most so many characters
std::string_view cutBytes(std::string_view utf8, size_t count); // at most so many bytes, no character split
char32_t nextChar(std::string_view& utf8); // takes one character off the front; U+FFFD for broken bytes

namespace detail {
struct Argument {
  enum Kind { Integer, Unsigned, Real, Text } kind;
  int64_t integer = 0;
  double real = 0;
  std::string_view text{};

  template <class T> static Argument of(const T& value) {
    if constexpr (std::is_enum_v<T>) return {Integer, static_cast<int64_t>(value)};
    else if constexpr (std::is_floating_point_v<T>) return {Real, 0, static_cast<double>(value)};
    else if constexpr (std::is_unsigned_v<T>) return {Unsigned, static_cast<int64_t>(value)};
    else if constexpr (std::is_integral_v<T>) return {Integer, static_cast<int64_t>(value)};
    else return {Text, 0, 0, std::string_view(value)};
  }
};
std::string format(std::string_view pattern, const Argument* arguments, size_t count);
} // namespace detail

// Fills %d %i %u %ld %lld %f %s and %% with flags, width and precision. Typed, and never trusts its pattern, since
// patterns are downloaded: a placeholder whose next argument does not fit prints as written and uses nothing up.
template <class... A> std::string fmt(std::string_view pattern, const A&... arguments) {
  const detail::Argument list[sizeof...(A) + 1] = {detail::Argument::of(arguments)..., {detail::Argument::Integer}};
  return detail::format(pattern, list, sizeof...(A));
}

} // namespace eng
