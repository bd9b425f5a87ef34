/*
 * Tells the local UTC offset of this moment: 19800 seconds (+5:30) gives 5.
 */
#include "network/sockets/time_utils.h"

#include <ctime>

namespace network {

int TimeUtils::getCurrentTimeZone() {
  std::time_t now = std::time(nullptr);
  std::tm local;
  localtime_r(&now, &local);
  return local.tm_gmtoff / 3600;
}

} // namespace network
