/*
 * Stacks nodes from top to bottom in a new parent, adding up the room they need first and then
 * placing them by the same sums.
 */
#include "ui/column.h"

#include "support/layout.h"

#include <cmath>

using namespace eng;

// Whole points keep texts sharp.
Ref<TViewNode> TViewNode::createWithInfo(const std::vector<Ref<Node>>& nodes, TNodeAlignment alignment, int spacing) {
  if (nodes.empty()) return nullptr;
  const float space = std::floor(D(float(spacing)));
  Size size;
  for (auto& node : nodes) {
    size.w = std::max(size.w, std::floor(node->size().w));
    size.h += std::floor(space + node->size().h);
  }
  auto column = make<TViewNode>();
  column->setSize(size);
  const float side = float(alignment) / 2; // 0 left, 1 right
  float y = size.h;
  for (auto& node : nodes) {
    node->anchorPlaces(true);
    put(column.get(), node, {.at = {std::floor(size.w * side), y - space}, .anchor = {side, 1}});
    // Rounded just as in the height above, so y comes to exactly 0 after the last node.
    y -= std::floor(space + node->size().h);
  }
  return column;
}
