#pragma once
#include "engine/scene/node.h"
#include "player/cards.h"

// The combinations that a hero can belong to, for the lower half of his page. Those of the main team come first.
class CardCombforCardInfo : public eng::Node {
public:
  explicit CardCombforCardInfo(const KCardInfoModel& hero);
};
