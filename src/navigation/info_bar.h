/*
 * Declares a button that also listens to four player systems, each override renewing the part of
 * the bar that shows its value. The handlers are private, since the systems call them through the
 * notification interfaces.
 */
#pragma once
// The bar along the upper edge of the main scene: who the player is and what he has.
#include "player/coins.h"
#include "player/levels.h"
#include "player/prepaid.h"
#include "player/vigor.h"
#include "ui/buttons.h"

namespace eng {
class Digits;
class Label;
} // namespace eng
class LNumber;
class LProgressView;
class LUseInfoBombBox;

class InfoBar : public LButton,
                public KExpLevelSystemNotification,
                public KCoinSystemNotification,
                public KPrepaidSystemNotification,
                public KVigorSystemNotification {
public:
  InfoBar();

private:
  void expPercentNotification() override;
  void levelNotification() override;
  void coinNotification() override;
  void prepaidNotification() override;
  void vigorNotification() override;
  // The limit is part of both the filling and the text: 60 of 120 is half, 60 of 150 only .4.
  void vigorMaxLimitNotification() override { vigorNotification(); }
  void vigorRemainTimeNotification() override;
  void buyVigorNotification(int code, RBuyType type) override;

  void showBoxWhileHeld();
  void addName();
  LNumber* addCount(float right, eng::Color color);
  void addBars();
  void addPlus(eng::Vec at, eng::Call<void()> tapped);

  // Plain pointers to nodes put on the bar; they hold only as long as those nodes stay there.
  LNumber *coins_, *diamonds_;
  LProgressView *vigor_, *exp_;
  eng::Digits* level_;
  eng::Label *vigorText_, *clock_;
  // Weak because the box removes itself after its closing action.
  eng::Weak<LUseInfoBombBox> box_;
};
