#pragma once
// The way to the three trees of talents, and what talents cost besides coins.
#include "navigation/framed_screen.h"
#include "player/talents.h"

class NumberSlot;

class MTalentSelect : public FramedScreen, public WTalentSystemNotification {
public:
  MTalentSelect();
  void onEnter() override;

private:
  void TalentUpdate(int) override { reload(); }
  void reload();
  NumberSlot *honour_, *cardCores_;
};
