#pragma once
// What waits on the next ten floors: enemies, and the heroes and pets who do better there. From here the player also
// jumps, as far as his record allows.
#include "navigation/framed_screen.h"

class LMenu;

class YPushTowerStageInfoView : public FramedScreen {
public:
  YPushTowerStageInfoView();
  static int jumpTarget(int record); // a tenth floor, 0 for none

private:
  void show();
  void showTab(int tab);
  void showHeroes();
  void showPets();
  void showEnemies();
  // A jump: the sweep, what it has brought, the floors there, and one of the shop's bonuses.
  void askToJump();
  void jump();
  void sweep();
  void showRewards();
  void lookAhead();
  void showAhead();
  void offerBonus();

  eng::Node *heading_, *panel_; // both are built anew each time
  int tab_ = 0;
  LMenu* jump_;
  bool jumped_ = false; // and has not been offered a bonus for it
};
