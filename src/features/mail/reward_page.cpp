/*
 * Lists the mail tasks as reward cells and asks for a task's reward when its row is tapped.
 * Construction shows what YTaskSystem already holds, then requests a new list; the notification
 * replaces letters_ and reads the rows again.
 */
#include "mail/reward_page.h"

#include "data/texts.h"
#include "ui/reward_cell.h"
#include "ui/table_view.h"

using namespace eng;

static YTaskSystem* tasks() { return YTaskSystem::shareYTaskSystem(); }

KMailBoxRewardLayer::KMailBoxRewardLayer()
    : letters_(tasks()->getTaskInfoModelListByStrainer(ViewMail)), list_(addList()) {
  list_->setRows([this] { return int(letters_.size()); }, {this, &KMailBoxRewardLayer::rowOf});
  // A tap that landed on a reward's icon must not take the letter.
  list_->setTapped({this, [this](LTableViewCell* row, int index) {
                      if (!as<KRewardCell>(row)->getIsIconClick())
                        tasks()->getTaskRewardByTaskId(letters_[size_t(index)]->getTaskId());
                    }});
  list_->setEmptyNote("B-961");
  tasks()->registerNotificationList(this);
  tasks()->requestList();
}

void KMailBoxRewardLayer::taskListNotification() {
  letters_ = tasks()->getTaskInfoModelListByStrainer(ViewMail);
  list_->readData(false);
}

static std::string timeLeft(const YTaskInfoModel& letter) {
  constexpr int day = 86400;
  // A started day counts as a whole one: 86399 left gives 0 + 1 = 1 day, 86400 gives 2. Letters
  // that aren't activities get a fixed text.
  return letter.getTaskInfo()->getIsActivity() ? words("B-311", letter.getAwardTime() / day + 1) : words("A-172");
}

Ref<LTableViewCell> KMailBoxRewardLayer::rowOf(int index) {
  const auto& letter = *letters_[size_t(index)];
  return make<KRewardCell>(KRewardCellInfo{.background = "gift_list_bg.png",
                                           .name = letter.getTaskInfo()->getTaskName() + timeLeft(letter),
                                           .text = letter.getTaskInfo()->getTaskGoal(),
                                           .rewards = letter.getDropArr(),
                                           .state = "btn_may_recieve.png"});
}
