#pragma once
#include "ui/number_slider.h"

namespace eng {
class Label;
}

class LMenu;

class LSelectDelegate {
public:
  virtual ~LSelectDelegate() = default;
  virtual void relustNumber(int number) = 0; // confirmed
};

// A pop-up that asks how many, from 1 to a maximum, which is set first:
//
//   auto selector = LSelectLayer::create();
//   selector->setDelegate(this);
//   selector->setMaxNumber(owned);
//   selector->setNumber(owned);
//   overlayScreen(selector);
class LSelectLayer : public eng::Modal, public LSliderDelegate {
public:
  static eng::Ref<LSelectLayer> create() { return eng::make<LSelectLayer>(); }
  LSelectLayer();
  void setDelegate(eng::Listener<LSelectDelegate> delegate) { delegate_.set(delegate); }
  void setMaxNumber(int number) { slider_->setSliderMax(number); }
  int getMaxNumber() const { return slider_->getSliderMax(); }
  void setNumber(int number) { slider_->setSlider(number); }
  int getNumber() const { return slider_->getSlider(); }
  void sliderChanged() override;

private:
  void close(bool confirmed);
  LSlider* slider_;
  eng::Label *number_, *total_;
  LMenu* confirm_;
  eng::Listeners<LSelectDelegate, 1> delegate_;
};
