#pragma once
#include "engine/widgets/scroll.h"
#include "support/property.h"

class WScrollViewXDelegate {
public:
  virtual ~WScrollViewXDelegate() = default;
  virtual void scrollViewDidScrollWithPages(int page) = 0; // comes to rest there
};

// A scroll view that can hold pages side by side, each as wide as the view: a swipe turns one page, and a slow drag
// comes to rest at the nearest.
class WScrollViewX : public eng::Scroll {
public:
  static eng::Ref<WScrollViewX> create(eng::Size view, eng::Ref<eng::Node> content = {});
  explicit WScrollViewX(eng::Size view, eng::Ref<eng::Node> content = {}) : Scroll(view, std::move(content)) {}
  void setDelegate(eng::Listener<WScrollViewXDelegate> delegate) { delegate_.set(delegate); }
  PROP(bool, Scrolled, true)   // takes new touches
  void setAllPages(int pages); // 0: scrolls like any other
  int getIndexPage() const { return page_; }
  void setIndexPage(int page); // is there at once, and tells nobody

  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch& touch) override { letGo(touch, true); }
  void ccTouchCancelled(const eng::Touch& touch) override { letGo(touch, false); }
  void onExit() override;

private:
  void letGo(const eng::Touch& touch, bool swipes);
  eng::Listeners<WScrollViewXDelegate, 1> delegate_;
  int pages_ = 0, page_ = 0;
};
