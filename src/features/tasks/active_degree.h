#pragma once
// How active the player is today and this week. Tasks of the day raise it, and chests open when it reaches their steps.
//
//   auto* degree = TActiveDegreeController::shareTActiveDegreeController();
//   degree->registerNotificationList(this); // activeDegreeNotification() after every change
//
// What can be claimed counts as newsOf("JActivityLayer", "tasks").
#include "engine/scene/stage.h"
#include "support/notifier.h"
#include "support/single.h"
#include "tasks/task_info.h"

class TActiveDegreeDelegate {
public:
  virtual ~TActiveDegreeDelegate() = default;
  virtual void activeDegreeNotification() = 0;
};

struct DegreeChest {
  int step = 0;
  bool isClaimed = true; // as long as the server has said nothing
  bool opensAt(int degree) const { return !isClaimed && step > 0 && degree >= step; }
};

class TActiveDegreeController : public eng::Object, public Notifier<TActiveDegreeDelegate> {
public:
  SINGLETON(TActiveDegreeController)
  enum { DayChests = 3, WeekChest = DayChests, Chests };
  bool init() override;

  int getDayActive() const { return day_; }
  int getWeekActiveDegree() const { return week_; }
  const DegreeChest& getChest(int chest) const { return chests_[size_t(chest)]; }
  bool isClaimable(int chest) const { return getChest(chest).opensAt(chest == WeekChest ? week_ : day_); }
  const TaskList& getTasks() const { return tasks_; }
  int64_t getDayEnd() const { return dayEnd_; }   // by this device's clock; 0 until the server has told it
  int64_t getWeekEnd() const { return weekEnd_; } // also 0 while no week runs
  int getLiveDegreeAndTaskCount() const;          // what can be claimed

  void requestNet170(bool wait = true);
  void claimChest(int chest);
  void claimTask(int id);
  void acceptTask(int id);
  bool taskMoved(int id, int goal, int current); // false when it is none of the day

  void protocolCallback170(bool failed, const Fields& answer);

private:
  YTaskInfoModel* task(int id) const;
  void chestClaimed(int chest, bool failed, const Fields& answer);
  void taskClaimed(bool failed, const Fields& answer);
  void taskAccepted(bool failed, const Fields& answer);
  void watchDay();
  void tell();
  int day_ = 0, week_ = 0;
  std::array<DegreeChest, Chests> chests_;
  TaskList tasks_;
  int64_t dayEnd_ = 0, weekEnd_ = 0;
  eng::Ticker dayWatch_;
};
