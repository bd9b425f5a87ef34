// What tasks and letters bring, with its answer lost.
#include "player/lost_answers.h"
#include "tasks/active_degree.h"
#include "tasks/tasks.h"

static auto* degree() { return TActiveDegreeController::shareTActiveDegreeController(); }
static auto* tasks() { return YTaskSystem::shareYTaskSystem(); }

TEST_P(LostAnswers, OfTasks) {
  const auto standing = [] {
    std::string all = eng::fmt("degree %d %d, claimable %d\n", degree()->getDayActive(),
                               degree()->getWeekActiveDegree(), degree()->getLiveDegreeAndTaskCount());
    for (auto& task : degree()->getTasks()) all += eng::fmt("%d: %d\n", task->getTaskId(), task->getTaskState());
    for (auto& task : tasks()->getCurrentTaskList())
      all += eng::fmt("%d: %d\n", task->getTaskId(), task->getTaskCurrentValue());
    return all;
  };
  ASSERT_TRUE(upToDate());
  server->control("set today-degree 30");
  server->control("set vigour 10; 105");
  server->control("set letters 600202; 5:130004:1");
  server->control(eng::fmt("set vigour-presents 900001; %d", KUserInformationModel::deviceTime()));
  tasks()->requestList();
  degree()->requestNet170();
  const auto claim = [](int task) { return [=] { tasks()->getTaskRewardByTaskId(task); }; };
  showsWhatIsTrue({{"an award", claim(500101)},
                   {"a letter", claim(600202)},
                   {"a login reward", claim(100101)},
                   {"vigour from a friend", [] { tasks()->requestGetAllPresents(); }},
                   {"a task of the day", [] { degree()->claimTask(301001); }},
                   {"a chest", [] { degree()->claimChest(0); }}},
                  standing);
}
