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
};

} // namespace server
