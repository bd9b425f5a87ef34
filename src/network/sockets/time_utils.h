#pragma once
#include <cstdint>

namespace network {

struct TimeUtils {
  // The wall clock, since 1970.
  static std::uint64_t getCurrentTimeMicros();
  static std::uint64_t getCurrentTimeMillis();
  // The local offset from UTC in whole hours.
  static int getCurrentTimeZone();
};

} // namespace network
