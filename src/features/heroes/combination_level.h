#pragma once
// What a combination of heroes does now and on its next level, and the button that raises it with burning fruit.
#include "navigation/framed_screen.h"
#include "player/combinations.h"

class MCardCombLevelup : public FramedScreen, public CardsCombsNoti {
public:
  MCardCombLevelup(int combination, eng::Call<void()> raised);

private:
  bool isHighest() const;
  int cost() const; // of the next level, in fruit
  void reload();
  void btnLevelUpClicked();
  void updateCardCombInfo(int result) override;

  const int id_;
  eng::Call<void()> raised_;
  eng::Node* texts_;
};
