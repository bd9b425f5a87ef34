#pragma once

namespace network {

struct TimeUtils {
  // The local offset from UTC in whole hours.
  static int getCurrentTimeZone();
};

} // namespace network
