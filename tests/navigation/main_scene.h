#pragma once
// The main scene on a hand-stepped stage, with the game's own pictures.
#include "data/device.h"
#include "engine/app/rig.h"
#include "engine/io/prefs.h"
#include "navigation/controller.h"
#include "places.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/no_click.h"

struct MainScene : Device {
  eng::Rig rig{{320, 480}};
  LTabBarController* main;
  MainScene() {
    eng::files::setPackage(places::package);
    eng::files::addPath("iphone");
    CCPDefine::unitIdentifier();
    main = open(LTabBarController::goBackScene());
  }
  LTabBarController* open(eng::Ref<eng::Scene> scene) {
    eng::stage().replace(scene);
    scene = nullptr;
    rig.step();
    return LTabBarController::shareLTabBarController();
  }
  // Waits until the player can touch things again, and answers how long that took.
  double blocked() {
    for (double time = 0;; time += .05) {
      if (!LNoClickLayer::getIsExist()) return time;
      rig.step(.05);
    }
  }
};
