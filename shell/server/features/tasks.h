#pragma once
#include "shell/server/features/rewards.h"

namespace server {

// Moves the player's tasks on, and tells him. One line at the command that did it:
//   did(call, "piece strengthened");
// Tasks name what they wait for in the column "deed" of the tables task_info and activity. Instead of a deed they can
// watch a number that the server keeps, such as "level": then the line follows its change, with 0 times.
void did(Call& call, const std::string& deed, int times = 1);
// How often the player has done it in all.
int timesDone(const Player& player, const std::string& deed);
// A feature that waits for deeds hears of each one:
//   static const DeedListener task([](Call& call) { … });
struct DeedListener {
  explicit DeedListener(void (*heard)(Call&));
};

// Puts rewards into a player's mailbox, also when he is away. The letter is a row of task_info with view 6:
//   sendReward(call, player, "600001", {{Reward::Honour, "0", 200}});
void sendReward(Call& call, Player& player, const std::string& letter, const std::vector<Reward>& rewards);

} // namespace server
