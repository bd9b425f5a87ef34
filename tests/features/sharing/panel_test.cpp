// What lies below the news, and how often they can be shared.
#include "engine/all_of.h"
#include "navigation/main_scene.h"
#include "sharing/box.h"
#include "sharing/panel.h"
#include "shell/java_machine.h"
#include "soon.h"
#include "ui/alerts.h"
#include "ui/awards.h"

#include <algorithm>

using namespace eng;

namespace {

struct Sharing : MainScene {
  // Static, so that one machine serves all tests of this fixture.
  Sharing() { static JavaMachine machine; }
  long shared() const {
    return std::ranges::count_if(rig.log, [](auto& line) { return line.find("shares picture") != line.npos; });
  }
  // Tries until an alert is on the stage, then removes the first. The list was read before that,
  // so it is still not empty and the result is true.
  bool closeAlert() {
    return soon([] {
      const auto alerts = allOf<GAlertView>(stage().running());
      if (!alerts.empty()) alerts[0]->remove();
      return !alerts.empty();
    });
  }
};

TEST_F(Sharing, NewsAreSharedOnceUnlessThatFails) {
  const Vec share{100, 180}, icon{160, 234}, cross{277, 296};
  auto* below = put(rig.scene(), make<Node>());
  int ticks = 0;
  // Due every .1 seconds, so a full second without a tick shows that the box has stopped what lies
  // below.
  below->every("tick", .1f, [&](float) { ticks++; });
  main->addLayer(make<LShareAccountUi>(LShareAccountUi::News{"Level 10", 15, "I am strong!", ShareLevel}, nullptr));
  main->addLayer(make<LShareAccountUi>(LShareAccountUi::News{"Chapter 1", 10, "I have won it!", ShareChapter}, below));
  rig.step(.1, 10);
  EXPECT_EQ(ticks, 0);

  rig.tap(share);
  rig.step();
  rig.tap(icon);
  EXPECT_EQ(shared(), 1);
  ASSERT_TRUE(closeAlert());
  rig.tap(icon);
  EXPECT_EQ(shared(), 1);
  // A refusal that comes after the share opens it for another try, so the next tap on the icon
  // makes the second share.
  VJ::VJPlatform::GetInstance()->notifyShareObserver({FacebookPlatform, 1, "refused"});
  ASSERT_TRUE(closeAlert());
  rig.tap(icon);
  EXPECT_EQ(shared(), 2);
  ASSERT_TRUE(closeAlert());

  EXPECT_TRUE(main->getShowLayer(0));
  EXPECT_EQ(ticks, 0);
  rig.tap(cross);
  EXPECT_FALSE(main->getShowLayer(0));
  rig.step(.1, 3);
  EXPECT_GT(ticks, 0);
}

TEST_F(Sharing, WhatComesMeanwhileLiesAboveTheBoxAndIsAnsweredFirst) {
  LShareLayer::invite();
  const auto box = allOf<LShareLayer>(rig.scene()).at(0);
  alert("Hello");
  rig.step(.1, 5);
  LAwardAlertView::shareAwardAlertView()->addAlert(make<YDropNode>(DropCoin, 0, 0, 300));
  for (int above = 0; above < 2; above++) {
    rig.step(.1, 15);
    // Held by a Ref, so that it can still be asked after the tap has taken it off the stage.
    Ref<Node> top = rig.scene()->childAt(rig.scene()->count() - 1);
    ASSERT_NE(top.get(), box);
    // The alert goes by its OK; what shows none is tapped in its middle.
    rig.tap(rig.shown("OK").value_or(top->middle()));
    EXPECT_FALSE(top->onStage());
  }
  EXPECT_EQ(rig.scene()->childAt(rig.scene()->count() - 1), box);
}

} // namespace
