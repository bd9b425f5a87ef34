// Feeds any text to the reader of tables, and looks up what it read.
#include "data/config.h"
#include "data/equipment.h"
#include "data/hero_levels.h"
#include "data/stages.h"

#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, std::size_t size) {
  std::string_view text(reinterpret_cast<const char*>(data), size);
  auto rules = eng::construct<KBaseConfigInfoList>();
  rules->initWithString(text);
  // A row without data or with the key 0 need not be found.
  for (auto& row : rules->rows())
    if (row->data() && row->getValueKey() != "0" && !rules->find(row->getValueKey())) __builtin_trap(); // lost

  auto levels = eng::construct<KCardLevelSystem>();
  levels->initWithString(text);
  // One curve below zero and one above, on whatever levels the text gave, even none.
  for (int curve : {-1, 3}) levels->getCurrLevelAndCurrExpByTotalExp(1000, 50, curve);

  auto bosses = eng::construct<LBossInfoList>();
  bosses->initWithString(text);
  auto recipes = eng::construct<KEquipSynthesizeInfoList>();
  recipes->initWithString(text);
  // Both lists read the same text, so they must agree on the number of rows, whatever the rows
  // hold.
  if (bosses->rows().size() != recipes->rows().size()) __builtin_trap();
  return 0;
}
