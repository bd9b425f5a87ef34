#pragma once
#include "player/cards.h"

#include "ui/modal_page.h"

// A hero's card comes towards the player until he touches the screen: then it goes back to where it was.
class GShowCard : public ModalPage {
public:
  GShowCard(const KCardInfoModel& card, eng::Vec from); // the middle of the card that was tapped
  void ccTouchEnded(const eng::Touch&) override { leave(); }

private:
  void leave() override;
  eng::Node* card_;
  const eng::Vec from_;
};
