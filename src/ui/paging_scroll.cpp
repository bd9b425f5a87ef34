/*
 * Makes a scroll view rest on whole pages. setAllPages() gives the content one view's width for
 * each page, and the end of a touch goes through letGo(), which picks a page and slides there.
 * Without pages the base class handles the touch.
 */
#include "ui/paging_scroll.h"

#include "support/layout.h"

#include <algorithm>
#include <cmath>

using namespace eng;

Ref<WScrollViewX> WScrollViewX::create(Size view, Ref<Node> content) {
  return make<WScrollViewX>(view, std::move(content));
}

void WScrollViewX::setAllPages(int pages) {
  pages_ = std::max(pages, 0);
  if (pages_ == 0) return;
  direction = Horizontal;
  setContentSize({size().w * float(pages_), size().h});
  setIndexPage(page_);
}

void WScrollViewX::setIndexPage(int page) {
  page_ = std::clamp(page, 0, std::max(pages_ - 1, 0));
  setOffset({-size().w * float(page_), 0});
}

bool WScrollViewX::ccTouchBegan(const Touch& touch) { return getScrolled() && Scroll::ccTouchBegan(touch); }

void WScrollViewX::letGo(const Touch& touch, bool swipes) {
  if (pages_ == 0 || touch.finger != finger)
    return swipes ? Scroll::ccTouchEnded(touch) : Scroll::ccTouchCancelled(touch);
  // Whether it moved, and how fast, is read before the base class ends the touch.
  const bool turns = moved;
  const float speed = swipes ? throwSpeed().x : 0;
  Scroll::ccTouchCancelled(touch);
  if (turns) {
    // From page 1 a fast swipe to the left gives page 2; a slow drag to 1.6 widths also rounds to
    // 2.
    const int page = std::abs(speed) > D(3) ? page_ + (speed < 0 ? 1 : -1) : int(std::lround(-offset().x / size().w));
    page_ = std::clamp(page, 0, pages_ - 1);
  }
  setOffset({-size().w * float(page_), 0}, true);
  if (turns) delegate_.tell(&WScrollViewXDelegate::scrollViewDidScrollWithPages, page_);
}

void WScrollViewX::onExit() {
  Scroll::onExit();
  // A slide cut short by leaving the stage would otherwise stay between two pages.
  if (pages_) setIndexPage(page_);
}
