#pragma once
// Notices by name, to whoever observes them.
#include "engine/core/call.h"
#include "engine/core/value.h"

namespace eng::notices {

// An owner and a name make one entry: a second registration changes nothing. Entries end with their owner.
// The function takes the posted value, or nothing.
template <class O, class F> void on(O* owner, std::string_view name, F function);
template <class O, class F> void once(O* owner, std::string_view name, F function); // hears one post
template <class O> void off(const O* owner, std::string_view name);
template <class O> void off(const O* owner); // all names
// Calls the observers at once, in order of registration. All see the very same value: it is read-only for them.
void post(std::string_view name, const Value& value = {});

namespace detail {
using Heard = Call<void(const Value&)>;
void on(const void* owner, std::string_view name, Heard heard, bool once);
void off(const void* owner, std::string_view name);
void off(const void* owner);
template <class O> const void* identity(const O* owner) { // the same from every base of the owner
  if constexpr (std::is_convertible_v<const O*, const Object*>) return static_cast<const Object*>(owner);
  else return &owner->life;
}
} // namespace detail

template <class O, class F> void on(O* owner, std::string_view name, F function) {
  detail::on(detail::identity(owner), name, {owner, function}, false);
}
template <class O, class F> void once(O* owner, std::string_view name, F function) {
  detail::on(detail::identity(owner), name, {owner, function}, true);
}
template <class O> void off(const O* owner, std::string_view name) { detail::off(detail::identity(owner), name); }
template <class O> void off(const O* owner) { detail::off(detail::identity(owner)); }

} // namespace eng::notices
