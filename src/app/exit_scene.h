/*
 * Declares the layer that ends the game after its scene has come in.
 */
#pragma once
#include "engine/scene/node.h"

// Ends the game: stage().replace(LNullLayer::scene()).
class LNullLayer : public eng::Layer {
public:
  static eng::Ref<eng::Scene> scene();
  void onEnterTransitionDidFinish() override;

private:
  void gameOver();
};
