#pragma once
#include "engine/draw/sprite.h"
#include "support/property.h"

class LMenu;
class LProgressView;

class LSliderDelegate {
public:
  virtual ~LSliderDelegate() = default;
  virtual void sliderChanged() {} // the value was set, perhaps to the same
};

// Chooses a whole number: with a handle on a bar, or with the buttons at its ends, which go on while they are held.
class LSlider : public eng::Sprite {
public:
  static eng::Ref<LSlider> create() { return eng::make<LSlider>(); }
  LSlider();
  void setDelegate(LSliderDelegate* delegate);
  int getSlider() const { return value_; }
  void setSlider(int value);
  int getSliderMax() const { return maximum_; }
  void setSliderMax(int maximum);
  PROP(int, SliderMin, 0)
  PROP(int, CellSize, 1) // what a button adds or takes away
  LProgressView* getProgressView() const { return bar_; }

  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchMoved(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch& touch) override;
  void ccTouchCancelled(const eng::Touch& touch) override;

protected:
  void update(float dt) override;

private:
  LMenu* button(const char* picture, float x, int direction);
  void step(int direction);
  void tell(int value);
  void follow(const eng::Touch& touch);
  void glideTo(int value, float seconds);
  float lowest() const; // the handle's ends
  float highest() const;
  float placeOf(int value) const;

  LProgressView* bar_;
  eng::Sprite* handle_;
  eng::Listeners<LSliderDelegate, 1> delegate_;
  int value_ = 0, maximum_ = 0, finger_ = -1;
};
