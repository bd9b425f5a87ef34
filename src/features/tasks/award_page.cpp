#include "tasks/award_page.h"

#include "data/texts.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/vigor.h"
#include "ui/alerts.h"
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
  tasks()->registerNotificationList(this);
  tasks()->requestList();
}

void TAwardUI::onEnter() {
  RMessageContentBaseLayer::onEnter();
  showClaimable();
}

void TAwardUI::taskListNotification() {
  tasks_ = tasks()->getTaskInfoModelListByStrainer(view_);
  list_->readData(false);
}

Ref<LTableViewCell> TAwardUI::rowOf(int index) {
  const auto& task = *tasks_[size_t(index)];
  return make<KRewardCell>(KRewardCellInfo{.background = "gift_list_bg.png",
                                           .name = task.getTaskInfo()->getTaskName(),
                                           .text = task.getTaskInfo()->getTaskGoal(),
                                           .rewards = task.getDropArr(),
                                           .current = task.getTaskCurrentValue(),
                                           .goal = task.getTaskGoalValue(),
                                           .claim = {this, [this, task = task.getTaskInfo()] { claim(*task); }}});
}

void TAwardUI::claimed(int code) {
  if (code == 0) {
    guideDid({36});
    showClaimable();
  } else if (code != Fields::failed && guideHooks.getGuideSerialNum() > 0)
    KPlayerGuideSystem::shareKPlayerGuideSystem()->setGuideState(0);
}

// Vigour that does not fit would be lost.
void TAwardUI::claim(const YTaskInfo& task) {
  const auto take = [this, id = task.getTaskId()] { tasks()->getTaskRewardByTaskId(id, {this, &TAwardUI::claimed}); };
  constexpr int vigourReward = 10;
  if (task.getTaskRewardType() != vigourReward) return take();
  const auto* vigour = KVigorSystem::shareKVigorSystem();
  const int now = vigour->getVigor(), limit = vigour->getVigorMaxLimit();
  if (now >= limit) alert("B-045");
  else ask(words("B-461", now, now * 100 / limit), {this, take});
}

void TAwardUI::showClaimable() {
  const auto first = std::ranges::find_if(tasks_, [](auto& task) { return task->isClaimable(); });
  if (first != tasks_.end()) list_->showRow(int(first - tasks_.begin()));
}
