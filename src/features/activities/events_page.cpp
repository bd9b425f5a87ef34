// What goes on for some days only. Tasks that belong together stand below one head, those to be claimed first.
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/draw/sheet.h"
#include "navigation/content_page.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "support/text.h"
#include "tasks/tasks.h"
#include "ui/labels.h"
#include "ui/reward_cell.h"
#include "ui/table_view.h"

#include <algorithm>

using namespace eng;

namespace {

YTaskSystem* tasks() { return YTaskSystem::shareYTaskSystem(); }

// Only the part before the blank is split. resize pads a short date with empty parts, so that the
// three reads stay within the list.
std::string periodOf(const YTaskInfo& event) { // its times begin with year-month-day
  const auto date = [](const std::string& time) {
    auto parts = KCommonFunction::getArrformStringBySymbol(time.substr(0, time.find(' ')), "-");
    parts.resize(3);
    return std::array{toInt(parts[0]), toInt(parts[1]), toInt(parts[2])};
  };
  const auto [year, month, day] = date(event.getStartTime());
  const auto [lastYear, lastMonth, lastDay] = date(event.getEndTime());
  // An event that ends in a later year, or whose start has year 0, gets the text without dates,
  // since the other one names only days and months.
  return lastYear > year || !year ? words("B-302") : words("B-301", day, month, lastDay, lastMonth);
}

class Head : public LTableViewCell {
public:
  explicit Head(const YTaskInfo& event) {
    setLooks(0);
    setSize(DS(278, 62));
    auto* ground = put(this, picture("cell_background.png"), {.at = DP(135, 30)});
    put(ground, fitted(event.getTaskName(), D(13), DS(240, 18), {.color = {255, 215, 0}}),
        {.at = DP(12, 38), .anchor = {0, .5f}});
    put(ground, fitted(periodOf(event), D(10), DS(240, 14), {.color = {255, 140, 0}}),
        {.at = DP(12, 16), .anchor = {0, .5f}});
  }
};

// rows_ is one flat list of heads and tasks, and the table reads it through the two callbacks set
// in the constructor. collect rebuilds it from the task system, at first with what is already
// known and again whenever the task list reports a change.
class JTimeActivity : public RMessageContentBaseLayer, public YTaskSystemNotification {
public:
  JTimeActivity() : list_(addList()) {
    list_->setRows({this, [this] { return int(rows_.size()); }},
                   {this, [this](int index) {
                      const auto& [task, isHead] = rows_[size_t(index)];
                      return isHead ? Ref<LTableViewCell>(make<Head>(*task->getTaskInfo())) : rowOf(*task);
                    }});
    collect();
    tasks()->registerNotificationList(this);
    tasks()->requestList();
  }

  void onEnter() override {
    RMessageContentBaseLayer::onEnter();
    showClaimable();
  }

private:
  Ref<LTableViewCell> rowOf(const YTaskInfoModel& task) {
    // A negative count gets a text without a number. The id is copied for the claim, so the button
    // does not depend on a row that collect may have replaced.
    const int times = task.getTaskFinishCanCount(), id = task.getTaskId();
    return make<KRewardCell>(
        KRewardCellInfo{.background = "gift_list_bg.png",
                        .name = task.getTaskInfo()->getTaskGoal(),
                        .text = times < 0 ? words("B-303") : words("B-304", times),
                        .rewards = task.getDropArr(),
                        .current = task.getTaskCurrentValue(),
                        .goal = task.getTaskGoalValue(),
                        .claim = {this, [this, id] {
                                    tasks()->getTaskRewardByTaskId(id, {this, &JTimeActivity::claimed});
                                  }}});
  }

  void claimed(int code) {
    if (code != 0) return;
    tasks()->requestList(false); // tells how often it can be done again
    showClaimable();
  }

  // Below the head of its event.
  void showClaimable() {
    // Heads carry a task too and have to be skipped. Claimable tasks come first in their group, so
    // the first one found is right below its head: found at 5, row 4 is shown. If there is none,
    // the list stays where it is.
    const auto first = std::ranges::find_if(rows_, [](auto& row) { return !row.isHead && row.task->isClaimable(); });
    if (first != rows_.end()) list_->showRow(int(first - rows_.begin()) - 1);
  }

  void taskListNotification() override {
    collect();
    list_->readData(false);
  }

  void collect() {
    rows_.clear();
    auto left = tasks()->getTaskInfoModelListByStrainer(ViewActivities);
    while (!left.empty()) {
      const int event = left[0]->getTaskInfo()->getSubIndex();
      // Each round gathers the tasks of the first one's event at the front and keeps the order of
      // the rest. Events 7, 9, 7 become a head with two tasks, then a head with one.
      const auto others = std::stable_partition(
          left.begin(), left.end(), [event](auto& task) { return task->getTaskInfo()->getSubIndex() == event; });
      // Sorts within this event only, so it has to follow the grouping and end at others.
      std::stable_partition(left.begin(), others, [](auto& task) { return task->isClaimable(); });
      rows_.push_back({left[0], true});
      for (auto task = left.begin(); task != others; ++task) rows_.push_back({*task, false});
      // The group holds at least left[0], so the list shrinks in each round and the loop ends.
      left.erase(left.begin(), others);
    }
  }

  struct Row {
    Ref<YTaskInfoModel> task;
    bool isHead;
  };
  const Sheet sheet_{"award_detail.plist"};
  std::vector<Row> rows_;
  LTableView* list_;
};
const screens::Row row("JTimeActivity", [] { return make<JTimeActivity>(); });

} // namespace
