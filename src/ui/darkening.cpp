/*
 * Darkens nodes by changing their own colours and remembers them weakly, so that lighten() can
 * undo it for those that still exist.
 */
#include "ui/darkening.h"

#include <algorithm>

using namespace eng;

// Some kinds spread a new colour over their children; here each node changes for itself.
void Darkening::darken(Node* node) {
  if (!tintable(node)) return;
  const Color color = node->color();
  node->Node::setColor({uint8_t(color.r / 2), uint8_t(color.g / 2), uint8_t(color.b / 2)});
  nodes_.push_back(node);
}

void Darkening::darkenAll(Node* node) {
  if (!tintable(node)) return;
  darken(node);
  // A node that cascades its colour already darkens its children; halving theirs too would darken
  // them twice.
  for (int i = 0; i < node->count() && !node->cascadesColor(); i++) darkenAll(node->childAt(i));
}

void Darkening::lighten() {
  // Halving rounds down, so 255 becomes 127 and comes back as 254.
  auto twice = [](int channel) { return uint8_t(std::min(channel * 2, 255)); };
  // The list is emptied first, so on() is false at once. A node darkened twice stands in it twice
  // and is doubled twice.
  for (auto& node : std::exchange(nodes_, {}))
    if (node) {
      const Color color = node->color();
      node->Node::setColor({twice(color.r), twice(color.g), twice(color.b)});
    }
}
