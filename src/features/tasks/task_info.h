#pragma once
// What the player can be asked to do, and how far he has come. The same holds for rewards that wait for a day, an hour
// or the mail.
#include "data/table.h"
#include "player/rewards.h"

enum tTaskInfoTabType { // the screen that shows a task
  ViewNowhere,
  ViewLoginRewards,
  ViewFountain,
  ViewActivities,
  ViewAwards = 5,
  ViewMail,
  ViewStageStars,
};

// Of the tables task_info and activity, whose rows come and go.
class YTaskInfo : public eng::Object {
  PROP(bool, IsActivity)
  PROP(int, TaskId)
  PROP(std::string, TaskName)
  PROP(std::string, TaskGoal)
  PROP(std::string, TaskFinishTitle) // over the rewards
  PROP(int, TaskType)                // what has to be done
  PROP(int, ViewLayerType)
  // Of tasks.
  PROP(int, TaskValue) // which stage, hero and so on
  // Of activities.
  PROP(int, TaskValueA)
  PROP(int, TaskValueB)
  PROP(int, SubIndex)         // those with the same one belong together
  PROP(int, ActiveDegreeType) // see active_degree.h
  PROP(std::string, StartTime)
  PROP(std::string, EndTime)
};

#define TASK_COLUMN(Number, Name)                                                                                      \
  void fill(Column<Number>, std::string_view cell) { set##Name(Cell<std::decay_t<decltype(get##Name())>>::read(cell)); }

struct TaskRow : YTaskInfo {
  TASK_COLUMN(0, TaskId)
  TASK_COLUMN(1, TaskName)
  TASK_COLUMN(2, TaskGoal)
  TASK_COLUMN(5, TaskType)
  TASK_COLUMN(8, TaskValue)
  TASK_COLUMN(10, TaskFinishTitle)
  TASK_COLUMN(11, ViewLayerType)
};

struct ActivityRow : YTaskInfo {
  ActivityRow() { setIsActivity(true); }
  TASK_COLUMN(0, TaskId)
  TASK_COLUMN(1, TaskName)
  TASK_COLUMN(4, TaskType)
  TASK_COLUMN(6, StartTime)
  TASK_COLUMN(7, EndTime)
  TASK_COLUMN(8, TaskValueA)
  TASK_COLUMN(10, TaskValueB)
  TASK_COLUMN(11, TaskGoal)
  TASK_COLUMN(16, TaskFinishTitle)
  TASK_COLUMN(17, ActiveDegreeType)
  TASK_COLUMN(21, ViewLayerType)
  TASK_COLUMN(22, SubIndex)
};
#undef TASK_COLUMN

enum TaskState { TaskRunning, TaskFinished, TaskClaimed, TaskOffered }; // of the active degree

class YTaskInfoModel : public eng::Object {
public:
  PROP(eng::Ref<YTaskInfo>, TaskInfo)
  PROP(int, TaskGoalValue)
  PROP(int, TaskCurrentValue) // below 0: claimed at that value
  PROP(std::vector<eng::Ref<YDropNode>>, DropArr)
  PROP(int, TaskFinishCanCount, 1) // how often it can still be done
  PROP(int, TaskTime)              // seconds until it ends,
  PROP(int, AwardTime)             // and until its rewards are gone
  PROP(int, TaskState, TaskRunning)
  int getTaskId() const { return TaskInfo_->getTaskId(); }
  bool isClaimable() const { return TaskCurrentValue_ >= TaskGoalValue_; }
};
using TaskList = std::vector<eng::Ref<YTaskInfoModel>>;

// Answers list tasks in groups of some fields, the last of which tells how many rewards follow. A group that was cut
// off does not count.
struct TaskGroup {
  Fields fields;
  std::vector<eng::Ref<YDropNode>> rewards;
};
std::vector<TaskGroup> readTasks(const Fields& answer, int from, int width);

// Gives the player what an answer brings from one field on, and shows it.
std::vector<eng::Ref<YDropNode>> takeRewards(const Fields& answer, int from, const std::string& title);
