#pragma once
// Which of his teams the player sends into a kind of battle: that one at the top, the others below it in a list. Their
// heroes and pets can be changed here, too. Whoever shows a team hears of all that from the notices about teams.
#include "engine/scene/node.h"
#include "player/teams.h"

#include <set>

class LTableView;
class LTableViewCell;
class WHomeTeamLayer;

class WSelectTeamLayer : public eng::Layer {
public:
  explicit WSelectTeamLayer(tGameMode mode);

private:
  eng::Ref<LTableViewCell> row(int team);
  tGameMode mode_;
  std::vector<int> others_;
  std::set<int> turned_; // rows that show their pets
  WHomeTeamLayer* team_;
  LTableView* list_;
};
