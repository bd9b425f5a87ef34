#pragma once
#include "shell/server/record.h"

namespace server {

// An account with all that the server keeps for it.
class Player : public Record {
public:
  using Record::Record;

  // Gives values their first ones again: those that begin with "today-" each day, with "week-" on Mondays, and with
  // "season-" on the first of each month.
  void startDay();

  // A line may break before an answer has come, and then the player logs in anew and asks again. What has been done
  // counts once, and he hears the same. The answer lies in a value of its own, with what the request was about:
  //
  //   if (const Fields before = player.lostAnswer("battle-record", stage); !before.empty()) return before;
  //   …
  //   return player.keepAnswer("battle-record", stage, answer);
  const Fields& keepAnswer(const std::string& value, const std::string& about, const Fields& answer);
  // For what he may want once more, such as a battle: only the first question after a login hears the same.
  Fields lostAnswer(const std::string& value, const std::string& about = "");
  // For fights against other players, which count whether or not he has seen the end: after an hour he wants a new one.
  Fields lostFight(const std::string& value, const std::string& about);
  bool mayHaveMissed(const std::string& value) const; // he has logged in since then, and has not asked again
  Fields answerTo(const std::string& value, const std::string& about = "", const Fields& otherwise = {}) const;
};

} // namespace server
