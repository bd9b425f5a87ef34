/*
 * Takes a battle's record from the fields behind the one at size, which must state its exact
 * length.
 */
#include "battle/replay/set_up.h"

eng::Ref<BattleInitInfo> BattleInitInfo::read(const Fields& answer, int size) {
  std::string record = answer.joined(size + 1);
  if (record.empty() || answer.num64(size) != int64_t(record.size())) return nullptr;
  return eng::make<BattleInitInfo>(std::move(record));
}
