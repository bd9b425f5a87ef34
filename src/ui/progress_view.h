#pragma once
#include "engine/draw/sprite.h"

namespace eng {
class Bar;
}

class LProgressViewDelegate {
public:
  virtual ~LProgressViewDelegate() = default;
  virtual void isFull() {}   // one of several bars has filled up,
  virtual void isEmpty() {}  // and the next one begins
  virtual void isFinish() {} // the animation is over
};

// A bar that fills up from the left.
class LProgressView : public eng::Sprite {
public:
  static eng::Ref<LProgressView> create(std::string_view background, std::string_view bar);
  LProgressView(std::string_view background, std::string_view bar);
  void setDelegate(eng::Listener<LProgressViewDelegate> delegate) { delegate_.set(delegate); }

  void setProgress(float value, bool animated); // 0 to 1; above that only the fraction counts
  // Experience: 2.3 fills the bar twice and then to 30 %. At rest it never looks quite empty. Set again while it runs,
  // it goes on to the new value.
  void setExpProgress(float value, bool animated);
  float getProgress() const { return progress_; }
  void setUpdateRate(float rate);     // stretches the animations, 0.1 to 5
  void pauseAllSchedulerAndActions(); // holds a running animation, also from inside isFull()
  void resumeAllSchedulerAndActions();

  void setColor(eng::Color color) override; // of the bar

private:
  void take(float value);
  void fillNext();
  void startNextBar();

  eng::Bar* bar_;
  eng::Listeners<LProgressViewDelegate, 1> delegate_;
  float progress_ = 0, fraction_ = 0, rate_ = 1;
  int fullBars_ = 0; // to run before the fraction
};
