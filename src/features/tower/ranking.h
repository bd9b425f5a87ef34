#pragma once
// Who has climbed the tower highest, with the prizes of the first places.
#include "engine/scene/node.h"

class Ranking;

class RPushTowerRankLayer : public eng::Node {
public:
  RPushTowerRankLayer();

private:
  void ask();
  void show();
  Ranking* list_;
};
