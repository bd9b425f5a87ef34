/*
 * Tells the server's time, which can be stopped or moved, and works out when repeated moments
 * come. A When gives the first time after another one; feeding its result back in walks from one
 * occurrence to the next. Moments register themselves with a When and a function, and passMoments
 * runs all that fall into a span, in the order of time. While it does, now() shows the moment
 * being passed.
 */
#include "shell/server/clock.h"

#include <algorithm>
#include <atomic>
#include <ctime>
#include <iostream>
#include <stdexcept>
#include <vector>

namespace server {

// 0 while the clock runs.
static std::atomic<long long> stopped = 0; // what the machine's clock showed then
static std::atomic<long long> ahead = 0;   // of the machine's clock
static std::atomic<long long> moment = 0;  // that passes just now, if any

long long machineTime() { return stopped ? stopped.load() : std::time(nullptr); }
void stopClock() { stopped = std::time(nullptr); }
long long now() { return moment ? moment.load() : machineTime() + ahead; }
void putClock(long long secondsAhead) { ahead = secondsAhead; }

static std::tm placeTime(std::time_t time) {
  std::tm parts = {};
  localtime_r(&time, &parts);
  return parts;
}

static long long seconds(std::tm parts) {
  // Lets mktime find out about summer time for the new day; a flag kept from another day could
  // shift the result by an hour.
  parts.tm_isdst = -1; // may differ from that of the day it was made from
  return std::mktime(&parts);
}

std::string day() {
  const std::tm today = placeTime(now());
  char text[16];
  std::strftime(text, sizeof text, "%Y-%m-%d", &today);
  return text;
}

// The first time after the given one at that hour of a fitting day.
static When on(int hour, int minute, std::function<bool(const std::tm&)> fits) {
  // Days are tried one by one, and mktime turns a day such as the 32nd into one of the next month.
  // Some day must fit, or the search has no end.
  return [=](long long after) {
    std::tm parts = placeTime(after);
    parts.tm_hour = hour;
    parts.tm_min = minute;
    parts.tm_sec = 0;
    while (true) {
      const long long time = seconds(parts);
      // Strictly later, or callers that feed a result back in would get the same time forever.
      if (time > after && fits(placeTime(time))) return time;
      parts.tm_mday++;
    }
  };
}

When dailyAt(int hour, int minute) {
  return on(hour, minute, [](const std::tm&) { return true; });
}

When weeklyAt(int weekday, int hour, int minute) {
  return on(hour, minute, [=](const std::tm& parts) { return parts.tm_wday == weekday; });
}

When monthlyOn(int day, int hour, int minute) {
  return on(hour, minute, [=](const std::tm& parts) { return parts.tm_mday == day; });
}

long long last(const When& when) {
  constexpr long long aDay = 86400, longest = 1LL << 32;
  // Looks back 1, 2, 4 and more days until an occurrence lies in the past, then walks forward to
  // the latest. A weekly one of three days ago is found from 4 days back. If none is found, the
  // result is 0.
  for (long long back = aDay; back < longest; back *= 2) {
    long long time = when(now() - back);
    if (time > now()) continue;
    for (long long next; (next = when(time)) <= now();) time = next;
    return time;
  }
  return 0;
}

long long readMoment(const std::string& text) {
  std::tm parts = {};
  if (const char* end = strptime(text.c_str(), "%A %H:%M", &parts); end && !*end)
    return weeklyAt(parts.tm_wday, parts.tm_hour, parts.tm_min)(now());
  if (const char* end = strptime(text.c_str(), "day %d %H:%M %z", &parts); end && !*end) {
    // Searches as if the clocks here showed the other zone's time, then shifts back. With clocks
    // at UTC, "day 5 04:00 +0800" is found as the 5th, 04:00, and becomes the 4th, 20:00.
    const long long ahead = parts.tm_gmtoff - placeTime(now()).tm_gmtoff; // of the clocks here
    return monthlyOn(parts.tm_mday, parts.tm_hour, parts.tm_min)(now() + ahead) - ahead;
  }
  if (const char* end = strptime(text.c_str(), "%H:%M", &parts); end && !*end)
    return dailyAt(parts.tm_hour, parts.tm_min)(now());
  const char* end = strptime(text.c_str(), "%Y-%m-%d %H:%M", &parts);
  if (!end || *end) throw std::invalid_argument("expected a moment such as 2027-01-05 20:00, Tuesday 20:00 or 20:00");
  return seconds(parts);
}

struct Entry {
  When when;
  void (*happens)(Call&);
};

static std::vector<Entry>& entries() {
  // Made at the first call, so that a Moment constructed before main in another file finds it
  // ready.
  static std::vector<Entry> entries;
  return entries;
}

Moment::Moment(When when, void (*happens)(Call&)) { entries().push_back({std::move(when), happens}); }

long long nextMoment(long long after) {
  long long next = never;
  for (const Entry& entry : entries()) next = std::min(next, entry.when(after));
  return next;
}

// Covers times later than "after" up to and including "until". A moment that recurs within the
// span happens each time, and those of the same time follow the order of registration.
void passMoments(long long after, long long until, Call& call) {
  std::vector<long long> next; // of each entry
  for (const Entry& entry : entries()) next.push_back(entry.when(after));
  for (long long time; !next.empty() && (time = std::ranges::min(next)) <= until;) {
    moment = time;
    for (std::size_t i = 0; i < next.size(); i++) {
      if (next[i] != time) continue;
      const Entry& entry = entries()[i];
      try {
        entry.happens(call);
      } catch (const std::exception& error) { // the others happen all the same
        std::clog << "what was to happen at " << time << ": " << error.what() << std::endl;
      }
      // Moves on even after an error, or the same time would come up again without end.
      next[i] = entry.when(time);
    }
  }
  moment = 0;
}

} // namespace server
