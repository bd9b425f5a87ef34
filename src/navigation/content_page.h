#pragma once
// A page of a window with tabs, as large as the room there:
//
//   TAwardUI::TAwardUI() {
//     list_ = addList();
//     list_->setRows(…);
//   }
#include "engine/scene/node.h"

class LTableView;

class RMessageContentBaseLayer : public eng::Node {
public:
  RMessageContentBaseLayer();

protected:
  // Of rows, in an inset frame that leaves so many units free below and above it.
  LTableView* addList(float below = 0, float above = 0);
};
