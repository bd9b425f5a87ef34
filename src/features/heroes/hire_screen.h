#pragma once
// Before a battle of the campaign: the heroes that can be hired for it. Choosing one, or none, leads on to the team.
#include "heroes/hire.h"
#include "navigation/framed_screen.h"
#include "ui/table_view.h"

class LEmployLayer : public FramedScreen, public LTableViewDelegate {
public:
  explicit LEmployLayer(int stage);

private:
  void show(int type);
  void refresh();
  void skip();
  void tableCellTouched(LTableView*, LTableViewCell*, unsigned index) override;
  void tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell* row, unsigned index) override;

  const int stage_;
  WMenuToggle* tabs_;
  LTableView* table_;
  HeroesForHire::Offers offers_; // of the tab that shows
};
