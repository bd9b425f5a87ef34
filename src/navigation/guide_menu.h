#pragma once
// The list from which the player sees a guide again.
#include "engine/scene/node.h"

class KGuideMenu : public eng::Layer {
public:
  KGuideMenu();
};
