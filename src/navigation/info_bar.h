#pragma once
// The bar along the upper edge of the main scene: who the player is and what he has.
#include "player/coins.h"
#include "player/levels.h"
#include "player/prepaid.h"
#include "player/vigor.h"
#include "ui/buttons.h"

namespace eng {
class Bar;
class Digits;
class Label;
} // namespace eng
class LUseInfoBombBox;

class InfoBar : public LButton,
                KExpLevelSystemNotification,
                KCoinSystemNotification,
                KPrepaidSystemNotification,
                KVigorSystemNotification {
public:
  InfoBar();
  void onEnter() override;
  void onExit() override;

private:
  void expPercentNotification() override;
  void levelNotification() override;
  void coinNotification() override;
  void prepaidNotification() override;
  void vigorNotification() override;
  void vigorMaxLimitNotification() override { vigorNotification(); }
  void vigorRemainTimeNotification() override;
  void buyVigorNotification(int code, RBuyType type) override;

  eng::Label* number(eng::Vec at, eng::Color color);
  eng::Bar* bar(const char* name, eng::Vec at, const char* ground, eng::Vec rimAt);
  void addPlus(eng::Size size, eng::Vec at, eng::Vec gap, eng::Call<void()> tapped); // in its lower right corner

  eng::Label *coins_, *diamonds_, *vigorText_, *clock_;
  eng::Digits* level_;
  eng::Bar *vigor_, *exp_;
  eng::Weak<LUseInfoBombBox> box_;
};
