#pragma once
// What the player gets for all that he has reached, or for coming back each day.
#include "engine/draw/sheet.h"
#include "navigation/content_page.h"
#include "tasks/tasks.h"

class LTableViewCell;

class TAwardUI : public RMessageContentBaseLayer, public YTaskSystemNotification {
public:
  explicit TAwardUI(tTaskInfoTabType view = ViewAwards);
  void onEnter() override;

private:
  void taskListNotification() override;
  eng::Ref<LTableViewCell> rowOf(int index);
  void claim(int task);
  void claimed(int code);
  void showClaimable();
  const tTaskInfoTabType view_;
  TaskList tasks_;
  LTableView* list_;
  const eng::Sheet sheet_{"award_detail.plist"};
};
