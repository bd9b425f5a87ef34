#pragma once
// A box over all screens that shares a picture of a card, or an invitation. Who opens it hears how that went, and after
// a failure posts the notice "shareBottonUp" or "friendButtonUp", so that the player can try again. When the box goes,
// it posts "share box closed".
//
//   LShareLayer::create(card, ShareSpoils);
#include "sharing/share.h"
#include "ui/dialog.h"

class LShareLayer : public KBanlanceAlert {
public:
  static void create(eng::Node* card, ShareOccasion occasion);
  static void invite(); // with the player's code

  explicit LShareLayer(eng::Call<void()> share);

private:
  void leave() override;
};
