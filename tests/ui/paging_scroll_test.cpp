#include "ui/paging_scroll.h"
#include "widgets.h"

using namespace eng;

namespace {

struct PagingTest : Widgets, WScrollViewXDelegate {
  std::string told;
  WScrollViewX* view;
  PagingTest() : view(put(rig.scene(), WScrollViewX::create({200, 100}))) {
    view->setAllPages(3);
    view->setDelegate(this);
  }
  void scrollViewDidScrollWithPages(int page) override { told += std::to_string(page); }
  void drag(float way, int frames) {
    rig.down({100, 50});
    for (int i = 1; i <= frames; i++) {
      rig.move({100 + way * float(i) / float(frames), 50});
      rig.step();
    }
  }
};

TEST_F(PagingTest, ComesToRestOnAPage) {
  struct {
    const char* what;
    float way;
    int frames, rests; // frames that the finger rests before it lets go
    const char* told;
    int page;
  } cases[]{
      {"a short swipe", -30, 3, 0, "1", 1},
      {"a slow short drag", -30, 30, 0, "1", 1},
      {"a slow long drag", -120, 90, 9, "2", 2},
      {"past the end", -90, 5, 0, "2", 2},
      {"a swipe back", 40, 4, 0, "1", 1},
      {"a swipe that came to rest", 40, 4, 20, "1", 1},
      {"a tap", 0, 1, 0, "", 1},
  };
  for (auto& c : cases) {
    told.clear();
    drag(c.way, c.frames);
    rig.step(1. / 60, c.rests);
    rig.up();
    rig.step(1. / 60, 30);
    EXPECT_EQ(told, c.told) << c.what;
    EXPECT_EQ(view->getIndexPage(), c.page) << c.what;
    EXPECT_EQ(view->offset(), (Vec{-200.f * float(c.page), 0})) << c.what;
  }
}

TEST_F(PagingTest, ATouchThatStopsATurnLetsItGoOn) {
  drag(-40, 4);
  rig.up();
  rig.step(1. / 60, 3);
  rig.down({100, 50});
  rig.step(1. / 60, 30);
  EXPECT_GT(view->offset().x, -200);
  rig.up();
  rig.step(1. / 60, 30);
  EXPECT_EQ(view->offset().x, -200);
  EXPECT_EQ(told, "1");
}

TEST_F(PagingTest, StandsOnAPageAfterItWasAway) {
  Ref<WScrollViewX> kept(view);
  for (bool letsGo : {false, true}) {
    drag(-40, 4);
    if (letsGo) rig.up();
    view->detach();
    rig.up();
    put(rig.scene(), kept);
    EXPECT_EQ(view->offset().x, letsGo ? -200 : 0);
  }
}

TEST_F(PagingTest, TurnsOnFromWhereItWasPut) {
  view->setIndexPage(1);
  rig.tap({100, 50});
  rig.step(1. / 60, 30);
  EXPECT_EQ(view->offset().x, -200);
  drag(-40, 4);
  rig.up();
  EXPECT_EQ(told, "2");
  view->setAllPages(1);
  EXPECT_EQ(view->offset().x, 0);
}

TEST_F(PagingTest, TakesNoTouchesWhenSwitchedOff) {
  view->setScrolled(false);
  drag(-100, 4);
  EXPECT_EQ(view->offset().x, 0);
}

} // namespace
