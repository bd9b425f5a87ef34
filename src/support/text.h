#pragma once
// Cutting and joining the texts of tables and answers, and what else is needed all over the game.
#include "engine/core/value.h"

#include <string>
#include <string_view>
#include <vector>

// A sort key and where its element stands in the list to be sorted.
struct KSortCell {
  int index = 0, key = 0;
};

namespace KCommonFunction {

// The pieces between separators, also empty ones; a separator of one sign that ends the text adds no further piece.
std::vector<std::string> getArrformStringBySymbol(std::string_view text, std::string_view separator);
// The text without a part; a text of nothing else stays as it is.
std::string getStringWithout(std::string_view text, std::string_view part);
// Reads {'key':'value','key':'value'}.
eng::Ref<eng::Dict> getDictionaryByString(std::string_view text);
std::string getSwapString(std::string_view text, std::string_view separator); // a line for each piece
// Pieces of so many bytes, for the fields of a request.
std::vector<std::string> seperateStringByLength(std::string_view text, size_t length);
// Puts values in for "%key"; of keys that fit, the first one in the dictionary's order.
std::string replaceEx(std::string_view pattern, const eng::Dict& values);

std::string getDate(); // UTC, 2014-3-5
bool getProbability(int chance, int range);
std::vector<KSortCell> BubbleSort(std::vector<KSortCell> cells, bool descending); // equal keys keep their order
inline const char* analyzeResPath() { return "game_rec_default"; }                // the folder of the data tables

} // namespace KCommonFunction

namespace CCStringExtend {
std::string getStringMd5(std::string_view text); // 32 upper-case digits
std::string trimLeftAndRightBlank(std::string_view text);
} // namespace CCStringExtend
