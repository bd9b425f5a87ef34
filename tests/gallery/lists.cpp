/*
 * Shows table views in states that normally pass quickly: rows chosen, locked or pushed aside, and
 * lists pulled past their ends. list() puts a table into a frame, and drag() sends touches to the
 * stage without lifting the finger, so the state holds until the picture is taken.
 */
#include "engine/scene/stage.h"
#include "hero_row.h"
#include "page.h"
#include "ui/table_view.h"

using namespace eng;

namespace {

LTableView* list(Scene* scene, float y, float height) {
  // The frame is 4 higher than the table and begins 2 lower, which leaves 2 above and below; the
  // table's own bottom stays at y.
  auto* box = put(scene, slice("bg_layer.png", DS(250, height + 4)), {.at = DP(35, y - 2), .anchor = {}});
  auto* list = put(box, LTableView::create(D(height)), {.at = DP(3, 2)});
  list->setRows([] { return 65; }, heroRow);
  list->setIndicatorPointOff(-D(3));
  return list;
}

// A finger that stays where the way ends.
void drag(int finger, Vec from, Vec way) {
  // No phase for lifting follows. Two drags on one page therefore need different finger numbers,
  // as both stay down.
  stage().touch(Stage::Phase::Down, finger, from);
  for (int i = 1; i <= 40; i++) stage().touch(Stage::Phase::Move, finger, from + way * (float(i) / 40));
}

Page states("lists 1 states of rows", [](Scene* scene) {
  keepSheets();
  auto* rows = list(scene, 40, 400);
  rows->readData(true);
  rows->getTableViewCellAtIndex(1)->setPitchOn(true);
  rows->setNoClickOtherArray({2});
  rows->setEdit(true);
  // Counts steps of 66 down from the top at 400, the half aiming at a row's middle: 4.5 steps give
  // 103, index 4, and 3.5 give 169, index 3. The first finger rests, the second pushes 20 to the
  // left.
  drag(0, rows->toWorld(DP(60, 400 - 66 * 4.5f)), {});
  drag(1, rows->toWorld(DP(60, 400 - 66 * 3.5f)), DP(-20, 0));
});

Page pulled("lists 2 pulled past their ends", [](Scene* scene) {
  keepSheets();
  auto* upper = list(scene, 250, 190);
  upper->setPage(1);
  drag(0, upper->toWorld(DP(120, 150)), DP(0, -110));
  auto* lower = list(scene, 40, 190);
  lower->readData(true);
  // The list is sent far along first, so that the upward pull starts from its end.
  lower->setNodePosY(D(10000));
  drag(1, lower->toWorld(DP(120, 50)), DP(0, 40));
});

} // namespace
