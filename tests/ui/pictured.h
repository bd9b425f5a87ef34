#pragma once
// A hand-stepped stage with the game's own tables and pictures.
#include "data/device.h"
#include "engine/app/rig.h"
#include "engine/draw/sprite.h"
#include "network/manager.h"
#include "places.h"
#include "support/layout.h"
#include "ui/sheets.h"

#include <gmock/gmock.h>

struct GamePictures : Device {
  GamePictures() {
    eng::files::setPackage(places::package);
    eng::files::addPath("iphone");
    CCPDefine::unitIdentifier();
    keepSheets();
    rig.scene();
  }

  // The names of the pictures that a node shows, its own one first.
  static std::vector<std::string> pictures(eng::Node* node) {
    std::vector<std::string> names;
    if (!node || !node->visible()) return names;
    auto* sprite = eng::as<eng::Sprite>(node);
    if (sprite && sprite->frame() && !sprite->frame()->name.empty()) names.push_back(sprite->frame()->name);
    for (int i = 0; i < node->count(); i++)
      for (auto& name : pictures(node->childAt(i))) names.push_back(name);
    return names;
  }
  eng::Rig rig{{320, 480}};
};
