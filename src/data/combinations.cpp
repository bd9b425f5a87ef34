/*
 * Reads a combination's heroes, skills and costs from table cells and answers questions about them
 * by level or team. Levels count from 1, the vectors from 0.
 */
#include "data/combinations.h"

#include "support/text.h"

#include <algorithm>

static std::vector<int> numbers(std::string_view text, std::string_view separator) {
  std::vector<int> result;
  for (auto& piece : KCommonFunction::getArrformStringBySymbol(text, separator)) result.push_back(eng::toInt(piece));
  return result;
}

void MCardsCombInfo::fill(Column<3>, std::string_view cell) {
  std::string list(cell);
  std::erase_if(list, [](char c) { return c == '[' || c == ']'; });
  heroes = numbers(list, ",");
  // isActiveComb needs this order, since std::includes works on sorted ranges only.
  std::sort(heroes.begin(), heroes.end());
}

std::vector<int> MCardsCombInfo::listIn(std::string_view cell) {
  const auto list = KCommonFunction::getDictionaryByString(cell)->get("1");
  return list ? numbers(list.text(), "-") : std::vector<int>();
}

int MCardsCombInfo::getSkillIdByLevel(int level) const {
  // With two skills, level 1 gives the first, levels 2 and 5 the second.
  return level < 1 || skills_.empty() ? 0 : skills_[std::min(level, int(skills_.size())) - 1];
}

int MCardsCombInfo::getLevelCost(int level) const {
  return level < 1 || level > int(costs_.size()) ? 0 : costs_[level - 1];
}

bool MCardsCombInfo::isContainheroID(int hero) const { return std::ranges::count(heroes, hero) > 0; }

bool MCardsCombInfo::isActiveComb(std::vector<int> team) const {
  std::sort(team.begin(), team.end());
  // Counts duplicates too: a hero listed twice must be twice in the team.
  return std::includes(team.begin(), team.end(), heroes.begin(), heroes.end());
}
