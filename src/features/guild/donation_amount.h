#pragma once
// The player slides to the points of contribution that he wants to gain, sees what they cost, and gives that much.
#include "guild/guild.h"
#include "ui/number_slot.h"

class AmountSlider;

// What points of contribution cost, when a coin or diamond brings so many. What is left of one costs a whole one.
int priceOfPoints(int points, float pointsForOne);

class HProgressBarView : public eng::Modal {
public:
  explicit HProgressBarView(NGuildManager::Donation currency); // coins or diamonds

private:
  int price(int points) const { return priceOfPoints(points, pointsForOne_); }
  void showPrice(int points);
  void sureContriBute();
  void give(int price);

  const NGuildManager::Donation currency_;
  const float pointsForOne_;
  const int64_t balance_;
  NumberSlot *price_, *points_;
  AmountSlider* slider_;
};
