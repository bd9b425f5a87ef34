#pragma once
// The hero lottery: all lotteries that are open now, and the way from a tap on one of them to what it has brought.
#include "lottery/system.h"
#include "navigation/framed_screen.h"
#include "support/systems.h"
#include "ui/table_view.h"

class GLotteryList : public FramedScreen, public LTableViewDelegate {
public:
  GLotteryList();

private:
  void showList();
  void update(float dt) override; // the arrows
  void guideToFirstDraw();

  // Choosing.
  void tapped(int index);
  void tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell*, unsigned index) override;

  // A draw.
  bool judge(const GLotteryNodeInforModel& lottery) const; // whether the player can pay it
  void draw();                                             // in the chosen lottery, if he can
  void drawn(const LotteryDraw& draw);
  void showResult();
  void showBoard(const LotteryBoard& board);

  const eng::Sheet sheet_{"temple_base.plist"};
  std::vector<GLotteryNodeInforModel> rows_; // as they are shown
  LTableView* list_;
  eng::Node *up_, *down_; // tell that there are more rows
  int chosen_ = 0;        // the lottery
  int times_ = 0;         // how often that one can still be drawn
  LotteryDraw last_;
  eng::Weak<eng::Node> result_;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [] { lotteries()->refreshTaskList(); }};
};
