#pragma once
// The player chooses the hero whom his luck is to bring, among some who change each day, or for diamonds.
#include "navigation/framed_screen.h"
#include "network/fields.h"
#include "support/systems.h"

class Countdown;
class KScrollBoard;
class NumberSlot;

class WSelectLuckyHeroLayer : public FramedScreen {
public:
  explicit WSelectLuckyHeroLayer(int chosen); // 0: none

private:
  void requestHeroList(bool others = false);
  void showOffer(int result, const Fields& answer);
  eng::Ref<eng::Node> cell(int index);
  void selectAction(int hero);
  void refreshAction();
  void confirmSelectAction();
  void confirmed(bool failed, const Fields& answer);

  int chosen_;
  std::vector<int> heroes_;
  int fee_ = 0;
  KScrollBoard* board_;
  NumberSlot* price_;
  Countdown* left_;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { requestHeroList(); }};
};
