/*
 * Turns the dictionary cells of a talent row into values by level, one column for each fill(),
 * which the getters then read. A level that no cell has named gives zeros, so callers may ask for
 * it without a check.
 */
#include "data/talents.h"

#include "support/text.h"

template <class F> static void eachEntry(std::string_view cell, F use) {
  const auto entries = KCommonFunction::getDictionaryByString(cell);
  for (int i = 0; i < entries->count(); i++) use(entries->keyAt(i).number(), entries->at(i));
}

template <class T> static T ofLevel(const std::map<int, T>& values, int level) {
  auto value = values.find(level);
  return value == values.end() ? T() : value->second;
}

void WTalentInfo::fill(Column<3>, std::string_view cell) {
  eachEntry(cell, [this](int level, const eng::Value& value) { playerLevels_[level] = value.number(); });
}

void WTalentInfo::fill(Column<4>, std::string_view cell) {
  eachEntry(cell, [this](int talent, const eng::Value& value) {
    if (!value.text().empty()) requirements_.push_back({talent, value.number()});
  });
}

void WTalentInfo::fill(Column<5>, std::string_view cell) {
  eachEntry(cell, [this](int level, const eng::Value& value) {
    auto amounts = KCommonFunction::getArrformStringBySymbol(value.text(), "/");
    // Exactly three parts from here on, so the indices below exist: "1000/10" gets an empty third
    // part, a fourth would be dropped.
    amounts.resize(3);
    costs_[level] = {eng::toInt(amounts[0]), eng::toInt(amounts[1]), eng::toInt(amounts[2])};
  });
}

int WTalentInfo::getLevelRequire(int level) const { return ofLevel(playerLevels_, level); }
WTalentInfo::Cost WTalentInfo::getLevelupCostInfo(int level) const { return ofLevel(costs_, level); }

int WTalentInfo::getTalentDescSkillIdByTalentLev(int level) const {
  // Levels count from 1 and skills from 0, so level 2 reads skills[1]. A 0 in the table means no
  // skill and gives -1 as well.
  return level < 1 || level > int(skills.size()) || !skills[level - 1] ? -1 : skills[level - 1];
}
