// Root screens, pushed screens and overlays of the main scene, and what a touch or the back key does meanwhile.
#include "navigation/guide.h"
#include "navigation/home_menu.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "ui/alerts.h"
#include "ui/awards.h"
#include "ui/buttons.h"
#include "ui/prompt.h"

using namespace eng;

namespace {

// Shared by all classes made from the template below, so one string holds the order across them.
std::string events; // of the screens, in order

// A template, so that root screens can be of different classes.
template <char name> struct Screen : Layer {
  // A capital letter for entering and the small one for leaving, so "apB" reads: A left, P left, B
  // entered. The letter is noted before the base class does its part. `name` has to be a capital
  // for this to work.
  void onEnter() override { events += name, Layer::onEnter(); }
  void onExit() override { events += char(name - 'A' + 'a'), Layer::onExit(); }
};

struct ControllerTest : MainScene {
  // The string is global and would otherwise carry over from the test before.
  ControllerTest() { events.clear(); }
  // Where a screen lies relative to the controller's own offset; Vec() means that its slide has
  // ended in place.
  Vec place(Node* screen) { return screen->toWorld({}) - main->getOffPoint(); }
  // Reads and empties, so each check sees only what came since the last one.
  std::string heard() { return std::exchange(events, ""); }
};

TEST_F(ControllerTest, ARootScreenReplacesAllOthers) {
  EXPECT_TRUE(main->setLayer(make<Screen<'A'>>()));
  EXPECT_FALSE(main->setLayer(make<Screen<'B'>>())) << "while another change runs";
  // blocked() lets the change run to its end and tells how long touches were held off. Later steps
  // rely on that wait.
  EXPECT_NEAR(blocked(), .9, .06);
  // This is a new object of the same class, so the class decides what counts as already there.
  EXPECT_FALSE(main->setLayer(make<Screen<'A'>>())) << "already there";
  main->pushLayer(make<Screen<'P'>>());
  blocked();
  EXPECT_EQ(heard(), "AP");
  EXPECT_TRUE(main->setLayer(make<Screen<'A'>>())) << "a tab leads out of the screens that lie over its own";
  blocked();
  main->pushLayer(make<Screen<'P'>>());
  blocked();
  EXPECT_EQ(heard(), "apAP");
  main->setLayer(make<Screen<'B'>>());
  // Checked without waiting: the exchange of screens happens at once, and only the slide takes
  // time.
  EXPECT_EQ(heard(), "apB") << "the old ones leave before the new one enters";
  EXPECT_EQ(main->getLayer(1), nullptr);
  blocked();
  EXPECT_EQ(place(main->getLayer(0)), Vec());
}

TEST_F(ControllerTest, PushedScreensLeadBack) {
  main->pushLayer(make<Screen<'P'>>());
  EXPECT_EQ(main->getLayer(0), nullptr) << "nothing to lie over";
  main->setLayerNoVisible(make<Screen<'A'>>());
  // Depth 0 is the root and 1 to 9 can be pushed, so two of the eleven are dropped.
  for (int i = 0; i < 11; i++) main->pushLayerNoVisible(make<Screen<'P'>>());
  EXPECT_NE(main->getLayer(9), nullptr);
  EXPECT_EQ(main->getLayer(10), nullptr);
  for (int depth = 9; depth > 0; depth--) {
    EXPECT_EQ(place(main->getLayer(depth)), Vec());
    main->goBackLayer();
    // Must be ignored, or one round would take two screens away and the depths checked below would
    // no longer match.
    main->goBackLayer(); // while the first one runs
    EXPECT_NEAR(blocked(), .35, .06);
    EXPECT_EQ(main->getLayer(depth), nullptr);
  }
  // At the root there is nowhere to go back to, so it stays.
  main->goBackLayer();
  EXPECT_EQ(place(main->getLayer(0)), Vec());
  EXPECT_EQ(heard(), "APPPPPPPPPppppppppp");
}

TEST_F(ControllerTest, TwoPushesInARowEndAtTheLast) {
  main->setLayerNoVisible(make<Screen<'A'>>());
  main->pushLayer(make<Screen<'P'>>());
  rig.step(.05, 3);
  // Unlike a second root screen, a second push in the middle of a slide is accepted. The time
  // counts from here, and the last screen ends in place at depth 2 above the first.
  main->pushLayer(make<Screen<'Q'>>());
  EXPECT_NEAR(blocked(), .35, .06);
  EXPECT_EQ(place(main->getLayer(2)), Vec());
}

TEST_F(ControllerTest, OverlaysMakeWayForPushedScreens) {
  main->setLayerNoVisible(make<Screen<'A'>>());
  auto below = make<Screen<'U'>>();
  auto overlay = make<Screen<'O'>>();
  main->addLayer(below);
  main->addLayer(overlay, 30, 20);
  main->pushLayer(make<Screen<'P'>>());
  EXPECT_NEAR(blocked(), .55, .06);
  // The overlays are moved aside, not closed. The one added with 30 and 20 ends 20 further left,
  // at -340, and both have to return to zero below.
  EXPECT_EQ(below->at(), (Vec{-320, 0}));
  EXPECT_EQ(overlay->at(), (Vec{-340, 0}));
  rig.key(Key::Back); // leads back, and leaves the overlays open
  EXPECT_NEAR(blocked(), .85, .06);
  EXPECT_EQ(below->at(), Vec());
  EXPECT_EQ(overlay->at(), Vec());
  // With the screens that it made way for, it goes.
  main->pushLayer(make<Screen<'P'>>());
  blocked();
  main->setLayer(make<Screen<'B'>>());
  EXPECT_EQ(main->getShowLayer(0), nullptr);
}

TEST_F(ControllerTest, OverlaysCloseInAnyOrder) {
  auto a = make<Screen<'A'>>(), b = make<Screen<'A'>>(), c = make<Screen<'A'>>();
  for (auto& one : {a, b}) main->addLayer(one);
  main->addLayerAndSetUnVisiable(c);
  EXPECT_FALSE(a->visible() || b->visible());
  // The controller is not asked to do this. When it closes `c` next, it has to pass over `a` and
  // show `b` again.
  a->remove(); // by itself
  main->closeShowLayerAndSetVisiable();
  EXPECT_FALSE(c->onStage());
  EXPECT_TRUE(b->visible());
  main->addLayerAndSetUnVisiable(c);
  rig.key(Key::Back);
  EXPECT_FALSE(c->onStage());
  EXPECT_TRUE(b->visible()) << "the player would touch what he cannot see";
  // Closes `b` as well, not just what lies above it. The call after it finds nothing open and must
  // simply return.
  main->closeShowLayerToLayer(b.get());
  EXPECT_EQ(main->getShowLayer(0), nullptr);
  main->closeShowLayer();
}

TEST_F(ControllerTest, TheBackKeyLeadsHomeAndOut) {
  main->setLayerNoVisible(make<Screen<'A'>>());
  main->pushLayerNoVisible(make<Screen<'P'>>());
  main->addLayer(make<Screen<'O'>>());
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  guide->setGuideState(50);
  rig.key(Key::Back);
  EXPECT_EQ(heard(), "APO") << "the guide covers the screen";
  guide->setGuideState(0);
  // The Ref keeps the box alive after it has left the stage, so the loop can still ask about it.
  Ref awards = LAwardAlertView::shareAwardAlertView();
  for (int i = 0; i < 2; i++) awards->addAlert(make<YDropNode>(DropCoin, 0, 0, 100));
  rig.key(Key::Back);
  EXPECT_EQ(awards->count(), 2) << "it has only begun to appear";
  // Two awards take two presses of the key: after the first the box stays for the second award,
  // after that it goes.
  for (bool more : {true, false}) {
    rig.settle();
    rig.key(Key::Back);
    EXPECT_EQ(awards->onStage(), more);
  }
  EXPECT_EQ(heard(), "") << "only the boxes on top have gone";
  // One press closes one thing, from the top down: overlay, pushed screen, root. The home menu
  // then takes the root's place.
  for (auto left : {"o", "p", "a"}) {
    rig.key(Key::Back);
    blocked();
    EXPECT_EQ(heard(), left);
  }
  EXPECT_NE(as<LHomeMenu>(main->getLayer(0)), nullptr);
  rig.key(Key::Back);
  EXPECT_EQ(GAlertView::open(), 1);
  // At home the key opens an alert; pressed again, it must not pile up a second one.
  rig.key(Key::Back);
  EXPECT_EQ(GAlertView::open(), 1);
}

TEST_F(ControllerTest, AFeatureFillsItsRow) {
  EXPECT_FALSE(openScreen(screen("Later")));
  EXPECT_NE(LPromptBox::shareLPromptBox("prompt_not_open.png"), nullptr);
  rig.step(.1, 15);
  {
    // The row serves only inside this block. It may refuse by returning null, as for 1, and then
    // openScreen() reports false as if no row were there.
    const screens::Row row(
        "Later", [](const Value& about) { return about.number() == 2 ? Ref<Node>(make<Screen<'L'>>()) : nullptr; });
    EXPECT_FALSE(openScreen(screen("Later", 1)));
    EXPECT_TRUE(openScreen(screen("Later", 2)));
  }
  EXPECT_EQ(tryScreen("Later", 2), nullptr);
}

// Whatever they are, and from whatever lies on them.
TEST_F(ControllerTest, ScreensCloseThemselves) {
  main->setLayerNoVisible(make<Screen<'A'>>());
  auto pushed = make<Screen<'P'>>();
  auto overlay = make<Screen<'O'>>();
  // Closes by a child of the overlay, not the overlay itself, so closeScreen() has to find the
  // screen that the node lies on.
  auto* cross = addCross(overlay.get(), [&] { closeScreen(overlay->childAt(0)); });
  main->pushLayerNoVisible(pushed);
  main->addLayer(make<Screen<'B'>>());
  main->addLayerAndSetUnVisiable(overlay);
  heard();
  rig.tap(cross);
  EXPECT_EQ(heard(), "o");
  // Hidden when the other overlay was added, and shown again now that it is gone.
  EXPECT_TRUE(main->getShowLayer(0)->visible());
  closeScreen(main->getShowLayer(0));
  EXPECT_EQ(heard(), "b");
  closeScreen(pushed.get());
  blocked();
  EXPECT_EQ(heard(), "p");
  closeScreen(main->getLayer(0));
  blocked();
  EXPECT_EQ(heard(), "a");
  EXPECT_NE(as<LHomeMenu>(main->getLayer(0)), nullptr);
}

TEST_F(ControllerTest, TheHandleOfTheChatMayGo) {
  Weak<Node> handle;
  const screens::Row row("LCharInterface", [&] {
    auto made = make<Layer>();
    handle = made;
    return made;
  });
  // Opened anew so that this main scene gets its handle from the row above.
  main = open(LTabBarController::goBackScene());
  main->addLayer(make<Screen<'O'>>());
  rig.step();
  EXPECT_FALSE(handle->visible());
  // The steps that follow run with the node gone, and the main scene has to cope with that.
  handle->remove();
  rig.step(.1, 2);
}

TEST_F(ControllerTest, NothingStaysBehind) {
  int alive = 0;
  for (int i = 0; i < 4; i++) {
    main = open(LTabBarController::scene());
    blocked();
    main->pushLayer(make<Screen<'P'>>());
    main->addLayer(make<Screen<'O'>>());
    rig.step(.05, 3); // in the middle of a slide
    stage().replace(make<Scene>());
    rig.step();
    // Taken after the second round, once caches are filled; the fourth round must end with the
    // same count.
    if (i == 1) alive = rig.alive();
  }
  EXPECT_EQ(rig.alive(), alive);
  EXPECT_FALSE(LNoClickLayer::getIsExist());
}

TEST_F(ControllerTest, ANewMainSceneTakesOver) {
  int made = 0;
  auto scene = LTabBarController::goBackScene([&] {
    made++;
    // The first screen is asked for only when the new controller is already the shared one, so it
    // can use it while being built.
    EXPECT_NE(LTabBarController::shareLTabBarController(), main);
    return make<Screen<'R'>>();
  });
  auto* next = open(scene);
  EXPECT_EQ(LTabBarController::shareLTabBarController(), next) << "the old one's end is its own";
  EXPECT_EQ(made, 1);
  EXPECT_NE(next->getShowLayer(0), nullptr);
  // Gives up the test's own hold on the scene; otherwise replacing it on the stage would not end
  // it, and the shared pointer would stay.
  scene = nullptr;
  stage().replace(make<Scene>());
  rig.step();
  EXPECT_EQ(LTabBarController::shareLTabBarController(), nullptr);
  EXPECT_FALSE(openScreen(make<Screen<'A'>>()));
}

} // namespace
