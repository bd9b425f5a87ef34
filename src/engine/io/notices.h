#pragma once
// Settings by key, and notices by name.
#include "engine/core/call.h"
#include "engine/core/value.h"

namespace eng::prefs { // each set is written at once

std::string text(std::string_view key, std::string_view none = {});
int number(std::string_view key, int none = 0);
bool flag(std::string_view key);
void set(std::string_view key, std::string_view value);
void set(std::string_view key, const char* value);
void set(std::string_view key, int value);
void set(std::string_view key, bool value);
void flush();

} // namespace eng::prefs

namespace eng::notices {

using Heard = Call<void(const Value&)>;
// An owner and a name make one entry; entries end with their owner.
template <class O, class F> void on(O* owner, std::string_view name, F function);
template <class O, class F> void once(O* owner, std::string_view name, F function);
void off(const void* owner, std::string_view name);
void off(const void* owner); // all names
void post(std::string_view name, const Value& value = {}); // calls the observers at once, in order of registration

void observe(const void* owner, std::string_view name, Heard heard, bool once);
template <class O, class F> void on(O* owner, std::string_view name, F function) { observe(owner, name, Heard(owner, function), false); }
template <class O, class F> void once(O* owner, std::string_view name, F function) { observe(owner, name, Heard(owner, function), true); }

} // namespace eng::notices
