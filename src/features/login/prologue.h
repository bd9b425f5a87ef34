#pragma once
#include "engine/scene/node.h"

// The title card of the story. A tap opens the entrance that it lies on.
class WPrologueLayer : public eng::Modal {
public:
  WPrologueLayer();
  void ccTouchEnded(const eng::Touch&) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

private:
  bool isTouchReady_ = false;
};
