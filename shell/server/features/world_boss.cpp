// The world boss, whom everybody on the server fights together, at the times that the configuration names.
#include "shell/server/commands.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// "20:30" of "20:30-21:00", on each day.
static When daily(const std::string& time) {
  const Fields parts = split(time, ':');
  return dailyAt(std::atoi(parts.at(0).c_str()), std::atoi(parts.at(1).c_str()));
}
static long long next(std::size_t end, long long after) { // 0: when he comes, 1: when it is over
  long long first = never;
  for (auto& time : split(config("Boss_Time"), ',')) first = std::min(first, daily(split(time, '-').at(end))(after));
  return first;
}

static Fields tellActivity(Call&) {
  const long long comes = next(0, now()), goes = next(1, now());
  const bool open = goes < comes;
  return {"0", open ? "1" : "0", std::to_string((open ? goes : comes) - now())};
}

const Commands worldBossCommands = {{161, tellActivity}};

} // namespace server
