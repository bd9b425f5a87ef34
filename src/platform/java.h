#pragma once
// Calls to the phone's Java side by class, method and signature, on the game thread:
//
//   java::call<int>("com/component/impl/ApkInfo", "getSourceId", "()I")
//
// When the Java machine, the class or the method is missing, or the method throws, the answer is 0, false, "" or none.
// An answer asked for as std::optional is empty then, and for null; a method without result has answered 0.
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

struct JavaVM_;
class _jobject;
class _jstring;

namespace java {

JavaVM_* setMachine(JavaVM_* machine); // answers the one before

class Object;
struct Bytes { // becomes a byte array
  explicit Bytes(std::string_view data) : data(data) {}
  std::string_view data;
};
using Text = std::optional<std::string_view>; // UTF-8; empty becomes null

// Holds a Java object. The fields of results are read by their names; what is missing or null reads as 0 and "".
class Object {
public:
  Object() = default;
  explicit Object(_jobject* local); // keeps a reference of its own
  explicit operator bool() const { return bool(held_); }
  _jobject* get() const { return held_.get(); }

  template <class R = void, class... A> R call(const char* method, const char* signature, const A&... arguments) const;

  int num(const char* field) const;
  int64_t num64(const char* field) const;
  std::string text(const char* field) const;
  std::vector<Object> items(const char* field) const; // of a java.util.Vector, without nulls

private:
  std::shared_ptr<_jobject> held_;
};

namespace detail {
using Argument = std::variant<int, bool, Text, Bytes, Object>;
using Answer = std::variant<std::monostate, int64_t, std::string, Object>;
// One of type and self is given.
Answer call(const char* type, const Object* self, const char* method, const char* signature,
            std::span<const Argument> arguments);

template <class R> struct Read {
  static R from(Answer answer) {
    if constexpr (std::is_arithmetic_v<R>) {
      auto* number = std::get_if<int64_t>(&answer);
      return number ? static_cast<R>(*number) : R();
    } else if constexpr (!std::is_void_v<R>) {
      auto* given = std::get_if<R>(&answer);
      return given ? std::move(*given) : R();
    }
  }
};
template <class R> struct Read<std::optional<R>> {
  static std::optional<R> from(Answer answer) {
    if (std::holds_alternative<std::monostate>(answer)) return {};
    return Read<R>::from(std::move(answer));
  }
};
template <class R, class... A>
R call(const char* type, const Object* self, const char* method, const char* signature, const A&... arguments) {
  const Argument list[sizeof...(A) + 1] = {arguments...};
  return Read<R>::from(call(type, self, method, signature, std::span(list, sizeof...(A))));
}
} // namespace detail

template <class R = void, class... A>
R call(const char* type, const char* method, const char* signature, const A&... arguments) {
  return detail::call<R>(type, nullptr, method, signature, arguments...);
}
template <class R, class... A> R Object::call(const char* method, const char* signature, const A&... arguments) const {
  return detail::call<R>(nullptr, this, method, signature, arguments...);
}

// Between UTF-8 and a java.lang.String, for native methods.
std::string toText(_jstring* string);
_jstring* fromText(std::string_view text);

// A new object by the constructor without arguments, and the one object that a class gives out by its getInstance().
Object make(const char* type);
Object instance(const char* type);

} // namespace java
