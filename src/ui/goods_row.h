#pragma once
#include "engine/scene/node.h"
#include "player/rewards.h"

// Goods of a gift pack or a shop: picture, name and amount in a row.
class JCCModel : public eng::Node {
public:
  // byChance: the pack does not always hold it.
  static eng::Ref<JCCModel> create(eng::Ref<YDropNode> goods, bool byChance = false, int userTime = 0);
  int getId() const { return goods_->getDropThingNumber(); }
  int getType() const { return goods_->getDropType(); }
  int getLeve() const { return goods_->getDropThingLevel(); }
  PROP(int, UserTime)

private:
  eng::Ref<YDropNode> goods_;
};
