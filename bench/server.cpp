// What the world of the local server costs its players.
#include "compare.h"
#include "folder.h"
#include "places.h"
#include "shell/server/clock.h"
#include "shell/server/world/world.h"

#include <map>
#include <memory>

using server::World;

int main() {
  const Folder folder;
  std::map<std::string, std::unique_ptr<server::Player>> accounts;
  const server::Values fresh = server::readValues(std::filesystem::path(places::answers) / "new_player");
  // A map of unique pointers cannot be copied, so the world refers to accounts, which therefore
  // has to outlive it.
  const auto begin = [&] {
    return World({.texts = places::answers,
                  .data = folder.root,
                  .fresh = fresh,
                  .accounts = accounts,
                  .isOnline = [](const server::Player&) { return false; }});
  };
  const auto first = [&] { begin(); };
  within("the world is made", timeOf(first), 500000);

  // From here on the time is what putClock says, so a new day comes only between rounds.
  server::stopClock();
  World world = begin();
  // Throws if the world has fewer than eight people. The id is copied, so it stays good when they
  // change.
  const std::string somebody = world.people().at(7).id;
  const std::pair<const char*, std::function<void()>> works[] = {
      {"a ranking on a new day", [&] { world.ranking("level", 50); }},
      {"somebody changes", [&] { world.player(somebody).add("honour", 1); }},
      {"the world is saved", [&] { world.save(); }}};
  std::map<const char*, double> best;
  for (int time = 1; time <= 10; time++) { // as each day everybody is reckoned anew
    // Each round is 40 days after the last. The ranking comes first in works, so it is the one
    // that meets the new day.
    server::putClock(time * 40 * 86400);
    for (auto& [work, does] : works) {
      const double cost = timeOf(does);
      best[work] = best.contains(work) ? std::min(best[work], cost) : cost;
    }
  }
  for (auto& [work, does] : works) within(work, best[work], 5000);
}
