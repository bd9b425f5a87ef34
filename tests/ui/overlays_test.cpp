// Alerts, dialogs, prompts and overlays, and who gets the touches while they are up.
#include "engine/io/notices.h"
#include "engine/text/label.h"
#include "ui/alert_views.h"
#include "ui/alerts.h"
#include "ui/busy.h"
#include "ui/column.h"
#include "ui/count_down_alert.h"
#include "ui/dialog.h"
#include "ui/drawer.h"
#include "ui/no_click.h"
#include "ui/over_scene.h"
#include "ui/prompt.h"
#include "widgets.h"

using namespace eng;

namespace {

struct OverlayTest : Widgets {
  std::string told;
  LMenu* below = put(rig.scene(), LMenu::create(DS(320, 480)), {.at = {160, 240}});
  OverlayTest() {
    below->setTarget([this] { told += '.'; });
  }
  ~OverlayTest() override { KLoadingLayer::cleanKLoadingLayer(); }
  bool reachable(Vec at = {160, 400}) { // what lies below
    const auto before = std::exchange(told, "");
    rig.tap(at);
    return std::exchange(told, before) == ".";
  }
  static Node* box(GAlertView& alert) { return alert.childAt(0); }
  static Node* button(GAlertView& alert, int index) { return box(alert)->child(104)->child(index); }
};

TEST_F(OverlayTest, AnAlertClosesAfterItsAction) {
  Ref<GAlertView> opened = ask(
      "Log out?", [&] { told += opened->onStage() ? 'y' : '?'; }, [&] { told += 'n'; });
  for (int index : {0, 1}) {
    rig.tap(button(*opened, index));
    EXPECT_EQ(told, "") << "a tap in the first moment";
    rig.step(.2);
    EXPECT_FALSE(reachable());
    EXPECT_FALSE(LNoClickLayer::getIsExist());
    rig.tap(button(*opened, index));
    EXPECT_FALSE(opened->onStage());
    EXPECT_TRUE(reachable());
    EXPECT_EQ(std::exchange(told, ""), index == 0 ? "y" : "n");
    opened = ask("Log out?", {}, [&] { told += 'n'; });
  }
}

TEST_F(OverlayTest, AnAlertMayOpenTheNext) {
  std::vector<int> open;
  auto watcher = make<Object>();
  notices::on(watcher.get(), "alerts", [&] { open.push_back(GAlertView::open()); });
  Ref<GAlertView> second;
  auto first = alert("Sure?", [&] { second = alert("Really?", [&] { told += '2'; }); });
  rig.step(.2);
  const auto* last = button(*first, 0);
  const Vec at = last->toWorld({10, 10});
  first = nullptr;
  rig.tap(at);
  rig.tap(at); // the second tap of a double one
  EXPECT_TRUE(second->onStage());
  EXPECT_EQ(told, "");
  rig.step(.2);
  rig.tap(at);
  EXPECT_EQ(told, "2");
  EXPECT_EQ(open, (std::vector{1, 2, 1, 0}));
}

TEST_F(OverlayTest, AnAlertAnswersInAPausedGame) {
  auto opened = alert("Paused", [&] { told += 'p'; });
  stage().pause();
  rig.step(1 / 60.);
  rig.tap(button(*opened, 0));
  EXPECT_EQ(told, "p");
}

TEST_F(OverlayTest, AnAlertOutlivesWhoeverAsked) {
  auto owner = make<Object>();
  auto opened = alert("Gone", {owner.get(), [&] { told += '!'; }});
  owner = nullptr;
  rig.step(.2);
  rig.tap(button(*opened, 0));
  EXPECT_EQ(told, "");
  EXPECT_FALSE(opened->onStage());
}

TEST_F(OverlayTest, AnAlertHoldsItsTextsAndButtonsInItsBox) {
  const std::string one(39, 'a'), two(40, 'a'), many(400, 'a');
  std::string chinese;
  for (int i = 0; i < 120; i++) chinese += "武";
  struct {
    const char* what;
    std::string message;
    int buttons;
    bool component;
    float height; // of the box; 0 = as high as it needs to be
  } cases[]{
      {"one button", one, 1, false, 135}, {"two buttons", two, 2, false, 135}, {"three buttons", one, 3, false, 135},
      {"four buttons", one, 4, false, 0}, {"long", many, 2, false, 0},         {"Chinese", chinese, 2, false, 0},
      {"component", one, 2, true, 0},
  };
  for (auto& c : cases) {
    auto opened = GAlertView::create(c.message, std::vector<GButtonParameter>(c.buttons, {"Confirm everything"}));
    if (c.component) {
      auto icon = make<Sprite>();
      icon->setSize(DS(60, 60));
      opened->addComponent(icon, "A sword");
    }
    Node* box = this->box(*opened);
    EXPECT_TRUE(!c.height || box->size().h == c.height) << c.what << ' ' << box->size().h;
    const Rect inside{0, 0, box->size().w, box->size().h};
    std::vector<Rect> parts;
    for (int tag = 100; tag <= 103; tag++)
      if (auto* part = box->child(tag)) parts.push_back(part->box());
    for (int i = 0; i < c.buttons; i++) {
      const Rect button = this->button(*opened, i)->box();
      const Vec block = box->child(104)->at();
      parts.push_back({button.x + block.x, button.y + block.y, button.w, button.h});
    }
    for (size_t i = 0; i < parts.size(); i++) {
      EXPECT_EQ(parts[i].joined(inside), inside) << c.what << ' ' << i;
      for (size_t j = 0; j < i; j++)
        EXPECT_LE(std::min(parts[i].cut(parts[j]).w, parts[i].cut(parts[j]).h), .1f) << c.what << ' ' << i << ' ' << j;
    }
    opened->remove();
  }
}

TEST_F(OverlayTest, KeyedAlertsDoNotPileUp) {
  auto* controller = LAlertViewController::shareAlertViewController();
  auto count = [&] {
    int alerts = 0;
    for (int i = 0; i < rig.scene()->count(); i++) alerts += as<GAlertView>(rig.scene()->childAt(i)) != nullptr;
    return alerts;
  };
  auto last = [&] { return as<GAlertView>(rig.scene()->childAt(rig.scene()->count() - 1)); };
  KLoadingLayer::loadingStar(); // an alert about the connection can be closed while the game still waits
  for (int i = 0; i < 3; i++) controller->createAlertView("Connection lost", 1);
  EXPECT_EQ(count(), 1);
  controller->createAlertView("News", 2);
  EXPECT_EQ(count(), 2);
  rig.tap(button(*last(), 0));
  rig.tap(button(*last(), 0));
  EXPECT_EQ(count(), 0);

  controller->createAlertView("Connection lost", 1);
  controller->removeAllKeys();
  controller->createAlertView("Connection lost", 1);
  EXPECT_EQ(count(), 2);
  rig.tap(button(*last(), 0));
  rig.tap(button(*last(), 0)); // the older one, whose key was taken away
  controller->setLockState(true);
  controller->createAlertView("Connection lost", 1);
  EXPECT_EQ(count(), 0);
  Single<LAlertViewController>::clean();
}

TEST_F(OverlayTest, WaitsShareOneOverlay) {
  EXPECT_FALSE(KLoadingLayer::isLoading());
  KLoadingLayer::loadingStop(); // without a start
  KLoadingLayer::loadingStar();
  KLoadingLayer::loadingStar();
  KLoadingLayer::loadingStop();
  EXPECT_TRUE(KLoadingLayer::isLoading());
  EXPECT_FALSE(reachable());
  KLoadingLayer::loadingStop();
  EXPECT_FALSE(KLoadingLayer::isLoading());
  EXPECT_TRUE(reachable());
  // A scene takes its overlay with it, and the next wait after the last stop shows a new one.
  KLoadingLayer::loadingStar();
  auto next = make<Scene>();
  stage().replace(next);
  rig.step(1 / 60.);
  KLoadingLayer::loadingStar();
  EXPECT_EQ(next->count(), 0);
  KLoadingLayer::loadingStop();
  KLoadingLayer::loadingStop();
  KLoadingLayer::loadingStar();
  EXPECT_EQ(next->count(), 1);
}

TEST_F(OverlayTest, EachNodeLiftsOnlyItsOwnBlock) {
  LNoClickLayer::barHeight = 50;
  auto *screen = put(rig.scene(), make<Node>()), *effect = put(rig.scene(), make<Node>());
  LNoClickLayer::shareLNoClickLayer(screen);
  EXPECT_TRUE(reachable({160, 50}));
  EXPECT_FALSE(reachable({160, 51}));
  LNoClickLayer::shareLNoAllClickLayer(effect);
  LNoClickLayer::shareLNoAllClickLayer(effect); // counts once
  EXPECT_FALSE(reachable({160, 50}));
  LNoClickLayer::RemoveNoClickLayer(effect);
  EXPECT_TRUE(reachable({160, 50}));
  EXPECT_FALSE(reachable({160, 51}));
  LNoClickLayer::shareLNoAllClickLayer(effect);
  LNoClickLayer::RemoveNoClickLayer(screen);
  EXPECT_FALSE(reachable());
  effect->remove();
  EXPECT_TRUE(reachable());
  EXPECT_FALSE(LNoClickLayer::getIsExist());
  LNoClickLayer::barHeight = 0;
}

struct Owner : Object, KBanlanceAlertDelegate {
  int closed = 0;
  void eixtBalanceAlert(KBanlanceAlert*) override { closed++; }
};

TEST_F(OverlayTest, ADialogGoesWithItsClosingButton) {
  for (bool modal : {false, true}) {
    auto owner = make<Owner>();
    auto* dialog = put(rig.scene(), KBanlanceAlert::create(DS(200, 100), modal), {.at = {160, 240}});
    dialog->setDelegate(owner.get());
    auto more = captioned("More", DS(80, 39), [&] { told += 'm'; }),
         close = captioned("Close", DS(80, 39), [&] { told += 'c'; });
    dialog->addBtn(more, DP(50, 50), false);
    dialog->addBtn(close, DP(150, 50), true);
    told.clear();
    EXPECT_FALSE(reachable());
    rig.tap(more.get());
    EXPECT_EQ(owner->closed, 0);
    rig.tap(close.get());
    EXPECT_EQ(told, "mc");
    EXPECT_EQ(owner->closed, 1);
    EXPECT_TRUE(reachable());
    // Gone with its parent, it blocks nothing either.
    put(rig.scene(), KBanlanceAlert::create(DS(200, 100), modal))->remove();
    EXPECT_TRUE(reachable());
    // The back key closes it, too, as long as nothing lies above.
    Ref<Node> other = put(rig.scene(), KBanlanceAlert::create(DS(200, 100), modal));
    auto above = alert("Hello");
    rig.key(Key::Back);
    EXPECT_TRUE(other->onStage());
    above->remove();
    above = nullptr;
    rig.key(Key::Back);
    EXPECT_FALSE(other->onStage());
  }
}

TEST_F(OverlayTest, AnAlertCoversTheDialogBelow) {
  auto* dialog = put(rig.scene(), KBanlanceAlert::create(DS(200, 100), true), {.at = {160, 240}});
  auto more = captioned("More", DS(180, 80), [&] { told += 'm'; });
  dialog->addBtn(more, DP(100, 50), false);
  rig.down({160, 240});
  auto opened = alert("Hello"); // from the server, while a finger lies on the dialog
  rig.up();
  EXPECT_EQ(more->getTouchState(), Normal);
  told.clear();
  for (float seconds : {0.f, .2f}) {
    rig.step(seconds);
    rig.tap({160, 240});
    EXPECT_EQ(told, "");
  }
  rig.tap(button(*opened, 0));
  EXPECT_FALSE(opened->onStage());
  put(rig.scene(), LMenu::create(DS(320, 480)), {.at = {160, 240}, .z = -1})->setTarget([this] { told += "below"; });
  rig.tap({160, 240});
  EXPECT_EQ(told, "m");
  EXPECT_FALSE(reachable());

  alert("Hello");
  rig.step(.2);
  put(rig.scene(), KBanlanceAlert::create(DS(200, 100), true), {.at = {160, 240}, .z = over::dialog.z})
      ->addBtn(captioned("Later", DS(180, 80), [&] { told = "later"; }), DP(100, 50), false);
  rig.tap({160, 240});
  EXPECT_EQ(told, "later") << "the younger one lies above the alert";
}

TEST_F(OverlayTest, OnePromptAtATime) {
  rig.pictureSize("prompt_open_bg.png", DS(200, 60));
  rig.pictureSize("other/prompt_level.png", DS(140, 25));
  LPromptBox::promptFinish(); // none
  auto* prompt = LPromptBox::shareLPromptBox(120);
  EXPECT_EQ(prompt->childAt(1)->box(), (Rect{140, 33 - 12.5f, 42, 25}));
  EXPECT_EQ(LPromptBox::shareLPromptBox("prompt_5_open.png"), prompt);
  EXPECT_EQ(prompt->count(), 1) << "it tells of the button that was touched last";
  rig.step(.05);
  LPromptBox::promptFinish();
  auto* next = LPromptBox::shareLPromptBox(-5, false);
  EXPECT_NE(next, prompt);
  rig.step(.05, 3);
  EXPECT_EQ(rig.scene()->count(), 2); // the first has gone
  rig.step(.5, 2);
  EXPECT_EQ(LPromptBox::shareLPromptBox(-5), next) << "asked for again, it stays longer";
  rig.step(.5, 2);
  EXPECT_EQ(rig.scene()->count(), 2);
  rig.step(.5, 2);
  EXPECT_EQ(rig.scene()->count(), 1);
  rig.down({160, 400});
  LPromptBox::shareLPromptBox(1);
  rig.step(.5, 4);
  EXPECT_EQ(rig.scene()->count(), 2);
  rig.up(); // also when the button that opened it has gone under the finger
  rig.step(.05, 4);
  EXPECT_EQ(rig.scene()->count(), 1);
  rig.down({160, 400});
  LPromptBox::shareLPromptBox(1);
  rig.up();
  rig.step(.5, 2);
  EXPECT_EQ(rig.scene()->count(), 2) << "a short tap leaves time to read it";
  rig.step(.5, 2);
  LPromptBox::shareLPromptBox(1);
  stage().replace(make<Scene>());
  rig.step(1 / 60.);
  LPromptBox::promptFinish();
}

TEST_F(OverlayTest, ADrawerStacksItsCompartments) {
  auto* drawer = put(rig.scene(), make<KDrawer>(DS(320, 400), 300.f, 3, [](int index) {
                       return make<KDrawerContainer>(300.f, 10.f, DS(100, 40), index * 3 + 1); // one to three rows
                     }));
  const float tops[] = {400, 350, 260};
  for (int i = 0; i < 3; i++) {
    const Rect box = drawer->childAt(1)->childAt(i)->box();
    EXPECT_EQ(box, (Rect{10, tops[i] - (i * 40 + 50), 300, i * 40.f + 50}));
  }
}

struct Choice : TCommonAlertView {
  std::string& told;
  Choice(std::string& told, bool builds) : told(told), builds(builds) {}
  bool initView() override {
    put(this, LButton::create({100, 40}), {.anchor = {0, 0}})->setTarget([this] {
      told += 'i';
      remove();
    });
    return builds;
  }
  bool builds;
};

TEST_F(OverlayTest, AnAlertViewTakesAllThatItsButtonsLeave) {
  EXPECT_FALSE(make<Choice>(told, false));
  put(rig.scene(), make<Choice>(told, true));
  EXPECT_FALSE(reachable());
  EXPECT_EQ(GAlertView::open(), 1);
  rig.tap({10, 10});
  EXPECT_EQ(std::exchange(told, ""), "i");
  EXPECT_TRUE(reachable());
  EXPECT_EQ(GAlertView::open(), 0);
}

TEST_F(OverlayTest, QueuedAlertsGoOneByOne) {
  std::vector<Ref<Node>> nodes{make<Node>(), make<Node>()};
  for (auto& node : nodes) TAlertController::shareAlertController()->addAlert(node);
  for (size_t i = 0; i < nodes.size(); i++) {
    EXPECT_FALSE(reachable()) << "a tap in the first moment";
    EXPECT_TRUE(nodes[i]->onStage());
    rig.step(.5);
    EXPECT_FALSE(reachable());
    EXPECT_FALSE(nodes[i]->onStage());
  }
  EXPECT_TRUE(reachable());
  TAlertController::shareAlertController()->addAlert(nodes[0]);
  TAlertController::release();
  EXPECT_TRUE(reachable());
}

TEST_F(OverlayTest, ACountDownOpensItsButton) {
  for (int seconds : {3, 0}) {
    auto opened = KCountDownAlert::create(seconds, "Wait");
    for (int i = 0; i < std::max(seconds, 1); i++) {
      rig.tap({160, 212});
      EXPECT_FALSE(reachable());
      EXPECT_TRUE(opened->onStage());
      rig.step(1);
    }
    rig.tap({160, 212});
    EXPECT_FALSE(opened->onStage());
    EXPECT_TRUE(reachable());
  }
}

TEST(Column, StacksItsNodes) {
  for (auto [alignment, x] :
       {std::pair{TNodeAlignmentLeft, 0.f}, {TNodeAlignmentCenter, 20.f}, {TNodeAlignmentRight, 40.f}}) {
    std::vector<Ref<Node>> nodes{make<Node>(), make<Node>()};
    nodes[0]->setSize({40, 20});
    nodes[1]->setSize({10, 30});
    auto column = TViewNode::createWithInfo(nodes, alignment, 10);
    EXPECT_EQ(column->size(), (Size{40, 70}));
    EXPECT_EQ(nodes[0]->box().y, 40);
    EXPECT_EQ(nodes[1]->box(), (Rect{x * 3 / 4, 0, 10, 30}));
  }
  EXPECT_FALSE(TViewNode::createWithInfo({}, TNodeAlignmentLeft, 10));
}

} // namespace
