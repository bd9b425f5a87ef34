#pragma once
// Slides to a whole number, which a bubble over the thumb shows. The buttons at the ends go a single step.
//
//   slider_ = put(box, make<AmountSlider>(AmountSlider::Range{10, 500, 10}, Call<void(int)>{this, &Box::showPrice}));
//   slider_->set(10); // tells the first one, too
#include "engine/scene/node.h"

#include <string_view>

namespace eng {
class Label;
}
class TSlider;

class AmountSlider : public eng::Node {
public:
  struct Range {
    int least, most, step = 1; // only its multiples can be chosen
  };
  AmountSlider(Range range, eng::Call<void(int amount)> changed);
  int amount() const { return amount_; }
  void set(int amount);
  void setBubble(std::string_view text); // in place of the number

private:
  void slid();

  const Range range_;
  const eng::Call<void(int)> changed_;
  int amount_ = -1;
  TSlider* track_;
  eng::Node* bubble_;
  eng::Label* text_;
};
