#pragma once
#include "engine/draw/sprite.h"
#include "player/rewards.h"

// A reward as a square picture with its rim; what it is called goes with it. Its number is for the screen to show.
class TDropIcon : public eng::Sprite {
public:
  static eng::Ref<TDropIcon> createWithInfo(eng::Ref<YDropNode> reward); // none for rewards without a picture
  PROP(std::string, IconName)
  PROP(eng::Ref<YDropNode>, DropNode)
};
