/*
 * Puts a test into the main scene with requests that wait, and gives it helpers to fill the bag,
 * open a screen and touch it. Pieces and heroes go straight into the shared systems, so a screen
 * opened afterwards finds them there. Taps are given in screen units and moved by the scene's
 * offset.
 */
#pragma once
// A bag with pieces from the game's own tables, in the main scene.
#include "engine/all_of.h"
#include "equipment/bag.h"
#include "navigation/main_scene.h"
#include "network/stand_in.h"
#include "player/coins.h"
#include "player/user.h"
#include "ui/alerts.h"
#include "ui/buttons.h"

#include <gmock/gmock.h>

struct Equipment : MainScene, StandIn {
  enum Serial {
    ShortSword = 130028,
    SteelSword = 130032,
    KnightsSword = 130038,
    Dawnblade = 130050,
    Buckler = 130005,
    BrokenSword = 131002,
    Copper = 130015,
    Iron = 130053,
  };
  Equipment() : StandIn(Waits) {}
  void push(const Fields& fields) {
    KEquipConnectionServer::shareKEquipConnectionServer()->protocolCallback8(false, fields);
  }
  KEquipSystem* bag = KEquipSystem::shareKEquipSystem();
  // The local reference ends on return, so the raw pointer is good only while the list holds the
  // piece.
  KEquipInfoModel* add(const std::string& id, int serial, int level = 0, const std::string& card = "0") {
    auto equip = eng::make<KEquipInfoModel>(id, serial, card);
    equip->setStrengthenLevel(level);
    bag->addEquipInfoModelToList(equip);
    return equip.get();
  }
  KCardInfoModel* hero(const std::string& id, int level = 40) {
    auto card = eng::make<KCardInfoModel>(id, 1006114);
    card->setCardLevel(level);
    KCardSystem::shareKCardSystem()->addCardInfoModelToList(card);
    return card.get();
  }

  template <class T> T* open(eng::Ref<T> screen) {
    // The empty layer takes index 0, so the opened screen lies at index 1.
    main->setLayerNoVisible(eng::make<eng::Layer>());
    main->pushLayerNoVisible(screen);
    rig.step();
    return screen.get();
  }
  using MainScene::tap;
  void tap(float x, float y) { // in the units of the screen
    rig.tap(main->getOffPoint() + eng::Vec{x, y});
    rig.settle();
  }
  // Two columns, rows 69 apart: cell 3 gives x 250 and y 224 - 69 = 155.
  void tapCell(int cell) { tap(cell % 2 ? 250 : 115, 224 - 69 * float(cell / 2)); }
  void confirm() { tap(259, 35); }
  bool press(const char* name) {
    if (!rig.shown(name)) return false;
    rig.tap(name);
    rig.step(.05, 20);
    return true;
  }
  std::string read() { // all texts on the screen
    std::string all;
    for (auto* label : allOf<eng::Label>(rig.scene()))
      if (label->reachable(label->toWorld(label->middle()))) all += label->text() + "|";
    return all;
  }
};
