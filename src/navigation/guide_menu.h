#pragma once
// The list from which the player sees a guide again.
#include "navigation/framed_screen.h"
#include "ui/scroll_board.h"

class KGuideMenu : public FramedScreen, private KScrollBoardDataSource {
public:
  KGuideMenu();

private:
  eng::Ref<KScrollBoardContainer> scrollBoardContainerAtIndex(unsigned page, unsigned part) override;
  void turnHorizontalPage(int) override {}
  void turnVerticalPage(int) override {}
  eng::Size board_;
};
