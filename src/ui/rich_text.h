#pragma once
// Texts with coloured pieces, on one line. "Win #50/255/200/0/ gold" shows 50 in that red, green and blue. "#" marks a
// number that the screen may want back, "@" any other text. What looks like a mark but is none stays as it is.
#include "engine/scene/node.h"

#include <string>
#include <string_view>

namespace FuctionSet {

inline constexpr eng::Color ink{26, 1, 2}; // of what has no colour of its own

// Both begin at a point, at half the height of the line. A tag goes to the last label.
int show(std::string_view text, eng::Vec at, eng::Node* node, float fontSize,
         int tag = 0); // gives the last number, or 0
eng::Size showRetSize(std::string_view text, eng::Vec at, eng::Node* node, float fontSize, int tag = 0,
                      eng::Color plain = ink);
eng::Size getRetSize(std::string_view text, float fontSize);
std::string getStr(std::string_view text); // without marks

} // namespace FuctionSet
