#pragma once
// The month of the war between servers: sign-up, qualifiers, group stage, and finals of several days with five fights
// each. Its times are those of a clock 8 hours ahead of UTC, wherever the device is.
#include "data/table.h"

#include <compare>

// A moment within a month.
struct WarMoment {
  int day = 0, second = 0; // of the month, and of the day
  int hour() const { return second / 3600; }
  friend auto operator<=>(WarMoment, WarMoment) = default;
  friend int operator-(WarMoment a, WarMoment b) { return (a.day - b.day) * 86400 + a.second - b.second; }
};
template <> struct Cell<WarMoment> {
  static WarMoment read(std::string_view cell); // 2027-01-16 12:00:00; the row tells the month
};

class UMultiSWarTableUnit : public eng::Object {
  CELL(0, int, GUID) // 202701
  CELL(1, WarMoment, SignUpStart)
  CELL(2, WarMoment, SignUpEnd)
  CELL(5, WarMoment, Fight1Start)
  CELL(6, WarMoment, Fight1End)
  CELL(7, WarMoment, Fight2Start)
  CELL(8, WarMoment, Fight2End)
  CELL(9, int, Fight2CD) // seconds between two fights of a player
  CELL(10, WarMoment, Fight3Start)
  CELL(11, int, Fight3Last)   // days of the finals
  CELL(12, int, Fight3BeginS) // second of the day at which the first fight begins,
  CELL(13, int, Fight3Begin)  // and at which its result is there
  CELL(14, int, Fight3CD)     // from one fight to the next
};

enum EMSW_Time_State {
  BeforeSignUp = 1,
  SignUp,
  SignUpOver,
  Qualifiers,
  GroupStage,
  BetweenFights, // of the finals, also before the first one of a day
  FightOn,
  DayOver,
};

class WarCalendar {
public:
  void gainServerTime(int64_t serverTime); // whenever the server tells it
  WarMoment getNowTM() const;
  int getSessionKey() const;                          // 202701
  int dayAfter() const;                               // tomorrow's day of the month
  eng::Ref<UMultiSWarTableUnit> getTableUnit() const; // this month's; none when there is no war, and then all is 0

  // The pauses before group stage and finals belong to what was before.
  EMSW_Time_State refreshTimeState() const;
  int getRemainTime() const; // seconds until the state ends; 0 where nobody waits for that

  // The finals.
  static constexpr int lastDay = 6, fights = 5;
  bool getFight3BeginDay() const; // they have begun
  int getMyForecastCount() const; // the day, from 1 to 6, and 0 before
  bool isOver() const;            // all fights of the last day are over
  bool isCanForecast(int day) const;
  int getFight3OpenHour() const;
  int getNextFight3Round() const; // today; -1 more than an hour before the first one, 0 after the last one has begun
  int getNextFight3Time() const;  // seconds until then
  int getNextFight3ServerEndTime() const; // until the running one ends

private:
  int64_t time() const;
  int runningFight(const UMultiSWarTableUnit& row) const; // from 0; -1 between fights
  int64_t serverTimeDiff_ = 0;                            // seconds that this device is ahead
  mutable eng::Ref<UMultiSWarTableUnit> row_;
  mutable int month_ = 0; // of the row
};

int fightersOn(int day); // who is left after that day of the finals: 32 after the first one
