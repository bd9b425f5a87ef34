/*
 * Lists the star tasks of one chapter with their progress and lets the player claim them. Rows and
 * taps both index tasks_, so the list must be read again whenever it is replaced. A claim changes
 * nothing here by itself; the rows follow when taskListNotification arrives.
 */
#include "stages/star_rewards.h"

#include "support/layout.h"
#include "ui/reward_cell.h"
#include "ui/table_view.h"

using namespace eng;

// Dropping the last two digits gives the chapter: 300 becomes 3.
WTollGateRewardLayer::WTollGateRewardLayer(int stage)
    : FramedScreen("title_toll_gate_reward.png"), chapter_(stage / 100),
      tasks_(YTaskSystem::shareYTaskSystem()->starTasks(chapter_)) {
  list_ = addList(24, 265, 280);
  list_->setGestureLockState(true);
  list_->setRows([this] { return int(tasks_.size()); },
                 [this](int index) {
                   auto& task = *tasks_[index];
                   return make<KRewardCell>(KRewardCellInfo{.background = "gift_list_bg.png",
                                                            .name = task.getTaskInfo()->getTaskName(),
                                                            .text = task.getTaskInfo()->getTaskGoal(),
                                                            .rewards = task.getDropArr(),
                                                            .current = task.getTaskCurrentValue(),
                                                            .goal = task.getTaskGoalValue()});
                 });
  list_->setTapped({this, [this](LTableViewCell* row, int index) {
                      // A tap that landed on a reward's icon must not claim the task as well.
                      if (!as<KRewardCell>(row)->getIsIconClick()) tapped(index);
                    }});
  YTaskSystem::shareYTaskSystem()->registerNotificationList(this);
}

void WTollGateRewardLayer::tapped(int row) {
  const auto& task = *tasks_[row];
  if (task.isClaimable()) YTaskSystem::shareYTaskSystem()->getTaskRewardByTaskId(task.getTaskId());
}

void WTollGateRewardLayer::taskListNotification() {
  // Fetched anew before the list is read, so that rows() and the cells agree on the same tasks.
  tasks_ = YTaskSystem::shareYTaskSystem()->starTasks(chapter_);
  list_->readData(false);
}
