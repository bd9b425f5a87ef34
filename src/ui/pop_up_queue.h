#pragma once
// Good news in boxes over everything else, one after another: a tap brings the next one.
//
//   static eng::Weak<WPartentAlertView> news;
//   popUps(news)->show([hero](eng::Node* box) { put(box, LHearCard::createHead(hero), {.at = DP(52, 88)}); });
#include "ui/modal_page.h"

#include <deque>

class WPartentAlertView : public ModalPage {
public:
  WPartentAlertView();
  void show(eng::Call<void(eng::Node* box)> fill); // a box with its title; one that appears is waited for
  void ccTouchEnded(const eng::Touch&) override { tryToLeave(); }
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

protected:
  virtual void over() { remove(); } // nothing waits any more

private:
  void leave() override; // for the next one
  bool mayLeave() const override { return !appearing_; }
  void showNext();
  std::deque<eng::Call<void(eng::Node*)>> waiting_;
  eng::Weak<eng::Node> box_;
  bool appearing_ = false;
};

void openOnScene(eng::Ref<eng::Node> view);
// The one view of its kind, on the running scene; a new one when there is none.
template <class View> View* popUps(eng::Weak<View>& view) {
  if (!view) {
    auto made = eng::make<View>();
    view = made;
    openOnScene(made);
  }
  return view.get();
}
