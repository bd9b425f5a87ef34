#pragma once
// What the tower gives the heroes for the day: the player chooses one of three blessings.
#include "navigation/framed_screen.h"

class LMenu;

class YPushTowerTodayAdditionView : public FramedScreen {
public:
  YPushTowerTodayAdditionView();

private:
  void showCards();
  void choose(int card);
  void confirm();
  std::array<eng::Node*, 3> cards_{};
  int chosen_ = -1;
  LMenu* next_;
};
