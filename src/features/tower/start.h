#pragma once
// The tower's first screen: how far the player has come, the way up, and the ranking.
//
//   pushScreen(screen("RPushTowerStartLayer"));
#include "navigation/framed_screen.h"

#include "ui/held_sheet.h"

class RPushTowerStartLayer : HeldSheet, public FramedScreen {
public:
  RPushTowerStartLayer();

private:
  void showTab();
  void showRun();
  void showRanking();
  eng::Node* page_; // of the tab
  int tab_ = 0;
};
