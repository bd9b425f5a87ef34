#pragma once
#include <string_view>
#include <vector>

namespace eng {

// Thai is written without blanks between its words. Where one begins behind other Thai letters, as bytes of the text.
std::vector<size_t> thaiWords(std::string_view text);

} // namespace eng
