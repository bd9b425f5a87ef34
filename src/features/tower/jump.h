#pragma once
// The steps of a jump to a higher floor that the player sees over the floors' screen.
#include "tower/run.h"

#include "ui/modal_page.h"

// The back key leaves each of them, and buys nothing.
class TowerJumpStep : public ModalPage {
public:
  TowerJumpStep();

protected:
  void leave() override { remove(); }
};

// Asks whether he wants to go as far as his record allows.
class RPushTowerJumpAlert : public TowerJumpStep {
public:
  RPushTowerJumpAlert(int record, eng::Call<void()> confirmed);
};

// What the floors on the way have given. A touch beside it goes on.
class RPushTowerjumpRewardLayer : public TowerJumpStep {
public:
  RPushTowerjumpRewardLayer(const std::vector<eng::Ref<YDropNode>>& rewards, eng::Call<void()> closed);
  bool ccTouchBegan(const eng::Touch& touch) override;

private:
  void leave() override;
  eng::Node* rewards_;
  eng::Call<void()> closed_;
};

// Two of the shop's offers, for their bonus: he buys one of them, or none.
class RPushTowerJumpSelectReward : public TowerJumpStep {
public:
  RPushTowerJumpSelectReward(const std::vector<ZPushTowerBuffInfo>& offers, eng::Call<void(int offer)> bought);

private:
  int chosen_ = 2; // from 1 on
};
