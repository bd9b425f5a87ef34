#pragma once
#include "engine/scene/node.h"

class PFairylandIntro : public eng::Modal { // explains the fairyland
public:
  PFairylandIntro();
};
