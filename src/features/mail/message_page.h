#pragma once
// Messages, of which the player can delete some or all.
#include "mail/battle_messages.h"
#include "mail/message_row.h"
#include "navigation/content_page.h"
#include "ui/marks.h"

class LMenu;
class LTableViewCell;
namespace eng {
class Label;
}

class MessagePage : public RMessageContentBaseLayer {
protected:
  explicit MessagePage(const char* emptyNote);
  virtual std::vector<std::string> ids() const = 0; // of the messages, in their order
  virtual eng::Ref<LTableViewCell> rowOf(int index, MessageRow::State state) = 0;
  virtual void tapped(LTableViewCell*, int /*index*/) {}   // when none are chosen, and rows of other kinds
  virtual const char* keepsAll() const { return nullptr; } // why all together cannot be deleted
  virtual void remove(const std::vector<std::string>& ids) = 0;
  void setLayerState(bool choosing); // once, to begin
  void refresh();                    // after each change of the messages
  Marks<std::string> chosen_;

private:
  void tap(LTableViewCell* row, int index);
  void deleteAll();
  void deleteChosen();

  bool choosing_ = false;
  LTableView* list_;
  eng::Label* count_;
  LMenu *first_, *second_; // delete all and some; or what was chosen, and cancel
};

// Those about battles.
class KMailBoxMessageLayer : public MessagePage, public BattleMessagesNotification {
public:
  KMailBoxMessageLayer();

private:
  void requestVideoListNotification() override { refresh(); }
  std::vector<std::string> ids() const override;
  eng::Ref<LTableViewCell> rowOf(int index, MessageRow::State state) override;
  void remove(const std::vector<std::string>& ids) override;
};
