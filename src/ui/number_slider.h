#pragma once
#include "engine/draw/sprite.h"
#include "support/property.h"

class TSlider;

class LSliderDelegate {
public:
  virtual ~LSliderDelegate() = default;
  virtual void sliderChanged() {} // the value or the maximum was set, perhaps to the same
};

// Chooses a whole number: with a thumb on a track, or with the buttons at its ends, which go on while they are held.
class LSlider : public eng::Sprite {
public:
  static eng::Ref<LSlider> create() { return eng::make<LSlider>(); }
  LSlider();
  void setDelegate(eng::Listener<LSliderDelegate> delegate) { delegate_.set(delegate); }
  int getSliderMax() const { return maximum_; }
  void setSliderMax(int maximum); // comes before the value, which it limits
  int getSlider() const;
  void setSlider(int value) { slideTo(value, 0); }
  PROP(int, SliderMin, 0) // the track begins at 0 all the same
  PROP(int, CellSize, 1)  // what a button adds or takes away

private:
  void addButton(const char* picture, float x, int direction);
  void slideTo(int value, float seconds);
  void slid();

  TSlider* track_;
  eng::Listeners<LSliderDelegate, 1> delegate_;
  int maximum_ = 0;
};
