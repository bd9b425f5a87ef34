#pragma once
#include <functional>
#include <string>

// The time by which everything on the server goes. The order "clock +3600" puts it on by seconds, and
// "clock 2027-01-05 20:00" or "clock Tuesday 20:00" to a moment; whatever lies between happens then, in its turn.
namespace server {

struct Call;

long long now();   // seconds since 1970
std::string day(); // "2027-01-05"

// Tells when something is next, after the given time. Days are those of the server's place.
using When = std::function<long long(long long after)>;
inline constexpr long long never = 1LL << 60;

When dailyAt(int hour, int minute = 0);
When weeklyAt(int weekday, int hour, int minute = 0); // 0 is Sunday
When monthlyOn(int day, int hour = 0, int minute = 0);

// When it was last, or is now.
long long last(const When& when);

// How long until then. Something is open between two times when its end comes before its next beginning:
//   secondsUntil(dailyAt(20, 30)) < secondsUntil(dailyAt(20))
inline long long secondsUntil(const When& when) { return when(now()) - now(); }

// What happens on the server by itself, even if it was not running at that time:
//   static const Moment bossComes(dailyAt(20), [](Call& call) { call.tell(everybody, 9, {"1"}); });
// The call has no player and no request.
struct Moment {
  Moment(When when, void (*happens)(Call&));
};

// For the server itself.
long long readMoment(const std::string& text); // raises invalid_argument
long long machineTime();
void putClock(long long secondsAhead); // of the machine's own
void stopClock();                      // for tests: from now on it only goes by orders
// Goes through all moments after the one time and up to the other; in each, the clock shows it.
void passMoments(long long after, long long until, Call& call);
long long nextMoment(long long after);

} // namespace server
