#pragma once
// Asks up to which level a piece is to be strengthened. It opens at the highest level that the player can pay for.
#include "forge/amount_view.h"

class TMultStrengthenConfrimView : public AmountView {
public:
  TMultStrengthenConfrimView(int level, int most, int costLevel, eng::Call<void(int level)> chosen);

private:
  bool initView() override;
  Cost costOf(int level) const override;
  Cost owned() const override;
  std::string told(int level) const override;
  int findAffordable() const;
  void start() override;

  const int now_, most_, costLevel_;
  const int affordable_;
};
