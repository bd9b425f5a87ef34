#pragma once
// What the stars of a chapter bring.
#include "navigation/framed_screen.h"
#include "tasks/tasks.h"

class LTableView;

class WTollGateRewardLayer : public FramedScreen, public YTaskSystemNotification {
public:
  explicit WTollGateRewardLayer(int stage); // any of the chapter

private:
  void tapped(int row);
  void taskListNotification() override;
  int chapter_;
  TaskList tasks_;
  LTableView* list_;
  eng::Sheet sheet_{"award_detail.plist"};
};
