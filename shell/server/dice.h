#pragma once
#include <random>

namespace server {

inline int dice(int sides) { // 0 to sides - 1
  static thread_local std::random_device random;
  return int(random() % unsigned(sides));
}

} // namespace server
