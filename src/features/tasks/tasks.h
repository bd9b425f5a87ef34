#pragma once
// Everything that the player can claim: tasks, awards, activities, rewards that come by mail, and vigour from friends.
//
//   auto* tasks = YTaskSystem::shareYTaskSystem();
//   tasks->registerNotificationList(this);                         // taskListNotification() after every change
//   rows_ = tasks->getTaskInfoModelListByStrainer(ViewActivities); // in the order in which they are shown
//   tasks->getTaskRewardByTaskId(id);                              // shows and gives the rewards, or tells why not
//
// How many of them wait, buttons and tabs know by themselves: newsOf("JActivityLayer", "awards") of navigation/news.h,
// and also "activities" and "tasks" there; "login rewards", "fountain" and "presents" of "KWelfareLayer"; "rewards" of
// "KMailBoxLayer".
#include "player/boss_report.h"
#include "player/friends.h"
#include "support/notifier.h"
#include "support/single.h"
#include "tasks/task_info.h"

// Vigour that somebody has sent.
struct KPresentVigorInfo {
  std::string userId, userNickName;
  int userLevel = 0;
  int cardSerialNum = 0, cardStrengthLev = 0, cardExp = 0; // of his hero
  std::string timeLine;                                    // when, in seconds of the server's clock
  eng::Ref<KFriendModel> friendModel{};                    // none when he is no friend any more
};

class YTaskSystemNotification {
public:
  virtual ~YTaskSystemNotification() = default;
  virtual void taskListNotification() {}    // which tasks there are, how far they have come, or what was claimed
  virtual void presentListNotification() {} // vigour from friends
  // What the player did to the world boss. The best ten get a second report, with what their rank brings.
  virtual void worldBossReportNotification(ZWorldbossResultInfo* /*own*/, ZWorldbossResultInfo* /*ofRank*/) {}
};

class YTaskSystem : public eng::Object, public Notifier<YTaskSystemNotification> {
public:
  SINGLETON(YTaskSystem)
  bool init() override;

  YTaskInfo* getTaskInfoByTaskId(int id) const;                 // of either table; none when there is no such task
  const TaskList& getCurrentTaskList() const { return tasks_; } // those to be claimed first
  TaskList getTaskInfoModelListByStrainer(tTaskInfoTabType view) const;
  TaskList starTasks(int prefix) const; // of stages whose serials begin so: 1 for all normal ones, 1003 for a chapter
  static int getRewardCount(const TaskList& tasks); // that can be claimed
  int getRewardCountByViewType(tTaskInfoTabType view) const;

  void requestList(bool wait = true);
  // Vigour that does not fit would be lost: that is asked first.
  void getTaskRewardByTaskId(int id, Answer<> told = {}, const char* question = "B-461");

  void requestPresentList(bool wait = true);
  const std::vector<KPresentVigorInfo>& getPresentInfoList() const { return presents_; }
  void requestGetPresent(const KPresentVigorInfo& present, Answer<> told = {});
  void requestGetAllPresents(Answer<> told = {});

  // The first report of an event gives the player what it tells of; later ones only tell it.
  struct BossRewards {
    int code = Fields::failed;
    std::vector<eng::Ref<YDropNode>> rewards{};
  };
  void requestWorldBossReport(Answer<BossRewards> told = {});
  void askAll(); // that this system holds, or waits for

  void protocolCallback9(bool failed, const Fields& answer);
  void protocolCallback22(bool failed, const Fields& answer);
  void protocolCallback120(bool failed, const Fields& answer);
  void protocolCallback76(bool failed, const Fields& answer);
  BossRewards protocolCallback168(bool failed, const Fields& answer);

private:
  struct Progress;
  void replace(bool activities, TaskList tasks);
  void add(eng::Ref<YTaskInfoModel> task);
  void moved(const std::vector<Progress>& all);
  bool moved(const Progress& progress);
  int claimed(int id, bool failed, const Fields& answer);
  int presentTaken(bool failed, const Fields& answer);
  void tellTasks();
  void tellPresents();
  eng::Ref<Table<TaskRow>> table_;
  eng::Ref<Table<ActivityRow>> activities_;
  TaskList tasks_;
  std::vector<KPresentVigorInfo> presents_;
  bool reportIsReady_ = false; // of the world boss, and has not come
};
