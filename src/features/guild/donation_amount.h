#pragma once
// The player slides to the points of contribution that he wants to gain, sees what they cost, and gives that much.
#include "guild/guild.h"
#include "ui/number_slot.h"

class AmountSlider;

class HProgressBarView : public eng::Modal {
public:
  explicit HProgressBarView(NGuildManager::Donation currency); // coins or diamonds

private:
  void showPrice(int points);
  void sureContriBute();
  void give();
  int price(int points) const;

  const NGuildManager::Donation currency_;
  int step_ = 1;            // points for a diamond; for coins any number of points will do
  float pricePerPoint_ = 0; // 0 while nothing can be given
  int64_t balance_;
  NumberSlot *price_, *points_;
  AmountSlider* slider_;
};
