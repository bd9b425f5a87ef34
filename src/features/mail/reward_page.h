/*
 * Declares the mail page of reward letters, which follows the task system's notifications.
 */
#pragma once
#include "engine/draw/sheet.h"
#include "navigation/content_page.h"
#include "tasks/tasks.h"

class LTableViewCell;

// Letters that bring something. A tap takes it.
class KMailBoxRewardLayer : public RMessageContentBaseLayer, public YTaskSystemNotification {
public:
  KMailBoxRewardLayer();

private:
  void taskListNotification() override;
  eng::Ref<LTableViewCell> rowOf(int index);
  // Row numbers index this, so list_ is read after each change.
  TaskList letters_;
  LTableView* list_;
  const eng::Sheet sheet_{"award_detail.plist"};
};
