#pragma once
// For boxes that features draw themselves. Plain questions and messages are ask() and alert() of ui/alerts.h.
#include "ui/modal_page.h"
#include "ui/over_scene.h"

#include <deque>

// Dims the screen and claims every touch that nothing on it takes. Derived views build themselves in
// initView().
class TCommonAlertView : public ModalPage {
public:
  TCommonAlertView() : ModalPage(over::dialog.priority, 128) {}
  bool init() override { return initView(); }
  void onEnter() override;
  void onExit() override;

protected:
  virtual bool initView() = 0; // false refuses the view
  void leave() override { remove(); }
};

// Shows nodes one after the other on the running scene. A tap takes one away and brings the next, but not before the
// player has had a moment to see it. No screen uses it yet.
class TAlertController : public ModalPage {
public:
  static TAlertController* shareAlertController(); // none without a scene
  static void release();                           // takes it away with all that waits
  void addAlert(eng::Ref<eng::Node> alert);

  TAlertController() : ModalPage(over::newsQueue.priority) {}
  void ccTouchEnded(const eng::Touch&) override { tryToLeave(); }
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

private:
  void leave() override; // for the next one
  bool mayLeave() const override { return !showing_; }
  void showAlert();
  std::deque<eng::Ref<eng::Node>> queue_;
  eng::Weak<eng::Node> alert_;
  bool showing_ = false;
};
