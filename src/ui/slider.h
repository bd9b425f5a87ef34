#pragma once
#include "engine/draw/sprite.h"
#include "engine/widgets/control.h"

// A thumb on a track that fills up behind it. Tells its targets (onChange) of every value, also of one that stays.
class TSlider : public eng::Control {
public:
  static eng::Ref<TSlider> create(std::string_view background, std::string_view progress, std::string_view thumb);
  float getValue() const { return value_; }
  float getMinimumValue() const { return minimum_; }
  float getMaximumValue() const { return maximum_; }
  void setValue(float value, float seconds = 0); // the thumb may take its time
  void setMinimumValue(float minimum);           // an end that would cross the other one pushes it 1 further
  void setMaximumValue(float maximum);
  void setProressBgOffset(int inset);            // of the thumb's way from both ends of the track
  void setProgressSpriteOffset(eng::Vec offset); // moves the filling within the track
  eng::Vec getThumbSpritePoint() const { return thumb_->at(); }

  TSlider(eng::Ref<eng::Sprite> background, eng::Ref<eng::Sprite> progress, eng::Ref<eng::Sprite> thumb);
  void enable(bool enabled) override;
  void onExit() override;
  void visit(eng::Painter& painter) override;
  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchMoved(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch&) override { letGo(); }
  void ccTouchCancelled(const eng::Touch&) override { letGo(); }

private:
  void layOut(float seconds = 0);
  void letGo();
  eng::Sprite *background_, *progress_, *thumb_;
  float value_ = 0, minimum_ = 0, maximum_ = 1, inset_ = 0;
};

// A stretched bar that grows to the right. No screen uses it yet.
class ZProgressTimer : public eng::Slice {
public:
  ZProgressTimer(std::string_view picture, float fullWidth);
  void setPercentage(float percentage);

private:
  const float fullWidth_;
};
