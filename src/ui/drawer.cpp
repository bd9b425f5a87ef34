/*
 * Sizes compartments by their rows of cells and stacks them in a clipped drawer. reloadData()
 * throws all away and asks the source for each index again, placing every compartment by the one
 * before it.
 */
#include "ui/drawer.h"

#include <algorithm>

using namespace eng;

static Size sizeOf(float width, float extraHeight, Size cell, int items) {
  // At least one column, even for a cell wider than the drawer. Rows are rounded up: width 320 and
  // cells of 100 make 3 columns, and 7 items 3 rows.
  const int columns = std::max(int(width / cell.w), 1);
  return {width, (items + columns - 1) / columns * cell.h + extraHeight};
}

KDrawerContainer::KDrawerContainer(float width, float extraHeight, Size cell, int items)
    : Shade(black, 0, sizeOf(width, extraHeight, cell, items)), Drop_(size().h) {}

KDrawer::KDrawer(Size size, float containerWidth, int count, Source source)
    : containerWidth_(containerWidth), count_(count), source_(std::move(source)) {
  setSize(size);
  setClip(true);
  put(this, shade(black, 255, size));
  content_ = put(this, make<Node>(), {.at = {0, 1}});
  reloadData();
}

void KDrawer::reloadData() {
  content_->clear();
  KDrawerContainer* above = nullptr;
  for (int i = 0; i < count_; i++) {
    auto container = source_(i);
    // An index without a compartment leaves no gap.
    if (!container) continue;
    float y = size().h - container->size().h;
    // The first one touches the top. Below a closed one at 200, a compartment with a drop of 50
    // comes to 150.
    if (above)
      y = above->at().y - container->getDrop() + (above->getOpen() ? above->getDrop() - container->getTopOffset() : 0);
    above = put(content_, container, {.at = {(size().w - containerWidth_) / 2, y}});
  }
}
