#pragma once
#include "engine/core/geometry.h"
#include "engine/scene/node.h"

// A number in its slot, with a coin, a diamond or a caption before it:
//
//   price_ = put(this, make<NumberSlot>("jinbi.png", 60), {.at = DP(160, 30)});
//   price_->setText(fmt("%d", price));
class NumberSlot : public eng::Node {
public:
  // The width is that of the slot, in units.
  NumberSlot(std::string_view picture, float width, std::string_view text = {},
             std::string_view slot = "parameter_red_min.png");
  explicit NumberSlot(std::string_view plate); // which has its mark, as "coin_bg.png" has a coin
  void setText(std::string_view text);
  void setText(std::string_view text, eng::Color color); // also of later texts

private:
  eng::Node *slot_, *text_ = nullptr;
  float markWidth_ = 0; // within the slot
  eng::Color color_ = eng::white;
};
