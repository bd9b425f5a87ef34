#pragma once
#include "mail/battle_messages.h"
#include "ui/table_cell.h"

class LMenu;

// A message with its title and text; and with its buttons, or with a box to choose it.
class MessageRow : public LTableViewCell {
public:
  enum State { Browsing, Unchosen, Chosen };
  MessageRow(std::string_view title, std::string_view text, State state);
  void choose(bool chosen);

protected:
  // Of two buttons, the upper one is green. The height is a share of the row's.
  LMenu* addButton(std::string_view caption, float height = .5f);
  LMenu* addUpperButton(std::string_view caption);
  static constexpr float lower = .27f;

private:
  LMenu* addButton(std::string_view caption, std::string_view ground, std::string_view pressed, float height);
  eng::Sprite* slot_ = nullptr;
};

// One about a battle.
class KMailBoxMessageCell : public MessageRow {
public:
  KMailBoxMessageCell(KVideoMessageInfoModel message, State state);

private:
  void addButtons();
  void revenge();
  void raid();
  const KVideoMessageInfoModel message_;
};
