#pragma once
#include "engine/scene/node.h"
#include "player/cards.h"

// A hero's card comes towards the player until he touches the screen: then it goes back to where it was.
class GShowCard : public eng::Modal {
public:
  GShowCard(const KCardInfoModel& card, eng::Vec from); // the middle of the card that was tapped
  void ccTouchEnded(const eng::Touch&) override { flyBack(); }
  bool key(eng::Key key) override;

private:
  void flyBack();
  eng::Node* card_;
  const eng::Vec from_;
};
