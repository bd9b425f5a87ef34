#pragma once
// Settings by key, kept in one file of the writable folder. Each set is written at once.
#include <string>
#include <string_view>

namespace eng::prefs {

std::string text(std::string_view key, std::string_view none = {});
int number(std::string_view key, int none = 0);
bool flag(std::string_view key, bool none = false);
void set(std::string_view key, std::string_view value);
void set(std::string_view key, const char* value);
void set(std::string_view key, int value);
void set(std::string_view key, bool value);
void flush(); // tries again what could not be written

} // namespace eng::prefs
