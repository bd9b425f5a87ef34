#pragma once
// A player of the local server in the main scene, with all that he has:
//
//   struct Tavern : AtHome {
//     Tavern() : AtHome({{"coins", {"5"}}}) {}
//   };
//   TEST_F(Tavern, SellsHeroes) {
//     open(screen("LCardListShow", "sell"));
//     tap("Accept");
//   }
#include "navigation/main_scene.h"
#include "player/play.h"

struct AtHome : InMainScene, LoggedIn {
  explicit AtHome(const server::Values& begin = {}, const std::function<void(const std::string& folder)>& prepare = {},
                  server::Account begins = server::Account::Veteran)
      : LoggedIn(root, begin, prepare, begins) {}
  void SetUp() override {
    ASSERT_TRUE(upToDate());
    main = open(LTabBarController::goBackScene());
    main->gotoHomeMenuLayer(); // where no guide shows him around
    rig.settle();
  }
};
