/*
 * Draws all numbers from one generator behind a mutex; dice takes a remainder, so its sides must
 * be above 0.
 */
#include "shell/server/dice.h"

#include <mutex>
#include <random>

namespace server {

static std::mutex lock;
static std::mt19937 random(std::random_device{}());

unsigned chance() {
  std::lock_guard guard(lock);
  return unsigned(random());
}

int dice(int sides) { return int(chance() % unsigned(sides)); }

void seedDice(unsigned seed) {
  std::lock_guard guard(lock);
  random.seed(seed);
}

} // namespace server
