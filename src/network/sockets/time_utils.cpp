#include "network/sockets/time_utils.h"

#include <chrono>
#include <ctime>

namespace network {

std::uint64_t TimeUtils::getCurrentTimeMicros() {
  using namespace std::chrono;
  return duration_cast<microseconds>(system_clock::now().time_since_epoch()).count();
}

std::uint64_t TimeUtils::getCurrentTimeMillis() { return getCurrentTimeMicros() / 1000; }

int TimeUtils::getCurrentTimeZone() {
  std::time_t now = std::time(nullptr);
  std::tm local;
  localtime_r(&now, &local);
  return local.tm_gmtoff / 3600;
}

} // namespace network
