#pragma once
// For boxes that features draw themselves. Plain questions and messages are ask() and alert() of ui/alerts.h.
#include "engine/scene/node.h"

#include <deque>

// Dims the screen and claims every touch that nothing on it takes. Derived views build themselves in
// initView().
class TCommonAlertView : public eng::Modal {
public:
  TCommonAlertView() : Modal(-999, 128) {}
  bool init() override { return initView(); }
  void onEnter() override;
  void onExit() override;

protected:
  virtual bool initView() = 0; // false refuses the view
};

// Shows nodes one after the other on the running scene. A tap takes one away and brings the next, but not before the
// player has had a moment to see it.
class TAlertController : public eng::Modal {
public:
  static TAlertController* shareAlertController(); // none without a scene
  static void release();                           // takes it away with all that waits
  void addAlert(eng::Ref<eng::Node> alert);

  TAlertController() : Modal(-9999) {}
  void ccTouchEnded(const eng::Touch&) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

private:
  void showAlert();
  std::deque<eng::Ref<eng::Node>> queue_;
  eng::Weak<eng::Node> alert_;
  bool showing_ = false;
};
