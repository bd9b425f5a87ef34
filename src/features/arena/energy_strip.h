#pragma once
// How much energy there is for fights with other players, when more comes, and a way to buy some.
#include "engine/scene/node.h"
#include "player/vigor.h"

namespace eng {
class Bar;
class Label;
} // namespace eng

class RCCVigourStrip : public eng::Node, public KVigorSystemNotification {
public:
  RCCVigourStrip();

private:
  void energyNotification() override;
  void energyMaxLimitNotification() override { energyNotification(); }
  void energyRemainTimeNotification() override;
  eng::Bar* fill_;
  eng::Label *number_, *time_;
};
