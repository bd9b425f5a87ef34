// What the player is asked to do, and what he gets for it.
#include "shell/server/features/rewards.h"
#include "shell/server/tables.h"

namespace server {

// Stars of all stages of a chapter.
static int starsOf(const Player& player, int chapter) {
  int stars = 0;
  for (int stage = chapter + 1; stage < chapter + 100; stage++)
    stars += player.numberOf("stage-stars", std::to_string(stage));
  return stars;
}

// "1:2000 2:15" in the table: kind and amount of each reward.
static std::vector<Reward> rewardsOf(const Row& task) {
  std::vector<Reward> rewards;
  for (auto& entry : split(task.text("rewards"), ' ')) {
    const Fields parts = split(entry, ':');
    rewards.push_back({Reward::Kind(std::stoi(parts.at(0))), "0", std::stoi(parts.at(1))});
  }
  return rewards;
}

static Fields list(Call& call) {
  Fields answer = call.file("22");
  for (auto& [id, task] : table("task_info")) {
    const auto rewards = rewardsOf(task);
    int stars = starsOf(*call.player, task.number("value"));
    if (call.player->numberOf("claimed-tasks", id)) stars = -task.number("stars");
    answer.insert(answer.end(), {id, task.text("stars"), std::to_string(stars), std::to_string(rewards.size())});
    append(answer, rewards, false);
  }
  return answer;
}

static Fields claim(Call& call) {
  const std::string id = call.field(0);
  const Row* task = findRow("task_info", id);
  if (!task || call.player->numberOf("claimed-tasks", id) ||
      starsOf(*call.player, task->number("value")) < task->number("stars"))
    return {"1"};
  const auto rewards = rewardsOf(*task);
  call.player->setNumberOf("claimed-tasks", id, 1);
  give(call, rewards);
  Fields answer = {"0", id};
  append(answer, rewards, false);
  return answer;
}

const Commands taskCommands = {{22, list}, {38, claim}};

} // namespace server
