/*
 * Turns the device's clock into the war's clock and reads from it, with the month's table row,
 * which part of the war is on. The server's time corrects the device by a stored difference;
 * time() applies it, and day, second and month key all come from there. refreshTimeState()
 * compares that moment with the row, while the methods for the finals count days from their start
 * and seconds within the day. The row is kept until the month changes.
 */
#include "war/calendar.h"

#include "player/user.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

using namespace eng;

WarMoment Cell<WarMoment>::read(std::string_view cell) {
  int year, month, day = 0, hour = 0, minute = 0, second = 0;
  // sscanf needs a terminated string, which a string_view does not promise. Parts that a shorter
  // cell lacks stay 0; 2027-01-16 12:30:00 gives day 16, second 45000.
  std::sscanf(std::string(cell).c_str(), "%d-%d-%d %d:%d:%d", &year, &month, &day, &hour, &minute, &second);
  return {day, hour * 3600 + minute * 60 + second};
}

// Day 0 gives 64 and day 6 gives 1; from day 7 on it would be 0.
int fightersOn(int day) { return 64 >> day; }

// The clock.

void WarCalendar::gainServerTime(int64_t serverTime) {
  serverTimeDiff_ = KUserInformationModel::deviceTime() - serverTime;
}

int64_t WarCalendar::time() const {
  constexpr int64_t zone = 8 * 3600;
  // The zone is added to the seconds themselves, so that plain UTC arithmetic on the sum gives the
  // war's local date and time.
  return KUserInformationModel::deviceTime() - serverTimeDiff_ + zone;
}

static std::chrono::year_month_day dateOf(int64_t time) {
  using namespace std::chrono;
  return floor<days>(sys_seconds(seconds(time)));
}

WarMoment WarCalendar::getNowTM() const { return {int(unsigned(dateOf(time()).day())), int(time() % 86400)}; }
int WarCalendar::dayAfter() const { return int(unsigned(dateOf(time() + 86400).day())); }
int WarCalendar::getSessionKey() const {
  const auto date = dateOf(time());
  return int(date.year()) * 100 + int(unsigned(date.month()));
}

Ref<UMultiSWarTableUnit> WarCalendar::getTableUnit() const {
  // A month without a row is remembered too, so the table is not loaded again at each call.
  if (const int month = getSessionKey(); month != month_) {
    const auto table = make<Table<UMultiSWarTableUnit>>("across_pvp", Doubles::FindFirst);
    row_ = table->find(month);
    month_ = month;
  }
  return row_;
}

// States. At the very second of a change the former one still holds.

int WarCalendar::runningFight(const UMultiSWarTableUnit& row) const {
  const int second = getNowTM().second;
  for (int i = 0; i < fights; i++) {
    const int later = i * row.getFight3CD();
    // With a begin at 43200, a result at 43500 and 3600 between fights, fight 1 runs from 46801 to
    // 47100. Only the time of day counts here; callers check the day.
    if (second > row.getFight3BeginS() + later && second <= row.getFight3Begin() + later) return i;
  }
  return -1;
}

EMSW_Time_State WarCalendar::refreshTimeState() const {
  const auto row = getTableUnit();
  const WarMoment now = getNowTM();
  if (!row || now < row->getSignUpStart()) return BeforeSignUp;
  if (now < row->getSignUpEnd()) return SignUp;
  if (now < row->getFight1Start()) return SignUpOver;
  if (now < row->getFight2Start()) return Qualifiers;
  if (now < row->getFight3Start()) return GroupStage;
  if (runningFight(*row) >= 0) return FightOn;
  return now.second > row->getFight3Begin() + (fights - 1) * row->getFight3CD() ? DayOver : BetweenFights;
}

int WarCalendar::getRemainTime() const {
  const auto row = getTableUnit();
  const WarMoment now = getNowTM();
  switch (refreshTimeState()) {
  case SignUp: return row->getSignUpEnd() - now;
  case SignUpOver: return row->getFight1Start() - now;
  // The state lasts on through the pause until the group stage starts, hence the 0 as lower bound.
  case Qualifiers: return std::max(0, row->getFight1End() - now);
  case GroupStage: return std::max(0, row->getFight2End() - now);
  case BetweenFights: return getNextFight3Time();
  case FightOn: return getNextFight3ServerEndTime();
  default: return 0;
  }
}

// The finals.

bool WarCalendar::getFight3BeginDay() const {
  const auto row = getTableUnit();
  return row && getNowTM() >= row->getFight3Start();
}

int WarCalendar::getMyForecastCount() const {
  // Finals that start on day 20 give 3 on day 22, and 6 from day 25 on.
  return getFight3BeginDay() ? std::min(lastDay, getNowTM().day - getTableUnit()->getFight3Start().day + 1) : 0;
}

bool WarCalendar::isOver() const {
  const auto row = getTableUnit();
  if (!getFight3BeginDay()) return false;
  return getNowTM() > WarMoment{row->getFight3Start().day + row->getFight3Last() - 1,
                                row->getFight3Begin() + (fights - 1) * row->getFight3CD()};
}

bool WarCalendar::isCanForecast(int day) const {
  const auto row = getTableUnit();
  const WarMoment now = getNowTM();
  return getFight3BeginDay() && day - 1 == now.day - row->getFight3Start().day && now.second < row->getFight3BeginS();
}

int WarCalendar::getFight3OpenHour() const { return getTableUnit() ? getTableUnit()->getFight3Begin() / 3600 : 0; }

int WarCalendar::getNextFight3Round() const {
  constexpr int hour = 3600;
  const auto row = getTableUnit();
  if (!getFight3BeginDay()) return 0;
  const int second = getNowTM().second, first = row->getFight3BeginS();
  // With a first begin at 43200 this is -1 up to 39600, then 1 up to 43200 and 2 up to 46800 if
  // fights are 3600 apart.
  if (second <= first - hour) return -1;
  for (int i = 0; i < fights; i++)
    if (second <= first + i * row->getFight3CD()) return i + 1;
  return 0;
}

int WarCalendar::getNextFight3Time() const {
  constexpr int hour = 3600;
  const int round = getNextFight3Round();
  return round < 1 ? 0 : std::max(0, getTableUnit()->getFight3BeginS() + (round - 1) * hour - getNowTM().second);
}

int WarCalendar::getNextFight3ServerEndTime() const {
  const auto row = getTableUnit();
  // The day is checked first, since runningFight() would find a fight at the same hour of an
  // earlier day.
  const int fight = getFight3BeginDay() ? runningFight(*row) : -1;
  return fight < 0 ? 0 : row->getFight3Begin() + fight * row->getFight3CD() - getNowTM().second;
}
