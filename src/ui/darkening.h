#pragma once
#include "engine/scene/node.h"

#include <vector>

// Halves the colours of nodes, and doubles them again; nodes that come meanwhile keep theirs.
class Darkening {
public:
  void darken(eng::Node* node);
  void darkenAll(eng::Node* node); // with all below it, except below nodes without a colour
  void lighten();
  bool on() const { return !nodes_.empty(); }

private:
  std::vector<eng::Weak<eng::Node>> nodes_;
};
