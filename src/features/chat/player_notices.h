#pragma once
// What players have just achieved, as the server tells it, until the notice board shows it.
#include "navigation/notice_board.h"
#include "network/fields.h"

#include <deque>
#include <optional>

class RLoudSystem112Model {
public:
  void setData(const Fields& message);
  std::optional<Notice> getNextAndremove();

private:
  struct Item {
    Notice notice;
    bool isSelf;
  };
  void removePlayerFrom150To100();
  std::deque<Item> items_; // the next one first; the player's own before others
};
