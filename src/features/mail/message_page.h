#pragma once
// The messages about battles. They can be deleted, some or all of them.
#include "mail/battle_messages.h"
#include "navigation/content_page.h"
#include "ui/marks.h"

class LMenu;
class LTableViewCell;
namespace eng {
class Label;
}

class KMailBoxMessageLayer : public RMessageContentBaseLayer, public BattleMessagesNotification {
public:
  KMailBoxMessageLayer();

private:
  void setLayerState(bool choosing);
  void requestVideoListNotification() override;
  eng::Ref<LTableViewCell> rowOf(int index);
  void tapped(LTableViewCell* row, int index);
  void deleteAll();
  void deleteChosen();
  void remove(const std::vector<std::string>& ids);

  bool choosing_ = false;
  Marks<std::string> chosen_;
  LTableView* list_;
  eng::Label* count_;
  LMenu *first_, *second_; // delete all and some; or what was chosen, and cancel
};
