#pragma once
#include "player/rewards.h"
#include "ui/table_cell.h"

#include <vector>

class RewardBoard;

// What a row shows of a task, an activity or a letter. Without name or goal it lacks these parts: rows of other kinds
// derive from it and bring their own.
struct KRewardCellInfo {
  std::string background;
  eng::Size size{}; // of the background's picture, unless given
  std::string name{}, text{};
  std::vector<eng::Ref<YDropNode>> rewards{};
  int current = 0, goal = 0; // below 0: that much was reached, and the rewards have been claimed
  eng::Call<void()> claim{}; // makes a button of the state while there is something to take
  std::string state{};       // the picture of another one, such as "message_box_task_accept.png"
};

// A row with a goal, its rewards, and how far the player has come.
class KRewardCell : public LTableViewCell {
public:
  explicit KRewardCell(const KRewardCellInfo& info);
  bool getIsIconClick() const; // the touch that ends now was for an icon, and not for the row

private:
  void addText(const KRewardCellInfo& info);
  void addState(const KRewardCellInfo& info);
  RewardBoard* board_;
};
