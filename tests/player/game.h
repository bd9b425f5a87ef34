/*
 * Sets up the clock, the tables and the network hooks that tests of the player's systems start
 * from, and takes them down again. The constructor writes the tables before a test first asks a
 * system for them; tests may write more of their own.
 */
#pragma once
// The player's systems on a device without package, by a clock that the test sets. Requests are answered with nothing.
#include "data/device.h"
#include "engine/app/rig.h"
#include "engine/core/clock.h"
#include "network/manager.h"
#include "player/hooks.h"

#include <gmock/gmock.h>

class Game : public Device {
protected:
  Game() {
    eng::setClock([this] { return now * 1000; });
    // Tests work out their expected values from these rows.
    write("base_config",
          "1\nkey;type;value;\n"
          "Config_of_ItemStrength;DICT;{'grade_top':'60','greater_grade':'5','grade_line':'20',"
          "'smelt_factor':'3','coin_factor':'150','money_factor':'2'};\n"
          "Config_of_StrengthPoint;DICT;{'coin_base':'2','coin_up':'1','money_base':'4','money_up':'2'};\n"
          "ItemQuality_Max_Times;DICT;{'3':'30'};\n"
          "ItemQuality_Radio;DICT;{'1':'1','2':'2','3':'3'};\n"
          "ItemQuality_add;DICT;{'3':'10/20'};\n"
          "Config_of_Equipment_Sale;INT;20;\n"
          "Config_of_Talent;DICT;{'limit_grade':'25'};\n"
          "Config_of_Smelt;INT;-1;\n"
          "Money_for_PurchaseVigor;DICT;{'0':'100','1':'10','2':'20'};\n"
          "Recharge_and_PurchaseVigor;DICT;{'0':'3','60':'6'};\n");
    // Types 1, 2 and 3 differ in the bag: pieces of type 2 are piled.
    write("item_info", "1\nserial;name;description;type;quality;\n"
                       "100;Sword;;1;3;\n101;Shield;;1;2;\n200;Copper;;2;1;\n201;Tin;;2;1;\n300;Splinter;;3;1;\n");
    // The hook holds this, so the destructor has to clear it before alerts is gone.
    YNetManager::hooks.alert = [this](const NetAlert& alert) { alerts.push_back(alert); };
    YNetManager::shareYNetManager()->setSataSimulationMode(true);
  }
  ~Game() override {
    YNetManager::cleanAllSystem();
    YNetManager::hooks = {};
    playerHooks = {};
  }
  void wait(int seconds) {
    // The clock moves on before each step, one second at a time, so timers see every second in
    // turn instead of one leap.
    for (; seconds > 0; seconds--) {
      now++;
      rig.step(1);
    }
  }

  eng::Rig rig;
  int64_t now = 1'700'000'000; // seconds
  std::vector<NetAlert> alerts;
};
