#pragma once
// Wall clock, random numbers and the log. Tests set all three.
#include "engine/core/text.h"

#include <functional>

namespace eng {

int64_t nowMs();                               // milliseconds since 1970
void setClock(std::function<int64_t()> clock); // none = the real one

// Held by whatever waits for the world outside: an open connection, a request, a worker that decodes. Meanwhile a
// headless game keeps to the real clock; otherwise it runs as fast as it can. From any thread.
class Outside {
public:
  Outside();
  Outside(const Outside&) : Outside() {}
  Outside& operator=(const Outside&) { return *this; }
  ~Outside();
  static bool awaited();
};

uint32_t rnd();     // a fresh 32-bit number
int rnd(int below); // 0 to below - 1, signed so that "rnd(400) - 200" is; 0 for 0 and less
void seed(uint64_t seed);

enum Level { Debug, Info, Warning, Error };
void logLine(std::string_view tag, int level, std::string_view line);
void setLog(std::function<void(std::string_view tag, int level, std::string_view line)>
                sink); // none = standard error, without Debug

template <class... A> void log(std::string_view tag, int level, std::string_view pattern, const A&... arguments) {
  logLine(tag, level, fmt(pattern, arguments...));
}

} // namespace eng
