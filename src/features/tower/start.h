#pragma once
// The tower's first screen: how far the player has come, the way up, and the ranking.
//
//   pushScreen(screen("RPushTowerStartLayer"));
#include "navigation/framed_screen.h"

class RPushTowerStartLayer : public FramedScreen {
public:
  explicit RPushTowerStartLayer(eng::Sheet sheet = eng::Sheet("PushTower.plist")); // which has its title, too

private:
  void showTab();
  void showRun();
  void showRanking();
  const eng::Sheet sheet_;
  eng::Node* page_; // of the tab
  int tab_ = 0;
};
