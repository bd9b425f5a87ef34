#pragma once
#include "engine/scene/node.h"

namespace eng {

// Base of sliders and switches: claims its touches, and tells its targets at once, on every set.
class Control : public Node {
public:
  Control();
  void onChange(Call<void(Control*)> target) { targets_.push_back(std::move(target)); }
  void changed();
  bool enabled() const { return enabled_; }
  virtual void enable(bool enabled) { enabled_ = enabled; }
  bool selected = false, highlighted = false;
  bool ccTouchBegan(const Touch& touch) override;

private:
  std::vector<Call<void(Control*)>> targets_;
  bool enabled_ = true;
};

} // namespace eng
