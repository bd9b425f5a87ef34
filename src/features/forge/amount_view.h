#pragma once
// A box in which the player slides to a number, and sees what it costs in coins and in points of some kind.
#include "ui/alert_views.h"
#include "ui/amount_slider.h"

#include <string>

class NumberSlot;

class AmountView : public TCommonAlertView {
protected:
  explicit AmountView(eng::Call<void(int amount)> chosen) : chosen_(std::move(chosen)) {}
  // The icon is that of the points, and the caption that of the first button.
  void build(eng::Ref<eng::Node> title, const char* icon, const char* caption, AmountSlider::Range range, int first);
  void tellEnd(std::string_view caption, const std::string& end, float x);
  eng::Node* box = nullptr; // 300 x 250 units

  struct Cost {
    int64_t coins = 0, points = 0;
  };
  virtual Cost costOf(int amount) const = 0;
  virtual Cost owned() const = 0;
  virtual std::string told(int amount) const = 0; // over the thumb
  virtual void start() = 0;
  void confirm(int amount);

  int amount = 0;
  bool coinsShort = false, pointsShort = false;

private:
  void showCost(int amount);
  const eng::Call<void(int)> chosen_;
  AmountSlider* slider_ = nullptr;
  NumberSlot *coins_, *points_;
};
