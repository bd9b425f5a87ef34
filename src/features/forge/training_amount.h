#pragma once
// Asks how many times an extra attribute is to be trained. It opens at the most that the player can pay for. No screen
// uses it yet.
#include "forge/amount_view.h"

class PMultTrainingConfrimView : public AmountView {
public:
  PMultTrainingConfrimView(int coins, int rareSmelt, eng::Call<void(int times)> chosen); // what one training costs

private:
  bool initView() override;
  Cost costOf(int times) const override { return {times * each_.coins, times * each_.points}; }
  Cost owned() const override;
  std::string told(int times) const override;
  void start() override;
  const Cost each_;
};
