#include "network/sockets/log.h"

#include <atomic>
#include <cstdarg>
#include <cstdio>

namespace network {

static std::atomic<LogSink> sink;

void setLogSink(LogSink to) { sink = to; }

void log(const char* format, ...) {
  LogSink to = sink;
  if (!to) return;
  char line[512];
  va_list arguments;
  va_start(arguments, format);
  std::vsnprintf(line, sizeof line, format, arguments);
  va_end(arguments);
  to(line);
}

} // namespace network
