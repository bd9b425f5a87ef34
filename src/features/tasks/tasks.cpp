/*
 * Keeps the player's tasks, activities and gifts of vigour in step with the server. Whole lists
 * replace what is held, while single messages move one task or start an action elsewhere. Both
 * kinds of entry share one list, told apart by getIsActivity, and each change to it ends in
 * tellTasks, which renews the news counts and then the listeners. Claims go through the network
 * manager, and their answers change the list before the caller hears the code.
 */
#include "tasks/tasks.h"

#include "data/texts.h"
#include "engine/io/notices.h"
#include "navigation/news.h"
#include "network/manager.h"
#include "player/user.h"
#include "player/vigor.h"
#include "support/systems.h"
#include "tasks/active_degree.h"
#include "tasks/recharge.h"
#include "ui/alerts.h"
#include "ui/awards.h"

#include <algorithm>

// These hooks tie the system to the common clean-up and loading steps, so no other code has to
// call it by name for them.
static const systems::Hook clean(systems::Clean::Tasks, YTaskSystem::cleanYTaskSystem);
static const systems::Hook load(systems::Load::Tasks, [] { YTaskSystem::shareYTaskSystem()->askAll(); });
static const systems::Hook loadPresents(systems::Load::Presents,
                                        [] { YTaskSystem::shareYTaskSystem()->requestPresentList(); });

static void send(int command, bool wait) {
  auto* net = YNetManager::shareYNetManager();
  // Waiting uses the call that tests for a timeout; the silent form is for refreshes that the
  // player did not ask for.
  wait ? net->sendDataAndTestTimeout(command) : net->sendDataToGameConnectServer(command);
}

bool YTaskSystem::init() {
  table_ = eng::make<Table<TaskRow>>("task_info");
  activities_ = eng::make<Table<ActivityRow>>("activity");
  // Only answers that can come unasked or for a whole list are bound here. Claims, gifts taken and
  // the boss report pass their handler along with the request.
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this, {{9, &YTaskSystem::protocolCallback9},
                                                                           {22, &YTaskSystem::protocolCallback22},
                                                                           {76, &YTaskSystem::protocolCallback76},
                                                                           {120, &YTaskSystem::protocolCallback120}});
  return true;
}

// What there is.

YTaskInfo* YTaskSystem::getTaskInfoByTaskId(int id) const {
  // Tasks are searched first, so an id found in both tables means the task. The result is null
  // when neither has it.
  if (auto* task = table_->find(id)) return task;
  return activities_->find(id);
}

template <class Fits> static TaskList filtered(const TaskList& tasks, Fits fits) {
  TaskList found;
  std::ranges::copy_if(tasks, std::back_inserter(found), [&](auto& task) { return fits(*task->getTaskInfo()); });
  return found;
}

TaskList YTaskSystem::getTaskInfoModelListByStrainer(tTaskInfoTabType view) const {
  return filtered(tasks_, [=](const YTaskInfo& task) { return task.getViewLayerType() == view; });
}

TaskList YTaskSystem::starTasks(int prefix) const {
  return filtered(tasks_, [=](const YTaskInfo& task) {
    // Compares decimal digits from the left: prefix 12 takes the values 12, 125 and 1203, but not
    // 312.
    return task.getViewLayerType() == ViewStageStars &&
           std::to_string(task.getTaskValue()).starts_with(std::to_string(prefix));
  });
}

int YTaskSystem::getRewardCount(const TaskList& tasks) {
  // Claimed tasks need no check of their own: their current value is negative and so lies below
  // any goal of 0 or more.
  return int(std::ranges::count_if(tasks, [](auto& task) { return task->isClaimable(); }));
}
int YTaskSystem::getRewardCountByViewType(tTaskInfoTabType view) const {
  return getRewardCount(getTaskInfoModelListByStrainer(view));
}

void YTaskSystem::tellTasks() {
  // The counts are set before the listeners are told, so that a page which redraws finds them up
  // to date.
  setNews("JActivityLayer", "activities", getRewardCountByViewType(ViewActivities));
  setNews("JActivityLayer", "awards", getRewardCountByViewType(ViewAwards));
  setNews("KWelfareLayer", "login rewards", getRewardCountByViewType(ViewLoginRewards));
  setNews("KWelfareLayer", "fountain", getRewardCountByViewType(ViewFountain));
  setNews("KMailBoxLayer", "rewards", getRewardCountByViewType(ViewMail));
  listeners_.tell(&YTaskSystemNotification::taskListNotification);
}

// The lists.

void YTaskSystem::requestList(bool wait) {
  // Command 22 brings the tasks and 120 the activities. Each answer replaces only its own kind, so
  // they may arrive in either order.
  for (int command : {22, 120}) send(command, wait);
}

// Login rewards and awards keep the order of their table; of all others, those to be claimed come first.
static bool comesFirst(const YTaskInfoModel& task) {
  const int view = task.getTaskInfo()->getViewLayerType();
  return task.isClaimable() && view != ViewLoginRewards && view != ViewAwards;
}

void YTaskSystem::add(eng::Ref<YTaskInfoModel> task) {
  // Claimable tasks are put in front one by one, so among themselves they end up in reverse order
  // of arrival.
  tasks_.insert(comesFirst(*task) ? tasks_.begin() : tasks_.end(), std::move(task));
}

void YTaskSystem::replace(bool activities, TaskList tasks) {
  // Only one kind is removed, because the answer at hand says nothing of the other. An empty list
  // therefore clears that kind.
  std::erase_if(tasks_, [=](auto& task) { return task->getTaskInfo()->getIsActivity() == activities; });
  for (auto& task : tasks) add(task);
  tellTasks();
}

static eng::Ref<YTaskInfoModel> newTask(YTaskInfo* info, int goal, int current) {
  auto task = eng::make<YTaskInfoModel>();
  task->setTaskInfo(info);
  task->setTaskGoalValue(goal);
  task->setTaskCurrentValue(current);
  return task;
}

void YTaskSystem::protocolCallback22(bool failed, const Fields& answer) {
  enum { Id, Goal, Current, Rewards, Width };
  const int result = answer.result(failed);
  if (result == 0) {
    TaskList tasks;
    // Field 0 is the result, so the groups start at 1. An id that neither table knows is skipped,
    // since a model without its info would break the filters and the sorting.
    for (auto& [fields, rewards] : readTasks(answer, 1, Width))
      if (auto* info = getTaskInfoByTaskId(fields.num(Id))) {
        tasks.push_back(newTask(info, fields.num(Goal), fields.num(Current)));
        tasks.back()->setDropArr(rewards);
      }
    replace(false, std::move(tasks));
  }
  // Posted after a failure as well, with the code, so that whoever waits for the list is not left
  // waiting.
  eng::notices::post("W_Recieve_TaskList_Notification", eng::list({result}));
}

void YTaskSystem::protocolCallback120(bool failed, const Fields& answer) {
  enum { Id, TaskTime, AwardTime, Goal, Current, CanFinish, Rewards, Width };
  // On an error the activities held so far stay as they are.
  if (answer.result(failed) != 0) return;
  TaskList tasks;
  for (auto& [fields, rewards] : readTasks(answer, 1, Width))
    if (auto* info = getTaskInfoByTaskId(fields.num(Id))) {
      auto task = newTask(info, fields.num(Goal), fields.num(Current));
      task->setTaskTime(fields.num(TaskTime));
      task->setAwardTime(fields.num(AwardTime));
      task->setTaskFinishCanCount(fields.num(CanFinish));
      task->setDropArr(rewards);
      tasks.push_back(task);
    }
  replace(true, std::move(tasks));
}

// What the server tells by itself.

struct YTaskSystem::Progress {
  int id, goal, current;
  // Zero stands for a time that was not sent, as in the shorter groups for tasks; it must not
  // overwrite a known one.
  int taskTime = 0, awardTime = 0;
};

void YTaskSystem::protocolCallback9(bool failed, const Fields& answer) {
  enum { Tasks, Awards, Recharged, Activities, SpeakAgain = 5, LogInAgain, BossReport, GuildMail };
  if (failed || !answer.has(0)) return;
  switch (answer.num(0)) {
  case Tasks: {
    std::vector<Progress> all;
    for (auto& task : answer.groups(1, 3)) all.push_back({task.num(0), task.num(1), task.num(2)});
    return moved(all);
  }
  case Activities: {
    std::vector<Progress> all;
    for (auto& task : answer.groups(1, 5))
      all.push_back({task.num(0), task.num(3), task.num(4), task.num(1), task.num(2)});
    return moved(all);
  }
  case Awards:
    // Before the login is complete these awards are not shown.
    if (KUserInformationModel::shareKUserInformationModel()->getIsLogin())
      LAwardAlertView::shareAwardAlertView()->initWithAlertList(answer.rest(1), true);
    return;
  case Recharged: return recharged(answer.rest(1));
  case SpeakAgain: // the chat tells the player, at once or when he opens it
    KUserInformationModel::shareKUserInformationModel()->setIsOpeningSpeakLock(true);
    return eng::notices::post("may speak again");
  case LogInAgain: return YNetManager::shareYNetManager()->refreshLogin();
  // The flag stays set until a report has been read, so that askAll can ask again if this request
  // fails.
  case BossReport: reportIsReady_ = true; return requestWorldBossReport();
  case GuildMail: return eng::notices::post("GuildMessageGetCountNotify"); // one more has come
  default: return;
  }
}

void YTaskSystem::moved(const std::vector<Progress>& all) {
  bool isNew = false;
  // The call stands on the right of |=, which does not stop early, so every entry is applied. The
  // list is then asked for once, however many entries need it.
  for (auto& one : all) isNew |= moved(one);
  tellTasks();
  if (isNew) requestList(false);
}

// Whether something has come of which only the list tells all: the rewards, or a second letter of the same kind.
bool YTaskSystem::moved(const Progress& now) {
  // The active degree gets the first look, and what it takes as its own never enters this list.
  if (TActiveDegreeController::shareTActiveDegreeController()->taskMoved(now.id, now.goal, now.current)) return false;
  auto* info = getTaskInfoByTaskId(now.id);
  // ViewNowhere is 0, so a task that no screen shows is dropped here.
  if (!info || !info->getViewLayerType()) return false;
  const auto found = std::ranges::find(tasks_, now.id, [](auto& task) { return task->getTaskId(); });
  if (found == tasks_.end()) {
    // The new entry has no rewards yet; returning true makes the caller fetch the list that brings
    // them.
    add(newTask(info, now.goal, now.current));
    return true;
  }
  auto& task = **found;
  // Has to be read before the new values are set, or the change to claimable could not be seen.
  const bool before = task.isClaimable();
  task.setTaskGoalValue(now.goal);
  task.setTaskCurrentValue(now.current);
  if (now.taskTime) task.setTaskTime(now.taskTime);
  if (now.awardTime) task.setAwardTime(now.awardTime);
  // Moves a task that has just become claimable to the front and keeps the order of the rest: a,
  // b, c, d with c found becomes c, a, b, d.
  if (!before && comesFirst(task)) std::rotate(tasks_.begin(), found, found + 1);
  return info->getViewLayerType() == ViewMail;
}

// Rewards.

void YTaskSystem::getTaskRewardByTaskId(int id, Answer<> told, const char* question) {
  const auto* info = getTaskInfoByTaskId(id);
  if (!info) return;
  // The id is captured instead of the task, because the list may be replaced before the player
  // answers or the server does. The caller gets the code that claimed returns.
  const auto take = [this, id, told, command = info->getIsActivity() ? 121 : 38] {
    YNetManager::shareYNetManager()->ask(
        command, {id}, {this, [=, this](bool failed, const Fields& answer) { told(claimed(id, failed, answer)); }});
  };
  const auto task = std::ranges::find(tasks_, id, &YTaskInfoModel::getTaskId);
  // Only rewards with vigour need the question, since part of it could be lost at the limit. A
  // task that is not in the list is still sent, and the server decides.
  if (task == tasks_.end() || !std::ranges::count((*task)->getDropArr(), DropVigor, &YDropNode::getDropType))
    return take();
  const auto* vigour = KVigorSystem::shareKVigorSystem();
  const int now = vigour->getVigor(), limit = vigour->getVigorMaxLimit();
  // At the limit no request goes out, and told is not called. Otherwise the question names the
  // current vigour and its share, such as 45 of 60 as 75 percent.
  if (now >= limit) alert("B-045");
  else ask(words(question, now, int(int64_t(now) * 100 / limit)), {this, take});
}

int YTaskSystem::claimed(int id, bool failed, const Fields& answer) {
  const int code = answer.result(failed, 1);
  const bool activity = getTaskInfoByTaskId(id)->getIsActivity();
  if (code != 0) {
    enum { NotNow = 1, Full };
    // For tasks code 2 means that vigour is full and gets the same alert as the check before the
    // request. For activities it goes through the general refusals.
    if (code == Full && !activity) alert("B-045");
    else refused(code, {activity ? "B-305" : "B-031", "B-306", "B-031"});
    // A refusal by the server suggests that the list here is out of date. After a failed
    // connection a new request would hardly fare better.
    if (code != Fields::failed) requestList(false);
    return code;
  }
  const auto task = std::ranges::find(tasks_, id, [](auto& task) { return task->getTaskId(); });
  const auto* info = getTaskInfoByTaskId(id);
  if (task != tasks_.end()) {
    // Letters vanish once taken, other tasks stay and are marked by a negative value: 5 becomes
    // -5, and 0 becomes -1, as a zero would not show the claim.
    if (info->getViewLayerType() == ViewMail) tasks_.erase(task);
    else (*task)->setTaskCurrentValue(-std::max(1, std::abs((*task)->getTaskCurrentValue())));
  }
  // The rewards start at field 2. They are given before tellTasks, so listeners that redraw see
  // what the player now has.
  takeRewards(answer, 2, info->getTaskFinishTitle());
  tellTasks();
  if (info->getViewLayerType() == ViewMail) requestList(false); // which of several letters of a kind are left
  return code;
}

// Vigour from friends.

void YTaskSystem::requestPresentList(bool wait) { send(76, wait); }

void YTaskSystem::tellPresents() {
  // Gifts that may no longer be taken today or at present raise no news, though they stay in the
  // list.
  const bool mayTake = KUserInformationModel::shareKUserInformationModel()->getCanGetVigorCount() > 0;
  setNews("KWelfareLayer", "presents", mayTake ? int(presents_.size()) : 0);
  listeners_.tell(&YTaskSystemNotification::presentListNotification);
}

void YTaskSystem::protocolCallback76(bool failed, const Fields& answer) {
  if (answer.result(failed, 1) != 0) return;
  KUserInformationModel::shareKUserInformationModel()->setCanGetVigorCount(answer.num(1));
  presents_.clear();
  for (auto& present : answer.groups(2, 7)) {
    auto* friends = KFriendConnectionServer::shareKFriendConnectionServer();
    // The giver is sought in one friend list and then in the other. He may be in neither, so the
    // stored reference can be null and its users must check it.
    auto* giver = KFriendConnectionServer::getFriendInfoByUID(friends->getXKFriendList(), present.text(0));
    if (!giver) giver = KFriendConnectionServer::getFriendInfoByUID(friends->getFriendList(), present.text(0));
    presents_.push_back({present.text(0), present.text(1), present.num(2), present.num(3), present.num(4),
                         present.num(5), present.text(6), eng::Ref(giver)});
  }
  tellPresents();
}

void YTaskSystem::requestGetPresent(const KPresentVigorInfo& present, Answer<> told) {
  // Sender and time stamp together pick out one gift, as the same friend can send several.
  YNetManager::shareYNetManager()->ask(79, {present.userId, present.timeLine}, this, &YTaskSystem::presentTaken, told);
}
void YTaskSystem::requestGetAllPresents(Answer<> told) {
  // Two zeros in place of sender and time ask for all gifts at once; the answer is handled like
  // that for one.
  YNetManager::shareYNetManager()->ask(79, {0, 0}, this, &YTaskSystem::presentTaken, told);
}

int YTaskSystem::presentTaken(bool failed, const Fields& answer) {
  const int code = answer.result(failed, 2);
  if (code == 0) {
    // Both values are taken from the answer as they are and not added up here, so a repeated
    // answer does no harm.
    KUserInformationModel::shareKUserInformationModel()->setCanGetVigorCount(answer.num(1));
    KVigorSystem::shareKVigorSystem()->setVigor(answer.num(2));
  }
  // The list is fetched again after a refusal too, as the gift may be gone. presents_ itself
  // changes only when that answer comes.
  if (code != Fields::failed) requestPresentList(false);
  return code;
}

// The world boss.

void YTaskSystem::askAll() {
  requestList();
  if (reportIsReady_) requestWorldBossReport();
}

void YTaskSystem::requestWorldBossReport(Answer<BossRewards> told) {
  YNetManager::shareYNetManager()->ask(168, {}, this, &YTaskSystem::protocolCallback168, told);
}

// A report begins with four numbers before its rewards. One that was taken before has only one, as its length shows.
YTaskSystem::BossRewards YTaskSystem::protocolCallback168(bool failed, const Fields& answer) {
  enum { Code, Rank, Attacks, Damage, OwnRewards, Rewards };
  constexpr int bestRanks = 10, takenBefore = 2;
  if (answer.result(failed, 1) != 0) return {answer.result(failed, 1)};
  reportIsReady_ = false;
  // Code and one number come before the rewards here, so any number of whole rewards leaves a
  // remainder of 2. Listeners are not told, and the caller alone gets the rewards.
  if (answer.count() % YDropNode::Plain == takenBefore) return {0, YDropNode::read(answer, takenBefore)};
  if (!answer.has(OwnRewards)) return {};
  KUserInformationModel::shareKUserInformationModel()->requestUserInformation(false); // what he has with the rewards
  eng::Ref<ZWorldbossResultInfo> reports[2];
  // Both reports repeat the same rank, attacks and damage, and differ only in the rewards sorted
  // into them below.
  for (auto& report : reports) {
    report = eng::make<ZWorldbossResultInfo>();
    report->setCurrentRank(answer.num(Rank));
    report->setAttackTimes(answer.num(Attacks));
    report->setTotalDamage(answer.num(Damage));
  }
  int left = answer.num(OwnRewards);
  const auto rewards = YDropNode::read(answer, Rewards);
  for (auto& reward : rewards) {
    // The first OwnRewards entries go to the first report and the rest to the second: with 2 of 5,
    // entries 0 and 1, then 2 to 4.
    auto& report = *reports[left-- > 0 ? 0 : 1];
    if (reward->getDropType() == DropCoin) {
      report.setGlod(reward->getDropThingCount());
      continue;
    }
    // The array is copied, extended and set again, because adding to the copy alone would not
    // change the report.
    auto things = report.getDropArray();
    things.push_back(reward);
    report.setDropArray(things);
  }
  // The second report goes only to ranks 1 to 10; others get null, so listeners must check it. The
  // pointers are lent, as the references here end with this method.
  listeners_.tell(&YTaskSystemNotification::worldBossReportNotification, reports[0].get(),
                  answer.num(Rank) <= bestRanks ? reports[1].get() : nullptr);
  return {0, rewards};
}
