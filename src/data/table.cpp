/*
 * Builds table paths and substitute names, and reads cells that hold number lists.
 */
#include "data/table.h"

#include "data/texts.h"
#include "support/text.h"

std::string tablePath(std::string_view table) { return eng::fmt("%s/%s", KCommonFunction::analyzeResPath(), table); }

std::string missingRowName(std::string_view key, int serial) { return words(key, serial); }

std::vector<int> Cell<std::vector<int>>::read(std::string_view cell) {
  std::vector<int> numbers;
  // Without this check "0" would give a list with one zero instead of an empty one.
  if (cell == "0") return numbers;
  for (auto& piece : KCommonFunction::getArrformStringBySymbol(cell, ",")) numbers.push_back(eng::toInt(piece));
  return numbers;
}
