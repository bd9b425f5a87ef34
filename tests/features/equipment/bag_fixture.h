#pragma once
// A bag with pieces from the game's own tables, in the main scene.
#include "equipment/bag.h"
#include "navigation/main_scene.h"
#include "network/manager.h"
#include "player/coins.h"
#include "player/user.h"
#include "ui/alerts.h"
#include "ui/buttons.h"

#include <gmock/gmock.h>
#include <set>

struct Equipment : MainScene {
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
  // The test answers what is asked about equipment; all else fails at once.
  struct Asked {
    int command;
    eng::Call<void(bool failed, const Fields&)> answered;
  };
  std::vector<Asked> asked;
  std::set<int> answers{32, 36, 39, 40, 41, 42, 63, 90, 93, 94, 228, 236};
  Equipment() {
    YNetManager::hooks.line = [this](int command, const Fields& request, const auto& answered) {
      if (answers.contains(command)) asked.push_back({command, answered});
      else answered(true, request);
    };
  }
  ~Equipment() override { YNetManager::hooks.line = {}; }
  void answer(int command, const Fields& fields, bool failed = false) { // to the oldest request, if there is one
    const auto request = std::ranges::find(asked, command, &Asked::command);
    if (request == asked.end()) return;
    const auto answered = request->answered;
    asked.erase(request);
    answered(failed, fields);
  }
  void push(const Fields& fields) {
    KEquipConnectionServer::shareKEquipConnectionServer()->protocolCallback8(false, fields);
  }
  KEquipSystem* bag = KEquipSystem::shareKEquipSystem();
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
    main->setLayerNoVisible(eng::make<eng::Layer>());
    main->pushLayerNoVisible(screen);
    rig.step();
    return screen.get();
  }
  void tap(float x, float y) { // in the units of the screen
    rig.tap(main->getOffPoint() + eng::Vec{x, y});
    rig.settle();
  }
  void tapCell(int cell) { tap(cell % 2 ? 250 : 115, 224 - 69 * float(cell / 2)); }
  void confirm() { tap(259, 35); }
  void tapButton(int index) { // of the question that lies on top
    auto* scene = rig.scene();
    eng::Ref<GAlertView> box;
    for (int i = 0; i < scene->count(); i++)
      if (auto* one = eng::as<GAlertView>(scene->childAt(i))) box = one;
    ASSERT_TRUE(box);
    std::vector<LMenu*> buttons;
    find(box.get(), buttons);
    rig.tap(buttons[size_t(index)]);
    rig.settle();
  }
  bool press(const char* name) { // the last picture of that name that can be reached
    const auto frame = eng::picture(name)->frame();
    std::vector<eng::Sprite*> sprites;
    find(static_cast<eng::Node*>(rig.scene()), sprites);
    std::erase_if(sprites, [&](auto* one) { return one->frame() != frame || !one->reachable(one->toWorld({})); });
    if (sprites.empty()) return false;
    rig.tap(sprites.back());
    rig.step(.05, 20);
    return true;
  }
  std::string read() { // all texts on the screen
    std::vector<eng::Label*> labels;
    find(static_cast<eng::Node*>(rig.scene()), labels);
    std::string all;
    for (auto* label : labels)
      if (label->reachable(label->toWorld(label->middle()))) all += label->text() + "|";
    return all;
  }
  template <class T> static void find(eng::Node* node, std::vector<T*>& found) {
    if (auto* one = eng::as<T>(node)) found.push_back(one);
    for (int i = 0; i < node->count(); i++) find(node->childAt(i), found);
  }
};
