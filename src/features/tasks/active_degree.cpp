/*
 * Keeps the day's tasks, the degrees of day and week and the state of the chests as the server
 * tells them. Request 170 brings the whole state and replaces what was here; claiming and
 * accepting change single entries at once, and claiming a task, or a positive code, then asks for
 * 170 again. Changes end in tell(), which updates the news count and the listeners. A ticker
 * watches for the end of day and week and has everything renewed.
 */
#include "tasks/active_degree.h"

#include "data/config.h"
#include "data/texts.h"
#include "navigation/news.h"
#include "network/manager.h"
#include "player/user.h"
#include "support/systems.h"
#include "tasks/tasks.h"
#include "ui/alerts.h"

#include <algorithm>

using Degree = TActiveDegreeController;
static const systems::Hook clean(systems::Clean::Tasks, Degree::cleanTActiveDegreeController);
static const systems::Hook load(systems::Load::Tasks, [] { Degree::shareTActiveDegreeController()->requestNet170(); });

bool Degree::init() {
  const auto stepsOf = [](std::string_view key) { // the keys of a dictionary, in their order
    const auto steps = KBaseConfigInfoList::shareKBaseConfigInfoList()->getDataByKey(key);
    return steps.dict() ? steps.dict()->keys() : std::vector<std::string>();
  };
  const auto day = stepsOf("Lively_Reward_Day"), week = stepsOf("Lively_Reward_Week");
  // Further keys are ignored. If there are fewer than three, the remaining chests keep step 0,
  // with which opensAt() is false at any degree.
  for (size_t i = 0; i < std::min<size_t>(day.size(), DayChests); i++) chests_[i].step = eng::toInt(day[i]);
  if (!week.empty()) chests_[WeekChest].step = eng::toInt(week[0]);
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this, {{170, &Degree::protocolCallback170}});
  return true;
}

int Degree::getLiveDegreeAndTaskCount() const {
  int count = int(std::ranges::count(tasks_, TaskFinished, [](auto& task) { return task->getTaskState(); }));
  // A claimable chest adds 1: two finished tasks and one open chest make 3.
  for (int chest = 0; chest < Chests; chest++) count += isClaimable(chest);
  return count;
}

void Degree::tell() {
  // The count is set before the listeners are told, so a listener that reads it gets the new one.
  setNews("JActivityLayer", "tasks", getLiveDegreeAndTaskCount());
  listeners_.tell(&TActiveDegreeDelegate::activeDegreeNotification);
}

YTaskInfoModel* Degree::task(int id) const {
  const auto found = std::ranges::find(tasks_, id, [](auto& task) { return task->getTaskId(); });
  return found == tasks_.end() ? nullptr : found->get();
}

// How it stands.

void Degree::requestNet170(bool wait) {
  auto* net = YNetManager::shareYNetManager();
  wait ? net->sendDataAndTestTimeout(170) : net->sendDataToGameConnectServer(170);
}

void Degree::protocolCallback170(bool failed, const Fields& answer) {
  enum { Code, Day, FirstChest, Week = 8, WeekClaimed, WeekLeft, DayLeft, Tasks };
  enum { Id, Current, Goal, State, Rewards, Width };
  // On any code but 0 the former state stays as it is.
  if (answer.result(failed, DayLeft) != 0) return;
  day_ = answer.num(Day);
  week_ = answer.num(Week);
  // Each chest takes two fields from FirstChest on, and the second says whether it is claimed:
  // fields 3, 5 and 7, just before Week at 8.
  for (int i = 0; i < DayChests; i++) chests_[size_t(i)].isClaimed = answer.num(FirstChest + 2 * i + 1) != 0;
  chests_[WeekChest].isClaimed = answer.num(WeekClaimed) != 0;
  const int64_t now = KUserInformationModel::deviceTime();
  // The server sends the time left, which becomes an end by the device's clock. At 1000 with 50
  // left for the day and 0 for the week, dayEnd_ is 1050 and weekEnd_ is 0, which watchDay() takes
  // as no week.
  weekEnd_ = answer.num(WeekLeft) > 0 ? now + answer.num(WeekLeft) : 0;
  dayEnd_ = now + std::max(0, answer.num(DayLeft));
  // Started anew with each answer, because the watch stops itself when it finds an end passed.
  watchDay();

  // The list is built anew, so a pointer from task() must not be kept across an answer. Tasks
  // without an entry in the task table are left out.
  tasks_.clear();
  for (auto& [fields, rewards] : readTasks(answer, Tasks, Width))
    if (auto* info = YTaskSystem::shareYTaskSystem()->getTaskInfoByTaskId(fields.num(Id))) {
      auto task = eng::make<YTaskInfoModel>();
      task->setTaskInfo(info);
      task->setTaskCurrentValue(fields.num(Current));
      task->setTaskGoalValue(fields.num(Goal));
      task->setTaskState(fields.num(State));
      task->setDropArr(rewards);
      tasks_.push_back(task);
    }
  tell();
}

// With the next day or week much begins anew, not only here.
void Degree::watchDay() {
  constexpr float often = 15;
  dayWatch_ = eng::Ticker(often, {this, [this](float) {
                                    const int64_t now = KUserInformationModel::deviceTime();
                                    if (now < dayEnd_ && (!weekEnd_ || now < weekEnd_)) return;
                                    dayWatch_.stop(); // until the answer tells the next end
                                    YNetManager::shareYNetManager()->renew();
                                  }});
}

bool Degree::taskMoved(int id, int goal, int current) {
  auto* moved = task(id);
  if (!moved) return false;
  moved->setTaskGoalValue(goal);
  // A task not yet accepted only gets its goal. It still counts as found, so the result is true,
  // but the listeners aren't told.
  if (moved->getTaskState() == TaskOffered) return true;
  moved->setTaskCurrentValue(std::abs(current));
  // A negative count marks a claimed task. With a goal of 5, a count of 3 is running, 5 is
  // finished, and -5 is stored as 5 and claimed.
  moved->setTaskState(current < 0 ? TaskClaimed : current >= goal ? TaskFinished : TaskRunning);
  tell();
  return true;
}

// What the player does.

void Degree::claimChest(int chest) {
  const bool week = chest == WeekChest;
  // The week's chest is sent as 1, 0; a chest of the day with step 40 as 0, 40.
  YNetManager::shareYNetManager()->ask(
      171, {int(week), week ? 0 : getChest(chest).step},
      {this, [=, this](bool failed, const Fields& answer) { chestClaimed(chest, failed, answer); }});
}

void Degree::chestClaimed(int chest, bool failed, const Fields& answer) {
  const int code = answer.result(failed, 2);
  // A positive code fetches the state again, as the one shown here may be out of date. Only 0 goes
  // on to mark the chest and take the rewards.
  if (code > 0) requestNet170(false);
  if (code != 0) return;
  chests_[size_t(chest)].isClaimed = true;
  takeRewards(answer, 3, words("B-545"));
  tell();
}

void Degree::claimTask(int id) {
  if (auto* claimed = task(id))
    YNetManager::shareYNetManager()->ask(172, {id, claimed->getTaskInfo()->getActiveDegreeType()},
                                         {this, &Degree::taskClaimed});
}

// Of a chain the next task comes with the answer; all about it, and the new degree, with the one after.
void Degree::taskClaimed(bool failed, const Fields& answer) {
  enum { Code, Unused, Id, HasNext, Next };
  constexpr int nextWidth = 4;
  const int code = answer.result(failed, HasNext);
  if (code == Fields::failed) return;
  if (code == 0) {
    if (auto* claimed = task(answer.num(Id))) claimed->setTaskState(TaskClaimed);
    // The rewards follow the next task if there is one: they begin at field 8 with it and at field
    // 4 without.
    for (auto& reward : takeRewards(answer, Next + (answer.flag(HasNext) ? nextWidth : 0), words("B-545")))
      if (reward->getDropType() == DropActiveDegree) {
        // Added here already, so that chests can open before the answer to 170 arrives and sets
        // both degrees afresh.
        day_ += reward->getDropThingCount();
        week_ += reward->getDropThingCount();
      }
    tell();
  }
  // Also reached when the server refused the claim, but not when the request itself failed.
  requestNet170(false);
}

void Degree::acceptTask(int id) { YNetManager::shareYNetManager()->ask(173, {id}, {this, &Degree::taskAccepted}); }

void Degree::taskAccepted(bool failed, const Fields& answer) {
  enum { Code, Id, Current, Goal, State };
  const int code = answer.result(failed, State);
  auto* accepted = task(answer.num(Id));
  if (code > 0) requestNet170(false);
  // The task may have left the list while the request was under way; then there is nothing to
  // update.
  if (code != 0 || !accepted) return;
  accepted->setTaskCurrentValue(answer.num(Current));
  accepted->setTaskGoalValue(answer.num(Goal));
  accepted->setTaskState(answer.num(State));
  tell();
}
