#include "shell/server/dice.h"

#include <mutex>
#include <optional>
#include <random>

namespace server {

static std::mutex lock;
static std::optional<std::mt19937> seeded;

unsigned chance() {
  static thread_local std::random_device random;
  std::lock_guard guard(lock);
  return seeded ? unsigned((*seeded)()) : random();
}

int dice(int sides) { return int(chance() % unsigned(sides)); }

void seedDice(unsigned seed) {
  std::lock_guard guard(lock);
  seeded.emplace(seed);
}

} // namespace server
