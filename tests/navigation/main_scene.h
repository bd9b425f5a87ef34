#pragma once
// The main scene on a hand-stepped stage, with the game's own pictures. A test that derives from StandIn, too, answers
// what the screens ask; at_home.h has the server's own answers.
#include "data/device.h"
#include "engine/app/rig.h"
#include "engine/io/prefs.h"
#include "navigation/controller.h"
#include "places.h"
#include "player/levels.h"
#include "support/layout.h"
#include "time_of.h"
#include "ui/no_click.h"

struct InMainScene : Device {
  eng::Rig rig{{320, 480}};
  LTabBarController* main = nullptr;
  InMainScene() {
    eng::files::setPackage(places::package);
    eng::files::addPath("iphone");
    CCPDefine::unitIdentifier();
  }
  LTabBarController* open(eng::Ref<eng::Scene> scene) {
    eng::stage().replace(scene);
    scene = nullptr;
    rig.step();
    return LTabBarController::shareLTabBarController();
  }
  void open(eng::Ref<eng::Node> screen) { // in place of all others
    main->setLayerNoVisible(screen);
    screen = nullptr;
    rig.settle();
  }
  void tap(std::string_view name) {
    rig.tap(name);
    rig.settle();
  }
  // What a frame costs while a finger moves the list that lies there, in milliseconds.
  double scrolling(const std::function<void()>& frame) {
    const eng::Vec finger = main->getOffPoint() + eng::Vec{130, 100};
    float way = 0;
    rig.down(finger);
    const double time = timeOf([&] {
      rig.move(finger + eng::Vec{0, way += 10});
      frame();
    });
    rig.up();
    return time;
  }
  double scrolling() {
    return scrolling([this] { rig.step(); });
  }
  // Waits until the player can touch things again, and answers how long that took.
  double blocked() {
    for (double time = 0;; time += .05) {
      if (!LNoClickLayer::getIsExist()) return time;
      rig.step(.05);
    }
  }
};

struct MainScene : InMainScene {
  MainScene() { main = open(LTabBarController::goBackScene()); }
};
