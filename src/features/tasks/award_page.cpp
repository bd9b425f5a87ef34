/*
 * Lists tasks with their rewards and lets the player claim them. The constructor shows what the
 * task system already holds and then asks for the list; taskListNotification() takes the new one
 * over. Claims go to the task system, and claimed() handles the result. The view decides whether a
 * row or its button makes the claim.
 */
#include "tasks/award_page.h"

#include "navigation/guide.h"
#include "navigation/screens.h"
#include "ui/guide_hooks.h"
#include "ui/reward_cell.h"
#include "ui/table_view.h"

#include <algorithm>

using namespace eng;

static const screens::Row row("TAwardUI", [] { return make<TAwardUI>(); });

static YTaskSystem* tasks() { return YTaskSystem::shareYTaskSystem(); }

TAwardUI::TAwardUI(tTaskInfoTabType view)
    : view_(view), tasks_(tasks()->getTaskInfoModelListByStrainer(view)), list_(addList()) {
  list_->setRows([this] { return int(tasks_.size()); }, {this, &TAwardUI::rowOf});
  if (view == ViewLoginRewards) // taken by a tap on their rows; awards only by the buttons there
    list_->setTapped({this, [this](LTableViewCell* row, int index) {
                        const auto& task = *tasks_[size_t(index)];
                        // A tap on a reward's icon is not taken as a claim.
                        if (task.isClaimable() && !as<KRewardCell>(row)->getIsIconClick()) claim(task.getTaskId());
                      }});
  // Registered before the request, so the answer finds this page among the listeners.
  tasks()->registerNotificationList(this);
  tasks()->requestList();
}

void TAwardUI::onEnter() {
  RMessageContentBaseLayer::onEnter();
  showClaimable();
}

void TAwardUI::taskListNotification() {
  // Replaced before the list reads again, because the row count and rowOf() both use tasks_.
  tasks_ = tasks()->getTaskInfoModelListByStrainer(view_);
  list_->readData(false);
}

Ref<LTableViewCell> TAwardUI::rowOf(int index) {
  const auto& task = *tasks_[size_t(index)];
  KRewardCellInfo info{.background = "gift_list_bg.png",
                       .name = task.getTaskInfo()->getTaskName(),
                       .text = task.getTaskInfo()->getTaskGoal(),
                       .rewards = task.getDropArr(),
                       .current = task.getTaskCurrentValue(),
                       .goal = task.getTaskGoalValue()};
  // The id is copied, since tasks_ may have been replaced by the time the button is pressed.
  if (view_ == ViewAwards) info.claim = {this, [this, id = task.getTaskId()] { claim(id); }};
  return make<KRewardCell>(info);
}

void TAwardUI::claimed(int code) {
  if (code == 0) {
    guideDid({36});
    showClaimable();
  } else if (code != Fields::failed && guideHooks.getGuideSerialNum() > 0)
    KPlayerGuideSystem::shareKPlayerGuideSystem()->setGuideState(0);
}

void TAwardUI::claim(int task) { tasks()->getTaskRewardByTaskId(task, {this, &TAwardUI::claimed}); }

void TAwardUI::showClaimable() {
  const auto first = std::ranges::find_if(tasks_, [](auto& task) { return task->isClaimable(); });
  // Without a claimable task the list stays where it is.
  if (first != tasks_.end()) list_->showRow(int(first - tasks_.begin()));
}
