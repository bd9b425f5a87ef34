#pragma once
#include "ui/alert_views.h"

namespace eng {
class Label;
}
class TSlider;

// Asks up to which level a piece is to be strengthened, and shows what that costs. It opens at the highest level that
// the player can pay for.
class TMultStrengthenConfrimView : public TCommonAlertView {
public:
  TMultStrengthenConfrimView(int level, int most, int costLevel, eng::Call<void(int level)> chosen);

private:
  bool initView() override;
  void slid();
  void showCost();
  int findAffordable() const;
  void start();
  void confirm(int level);

  const int now_, most_, costLevel_;
  const eng::Call<void(int)> chosen_;
  const int affordable_;
  int level_ = 0; // that is chosen
  bool coinsShort_ = false, smeltShort_ = false;
  TSlider* slider_;
  eng::Node* bubble_; // over the thumb
  eng::Label *levelText_, *coins_, *smelt_;
};
