#pragma once
// Counts a battle's time down, as its owner hands it on.
#include "engine/scene/node.h"
#include "support/property.h"

class YGameTimeManagerDelegate {
public:
  virtual ~YGameTimeManagerDelegate() = default;
  virtual void timeChange(int minutes, int seconds) = 0; // for each whole second once
  virtual void timeOver() = 0;                           // less than a second is left; told again at each further step
};

class YGameTimeManager : public eng::Node {
public:
  static eng::Ref<YGameTimeManager> create() { return eng::make<YGameTimeManager>(); }
  void setDelegate(eng::Listener<YGameTimeManagerDelegate> delegate) { delegate_.set(delegate); }

  PROP(float, MaxCurrentTime) // holds from the next refreshTime() on
  float getCurrentTime() const { return left_; }
  void refreshTime(); // from the whole seconds of the maximum
  void updateAction(float seconds);

private:
  void tell();
  eng::Listeners<YGameTimeManagerDelegate, 1> delegate_;
  float left_ = 0;
  int told_ = 0; // whole seconds
};
