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

// Goods of a shop: a reward by its kind, and what the shop's own table tells of it.
struct RIconInfor {
  tDropType type = DropCoin;
  int thing = 0;          // as in a reward
  int color = 0;          // its quality; heroes show it as their level
  std::string iconPath{}; // in icon_item/, for props without a row
};

class RIconDropVisible : public eng::Sprite {
public:
  static eng::Ref<RIconDropVisible> createWithInfo(const RIconInfor& info, bool greyed); // empty without a picture
};
