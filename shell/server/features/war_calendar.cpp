/*
 * Turns a moment into the month around it and that month's table row, then reckons times from the
 * month's start; while row is null, only number, begins and ends may be used.
 */
#include "shell/server/features/war_calendar.h"

#include <chrono>
#include <cstdio>

namespace server {

using namespace std::chrono;

static constexpr long long zone = 8 * 3600, wholeDay = 86400;

WarMonth::WarMonth(long long time) {
  // Shifting before rounding down puts 20:00 UTC on 31 January into February.
  const year_month_day day(floor<std::chrono::days>(sys_seconds(seconds(time + zone))));
  const auto start = [](year_month month) {
    return (long long)(sys_seconds(sys_days(month / 1)).time_since_epoch().count()) - zone;
  };
  const year_month month = day.year() / day.month();
  number = int(month.year()) * 100 + int(unsigned(month.month()));
  begins = start(month);
  ends = start(month + months(1));
  row = findRow("across_pvp", std::to_string(number));
}

long long WarMonth::at(const std::string& column) const {
  int year, month, day = 1, hour = 0, minute = 0, second = 0; // of a cell that is cut short, what is there
  std::sscanf(row->text(column).c_str(), "%d-%d-%d %d:%d:%d", &year, &month, &day, &hour, &minute, &second);
  // Year and month of the cell are read only to reach the day: "2027-01-05 10:00" gives begins
  // plus 4 days and 10 hours, whichever month this is.
  return begins + (day - 1) * wholeDay + hour * 3600 + minute * 60 + second;
}

int WarMonth::day() const { return now() < at("finals") ? 0 : int((now() - at("finals")) / wholeDay) + 1; }

long long WarMonth::fightBegins(int day, int fight) const {
  return at("finals") + (day - 1) * wholeDay + row->number("fightsBegin") + (fight - 1) * row->number("fightEvery");
}
long long WarMonth::fightEnds(int day, int fight) const {
  return fightBegins(day, fight) + row->number("fightEnds") - row->number("fightsBegin");
}

} // namespace server
