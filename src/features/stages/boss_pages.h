#pragma once
#include "engine/scene/node.h"

class KMonsterInfo;

// Before a battle with a boss, behind two tabs: what lies behind him, for the screen to fill, and his skills.
class BossPages : public eng::Node {
public:
  explicit BossPages(const KMonsterInfo* boss);   // its place is that of the tabs' middle
  eng::Node* prizes() const { return pages_[0]; } // 275 x 115 units

private:
  void showPage(int page);
  eng::Node* pages_[2];
};
