#pragma once
// Checks and filters for what the player types.
#include <string>
#include <string_view>

namespace CommonFunction {

inline constexpr const char* forbiddenWords = "other/filter_zh.ins"; // a list, also among newer tables

// Whether a part of the text matches the regular expression; otherwise = the answer for a broken expression.
bool match(std::string_view text, std::string_view pattern, bool otherwise);
bool validateEmail(std::string_view text);
bool validatePassword(std::string_view text);
bool isInControlLength(int min, int max, std::string_view text); // a Chinese character counts as two
// True when the name must be refused: it holds a forbidden word, or there is no list of them.
bool validateNickName(std::string_view text);
// Stars out each forbidden word; without a list of them, nothing is left but a blank.
std::string filterString(std::string_view text);

} // namespace CommonFunction
