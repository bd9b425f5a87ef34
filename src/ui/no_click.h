#pragma once
#include "engine/scene/node.h"

// Keeps the player from pressing anything while a screen changes or an effect plays. There is one at most, and calls
// are not counted: the first removal ends it.
class LNoClickLayer : public eng::Layer {
public:
  static LNoClickLayer* shareLNoAllClickLayer(); // the one that is there, else one over the whole screen
  static LNoClickLayer* shareLNoClickLayer();    // the one that is there, else one above the bottom bar
  static bool getIsExist();
  static void RemoveNoClickLayer();
  static inline float barHeight = 0; // of the bottom bar, while there is one

  explicit LNoClickLayer(float threshold = 0); // touches above it are blocked
  bool ccTouchBegan(const eng::Touch& touch) override { return touch.at.y > threshold_; }

private:
  float threshold_;
};
