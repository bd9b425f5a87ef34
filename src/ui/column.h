#pragma once
#include "engine/scene/node.h"

#include <vector>

enum TNodeAlignment { TNodeAlignmentLeft, TNodeAlignmentCenter, TNodeAlignmentRight };

// Nodes one below the other, as wide as the widest. Each has the spacing, in units, above it.
class TViewNode : public eng::Node {
public:
  static eng::Ref<TViewNode> createWithInfo(const std::vector<eng::Ref<eng::Node>>& nodes, TNodeAlignment alignment,
                                            int spacing); // none without nodes
};
