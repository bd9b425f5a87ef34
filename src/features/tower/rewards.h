#pragma once
// What the tower has given, below each other: beside the menu after a floor, and after a jump.
#include "battle/view/balance_menu.h"
#include "player/rewards.h"

class TPushTowerAwardView : public FloorRewards {
public:
  explicit TPushTowerAwardView(std::vector<eng::Ref<YDropNode>> rewards);
  eng::Ref<eng::Node> firstThree() const override;

private:
  const std::vector<eng::Ref<YDropNode>> rewards_;
};
