#pragma once
// What a skill does now and on its next level, in two boxes. With a hero, also how strongly he uses it.
#include "engine/text/label.h"
#include "player/cards.h"

class PSkillIntroduceNode : public eng::Node {
public:
  PSkillIntroduceNode();
  void show(bool next, int serial, const KCardInfoModel* card, int place); // one of the boxes
  eng::Node* getBox(bool next) const { return boxes_[next]; }

  static eng::Ref<eng::Node> createSkillCleanView(); // what it means to forget a skill

private:
  std::array<eng::Node*, 2> boxes_;
};
