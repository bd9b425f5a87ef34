#pragma once
// Tasks that the server has set the player, and how far he has come.
#include "data/table.h"
#include "player/rewards.h"
#include "support/notifier.h"
#include "support/single.h"

enum tTaskInfoTabType { ViewStageStars = 7 }; // the screen that shows a task

class YTaskInfo : public eng::Object {
  CELL(0, int, TaskId)
  CELL(1, std::string, TaskName)
  CELL(2, std::string, TaskGoal)
  CELL(8, int, TaskValue)                // which stage, hero and so on
  CELL(10, std::string, TaskFinishTitle) // over the rewards
  CELL(11, int, ViewLayerType)
};

class YTaskInfoModel : public eng::Object {
public:
  PROP(eng::Ref<YTaskInfo>, TaskInfo)
  PROP(int, TaskGoalValue)
  PROP(int, TaskCurrentValue) // below 0: claimed at that value
  PROP(std::vector<eng::Ref<YDropNode>>, DropArr)
  bool isClaimable() const { return TaskCurrentValue_ >= TaskGoalValue_; }
};
using TaskList = std::vector<eng::Ref<YTaskInfoModel>>;

class YTaskSystemNotification {
public:
  virtual ~YTaskSystemNotification() = default;
  virtual void getRewardNotification(int /*code*/, int /*taskId*/) {}
  virtual void taskListNotification(int /*code*/) {}
  virtual void taskStateRefreshNotification(int /*type*/) {}
};

class YTaskSystem : public eng::Object, public Notifier<YTaskSystemNotification> {
public:
  SINGLETON(YTaskSystem)
  bool init() override;
  void requestList(); // of tasks
  void getTaskRewardByTaskId(int id);

  const TaskList& getCurrentTaskList() const { return tasks_; } // those to be claimed first
  TaskList starTasks(int prefix) const; // of stages whose serials begin so: 1 for all normal ones, 1003 for a chapter
  static int getRewardCount(const TaskList& tasks); // that can be claimed

  void protocolCallback9(bool failed, const Fields& answer);
  void protocolCallback22(bool failed, const Fields& answer);
  void protocolCallback38(bool failed, const Fields& answer);

private:
  void add(eng::Ref<YTaskInfoModel> task);
  eng::Ref<Table<YTaskInfo>> table_;
  TaskList tasks_;
};
