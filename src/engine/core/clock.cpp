/*
 * Supplies time, random numbers, a count of pending outside work and log output, each from state
 * private to this translation unit. An installed clock or sink takes precedence over the system
 * clock or standard error. The count is atomic and the sink is guarded by a mutex.
 */
#include "engine/core/clock.h"

#include <atomic>
#include <chrono>
#include <cstdio>
#include <mutex>
#include <random>

namespace eng {
namespace {
std::function<int64_t()> clockInUse;
std::atomic<int> waiting{0};

std::mt19937_64& generator() {
  static std::mt19937_64 engine{std::random_device{}()};
  return engine;
}

struct Log {
  std::mutex mutex; // threads of the network log too
  std::function<void(std::string_view, int, std::string_view)> sink;
};
Log& theLog() {
  static auto* log = new Log; // usable until the very end of the process
  return *log;
}
} // namespace

int64_t nowMs() {
  if (clockInUse) return clockInUse();
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}
void setClock(std::function<int64_t()> clock) { clockInUse = std::move(clock); }

Outside::Outside() { waiting.fetch_add(1); }
Outside::~Outside() { waiting.fetch_sub(1); }
bool Outside::awaited() { return waiting.load() > 0; }

// The upper half of the 64-bit draw is kept.
uint32_t rnd() { return uint32_t(generator()() >> 32); }
// Scales by multiplying instead of a remainder: a draw of 2^31 with below = 400 gives 2^31 * 400
// >> 32 = 200.
int rnd(int below) { return below > 0 ? int((uint64_t(rnd()) * uint64_t(below)) >> 32) : 0; }
void seed(uint64_t seed) { generator().seed(seed); }

void setLog(std::function<void(std::string_view, int, std::string_view)> sink) {
  std::lock_guard lock(theLog().mutex);
  theLog().sink = std::move(sink);
}

void logLine(std::string_view tag, int level, std::string_view line) {
  std::lock_guard lock(theLog().mutex);
  // The sink runs with the lock held, so it must not call logLine or setLog itself: the mutex is
  // not recursive.
  if (theLog().sink) return theLog().sink(tag, level, line);
  if (level == Debug) return; // each message of the network: too much for a terminal
  static constexpr const char* names[] = {"debug", "info", "warning", "error"};
  std::fprintf(stderr, "%s %.*s: %.*s\n", names[level < 0 || level > 3 ? 3 : level], int(tag.size()), tag.data(),
               int(line.size()), line.data());
}

} // namespace eng
