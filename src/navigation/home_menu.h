#pragma once
// The home screen.
#include "engine/scene/node.h"

class LHomeMenu : public eng::Layer {
public:
  LHomeMenu();
};
