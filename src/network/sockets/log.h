#pragma once

namespace network {

using LogSink = void (*)(const char* line);

// Where the lines of this library go; none are written until a sink is set. The sink is called from any thread.
void setLogSink(LogSink sink);

[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

} // namespace network
