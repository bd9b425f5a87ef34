#pragma once
#include "mail/battle_messages.h"
#include "ui/table_cell.h"

// A message with its buttons, or with a box to choose it.
class KMailBoxMessageCell : public LTableViewCell {
public:
  enum State { Browsing, Unchosen, Chosen };
  KMailBoxMessageCell(KVideoMessageInfoModel message, State state);
  void choose(bool chosen);

private:
  void addButtons();
  void revenge();
  void raid();
  const KVideoMessageInfoModel message_;
  eng::Sprite* slot_ = nullptr;
};
