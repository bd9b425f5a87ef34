// The tabs: which one opens what, for whom, and how a finger turns their pages.
#include "navigation/tab_bar.h"

#include "engine/text/label.h"
#include "navigation/main_scene.h"
#include "navigation/news.h"
#include "navigation/screens.h"
#include "ui/buttons.h"
#include "ui/prompt.h"

using namespace eng;

namespace {

struct Arena : Layer {};

struct TabBarTest : MainScene {
  LTabBarLayer* bar = main->getTabBar();
  Node* tabs = bar->childAt(0);
  Node* tab(int index) { return tabs->childAt(index); }
  void swipe(std::vector<float> xs) {
    rig.down({xs[0], 20});
    for (float x : xs) rig.move({x, 20});
    rig.up({xs.back(), 20});
    rig.step(.05, 8);
  }
  bool chosen(int index) {
    auto* ground = static_cast<LButton*>(tab(index))->getBackGround(Normal);
    return ground->frame()->name.find("_pressed") != std::string::npos;
  }
};

TEST_F(TabBarTest, AFingerTurnsThePages) {
  struct {
    const char* what;
    std::vector<float> xs;
    float page;
  } cases[]{
      {"slowly, not far", {200, 197, 194, 191}, 0}, {"quickly", {200, 194}, 1},
      {"a tap between the tabs", {4}, 1},           {"past the end", {200, 150, 100}, 1},
      {"slowly, far", {10, 100, 200, 203}, 0},      {"past the beginning", {10, 100}, 0},
  };
  for (auto& c : cases) {
    swipe(c.xs);
    EXPECT_EQ(tabs->at().x, c.page * -320) << c.what;
  }
  bar->setTabPage(7);
  EXPECT_EQ(tabs->at().x, -320);
}

TEST_F(TabBarTest, ATabOpensItsScreenToThoseWhoMay) {
  const screens::Row arena("RPvpInter", [] { return make<Arena>(); });
  constexpr int index = 4;
  auto* levels = KExpLevelSystem::shareKExpLevelSystem();
  auto prompted = [&] { return bool(exactly<LPromptBox>(rig.scene()->childAt(rig.scene()->count() - 1))); };
  main->gotoHomeMenuLayer();
  blocked();

  levels->setLevel(11);
  rig.down(tab(index)->toWorld({30, 30}));
  rig.up();
  rig.step(.1, 3);
  EXPECT_TRUE(prompted()) << "long enough to be read";
  rig.step(.1, 12);
  EXPECT_FALSE(prompted());
  EXPECT_TRUE(chosen(0) && !chosen(index));

  levels->setLevel(12);
  prefs::set("pvp_new", false);
  rig.tap(tab(index));
  rig.tap(tab(0)); // too early
  EXPECT_NE(exactly<Arena>(main->getLayer(0)), nullptr);
  EXPECT_TRUE(chosen(index) && !chosen(0));
  EXPECT_TRUE(prefs::flag("pvp_new"));
  blocked();

  rig.tap(tab(3)); // nobody has filled its row
  EXPECT_TRUE(chosen(index));
  EXPECT_TRUE(prompted());
  const Vec at = tab(0)->toWorld({20, 30});
  rig.down(at);
  rig.move(at + Vec{6, 0}); // a finger that moves wants another page
  rig.up();
  EXPECT_TRUE(chosen(index));
  bar->changeLastBtnSprite();
  EXPECT_TRUE(chosen(0));
}

TEST_F(TabBarTest, NewsShowOnTheTabThatLeadsThere) {
  auto shown = [&](int index) -> std::string {
    Node* badge = tab(index)->childAt(tab(index)->count() - 1);
    return badge->visible() ? static_cast<Label*>(badge->childAt(0))->text() : "";
  };
  bar->setTabPage(1);
  setNews("GFriendView", "applications", 3);
  EXPECT_EQ(shown(7), "") << "nobody could look";
  const screens::Row friends("GFriendView", [] { return make<Layer>(); });
  const screens::Row mall("LPeckGiftsLayer", [] { return make<Layer>(); });
  setNews("GFriendView", "letters", 97);
  setNews("LPeckGiftsLayer", "packs", -1);
  EXPECT_EQ(shown(7), "99+");
  EXPECT_EQ(shown(6), "N");
  rig.tap(tab(6));
  EXPECT_EQ(shown(6), "");
  setNews("GFriendView", "letters", 0);
  EXPECT_EQ(shown(7), "3");
  setNews("GFriendView", "applications", 0);
  EXPECT_EQ(shown(7), "");
}

} // namespace
