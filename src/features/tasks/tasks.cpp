#include "tasks/tasks.h"

#include "engine/io/notices.h"
#include "network/manager.h"
#include "support/systems.h"
#include "ui/awards.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Tasks, YTaskSystem::cleanYTaskSystem);
static const systems::Hook load(systems::Load::Tasks, [] { YTaskSystem::shareYTaskSystem()->requestList(); });

bool YTaskSystem::init() {
  table_ = eng::make<Table<YTaskInfo>>("task_info");
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this, {{9, &YTaskSystem::protocolCallback9},
                                                                           {22, &YTaskSystem::protocolCallback22},
                                                                           {38, &YTaskSystem::protocolCallback38}});
  return true;
}

void YTaskSystem::requestList() { YNetManager::shareYNetManager()->sendDataAndTestTimeout(22); }
void YTaskSystem::getTaskRewardByTaskId(int id) {
  if (table_->find(id)) YNetManager::shareYNetManager()->sendDataAndTestTimeout(38, {id});
}

TaskList YTaskSystem::starTasks(int prefix) const {
  TaskList found;
  for (auto& task : tasks_)
    if (task->getTaskInfo()->getViewLayerType() == ViewStageStars &&
        std::to_string(task->getTaskInfo()->getTaskValue()).starts_with(std::to_string(prefix)))
      found.push_back(task);
  return found;
}

int YTaskSystem::getRewardCount(const TaskList& tasks) {
  return int(std::ranges::count_if(tasks, [](auto& task) { return task->isClaimable(); }));
}

void YTaskSystem::add(eng::Ref<YTaskInfoModel> task) {
  tasks_.insert(task->isClaimable() ? tasks_.begin() : tasks_.end(), std::move(task));
}

// Groups of id, goal, value, and how many rewards follow.
void YTaskSystem::protocolCallback22(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  if (result == 0) {
    tasks_.clear();
    for (int at = 1; answer.has(at + 3);) {
      const int rewards = answer.num(at + 3), end = at + 4 + rewards * YDropNode::Plain;
      if (rewards < 0 || rewards > answer.count() || end > answer.count()) break;
      if (auto* row = table_->find(answer.num(at))) {
        auto task = eng::make<YTaskInfoModel>();
        task->setTaskInfo(row);
        task->setTaskGoalValue(answer.num(at + 1));
        task->setTaskCurrentValue(answer.num(at + 2));
        const auto& texts = answer.texts();
        task->setDropArr(YDropNode::read(Fields({texts.begin() + at + 4, texts.begin() + end}), 0));
        add(std::move(task));
      }
      at = end;
    }
  }
  eng::notices::post("W_Recieve_TaskList_Notification", eng::list({result}));
  listeners_.tell(&YTaskSystemNotification::taskListNotification, result);
}

// The server tells of progress by itself.
void YTaskSystem::protocolCallback9(bool failed, const Fields& answer) {
  constexpr int progress = 0;
  if (failed || answer.num(0) != progress || !answer.has(1)) return;
  for (auto& fields : answer.groups(1, 3)) {
    auto found = std::ranges::find(tasks_, fields.num(0), [](auto& task) { return task->getTaskInfo()->getTaskId(); });
    auto task = found == tasks_.end() ? eng::make<YTaskInfoModel>() : *found;
    const bool moves = found == tasks_.end() || !task->isClaimable();
    if (found == tasks_.end()) task->setTaskInfo(table_->find(fields.num(0)));
    if (!task->getTaskInfo()) continue;
    task->setTaskGoalValue(fields.num(1));
    task->setTaskCurrentValue(fields.num(2));
    if (found == tasks_.end()) add(task);
    else if (moves && task->isClaimable()) std::rotate(tasks_.begin(), found, found + 1);
  }
  listeners_.tell(&YTaskSystemNotification::taskStateRefreshNotification, progress);
}

void YTaskSystem::protocolCallback38(bool failed, const Fields& answer) {
  if (failed) return;
  int result = answer.result();
  const int id = result == 0 ? answer.num(1) : 0;
  std::string title;
  if (result == 0) {
    auto found = std::ranges::find(tasks_, id, [](auto& task) { return task->getTaskInfo()->getTaskId(); });
    if (found == tasks_.end()) result = 1;
    else {
      auto& task = **found;
      title = task.getTaskInfo()->getTaskFinishTitle();
      if (task.getTaskInfo()->getViewLayerType() == ViewStageStars)
        task.setTaskCurrentValue(-std::abs(task.getTaskCurrentValue()));
      else tasks_.erase(found);
    }
  }
  listeners_.tell(&YTaskSystemNotification::getRewardNotification, result, id);
  if (answer.result() != 0) return;
  for (auto& reward : YDropNode::read(answer, 2)) {
    LAwardAlertView::shareAwardAlertView()->addAlert(reward, title);
    reward->getAwardLogic();
  }
}
