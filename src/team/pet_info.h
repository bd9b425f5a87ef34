#pragma once
// A pet in detail, with its price when that is set: overlayScreen(screen("JCCPetInfo", serial)).
#include "data/heroes.h"
#include "engine/scene/node.h"

class JCCPetInfo : public eng::Modal {
public:
  explicit JCCPetInfo(const KCardInfo& pet);
};
