#pragma once
// The list from which the player sees a guide again.
#include "ui/scroll_board.h"

class KGuideMenu : public eng::Layer, private KScrollBoardDataSource {
public:
  KGuideMenu();

private:
  eng::Ref<KScrollBoardContainer> scrollBoardContainerAtIndex(unsigned page, unsigned part) override;
  void turnHorizontalPage(int) override {}
  void turnVerticalPage(int) override {}
  eng::Size board_;
};
