/*
 * Cuts the flat field list of an answer into tasks with their rewards, and hands out rewards that
 * were claimed.
 */
#include "tasks/task_info.h"

#include "ui/awards.h"

std::vector<TaskGroup> readTasks(const Fields& answer, int from, int width) {
  std::vector<TaskGroup> tasks;
  const auto& texts = answer.texts();
  for (int at = from; answer.has(at + width - 1);) {
    const int rewards = answer.num(at + width - 1), first = at + width;
    // Dividing the fields that remain, instead of multiplying the count, keeps a huge count from
    // overflowing. A bad or cut group ends the reading, and the groups before it are kept.
    if (rewards < 0 || rewards > (answer.count() - first) / YDropNode::Plain) break;
    const int end = first + rewards * YDropNode::Plain;
    tasks.push_back({Fields({texts.begin() + at, texts.begin() + first}),
                     YDropNode::read(Fields({texts.begin() + first, texts.begin() + end}), 0)});
    at = end;
  }
  return tasks;
}

std::vector<eng::Ref<YDropNode>> takeRewards(const Fields& answer, int from, const std::string& title) {
  auto rewards = YDropNode::read(answer, from);
  for (auto& reward : rewards) {
    LAwardAlertView::shareAwardAlertView()->addAlert(reward, title);
    reward->getAwardLogic();
  }
  return rewards;
}
