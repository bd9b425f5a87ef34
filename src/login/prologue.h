#pragma once
#include "engine/scene/node.h"

class WGameEntranceScene;

// The title card of the story. A tap opens the entrance under it.
class WPrologueLayer : public eng::Modal {
public:
  explicit WPrologueLayer(WGameEntranceScene* scene);
  void ccTouchEnded(const eng::Touch&) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

private:
  WGameEntranceScene* scene_; // its parent
  bool isTouchReady_ = false;
};
