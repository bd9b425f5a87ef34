#pragma once
#include "ui/buttons.h"

#include <vector>

class KBanlanceAlert;
class KBanlanceAlertDelegate {
public:
  virtual ~KBanlanceAlertDelegate() = default;
  virtual void eixtBalanceAlert(KBanlanceAlert*) {} // a closing button was tapped, and the box goes
};

// A plain dialog box: the caller puts texts on it, and buttons with addBtn(). It claims every touch that reaches it,
// and the back key closes it; a modal one is asked as alerts are.
class KBanlanceAlert : public eng::Slice, public LMenuDelegate {
public:
  static eng::Ref<KBanlanceAlert> create(eng::Size size, bool modal = false);
  void addBtn(eng::Ref<LMenu> menu, eng::Vec point, bool closes);
  void setDelegate(eng::Listener<KBanlanceAlertDelegate> delegate) { delegate_.set(delegate); }

  KBanlanceAlert(eng::Size size, bool modal);
  void onEnter() override;
  void onExit() override;
  void setTouchUpInSide(LMenu* menu, eng::Vec point) override;
  bool ccTouchBegan(const eng::Touch&) override { return true; }
  bool key(eng::Key key) override;

protected:
  virtual void leave(); // closes it

private:
  std::vector<eng::Weak<LMenu>> closing_;
  eng::Listeners<KBanlanceAlertDelegate, 1> delegate_;
  const bool modal_;
};

// A plain framed box of a colour, its anchor (0 to 1) at the place where it is put.
eng::Ref<eng::Node> boxFace(eng::Size size, eng::Vec anchor, eng::Color color);
