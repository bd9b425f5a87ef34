// Heroes who are stronger together. The value "combinations" holds the levels of those that have been raised.
#include "shell/server/commands.h"
#include "shell/server/tables.h"

namespace server {

static Fields tellAll(Call& call) {
  Fields answer = {"0"};
  const Fields& levels = call.player->list("combinations");
  for (std::size_t i = 0; i + 1 < levels.size(); i += 2) append(answer, {levels[i], "1", "0", "0", levels[i + 1]});
  return answer;
}

static Fields raise(Call& call) {
  const std::string tooLittleFruit = "1", unknown = "3", highest = "4", id = call.field(0);
  const Row* row = findRow("combine", id);
  if (!row) return {unknown};
  const std::size_t level = std::size_t(call.player->numberOf("combinations", id, 1));
  const Fields costs = split(entry(row->text("costs"), "1"), '-'); // of leaving each level
  if (level > costs.size()) return {highest};
  const std::string& cost = costs[level - 1];
  if (!call.player->pay("burning-fruit", std::stoi(cost))) return {tooLittleFruit};
  call.player->setNumberOf("combinations", id, int(level) + 1);
  return {"0", id, "0", std::to_string(level + 1), "0", cost};
}

extern const Commands combinationCommands = {{368, tellAll}, {369, raise}};

} // namespace server
