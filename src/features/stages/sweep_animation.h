#pragma once
#include "battle/view/balance_data.h"
#include "engine/draw/sheet.h"
#include "engine/scene/node.h"

// A scene of three seconds in place of the battles of a sweep; then comes what they have brought.
class WSweepAnimation : public eng::Layer {
public:
  WSweepAnimation(int count, eng::Ref<YBalanceDataNode> won);

private:
  void addCounter(int count);
  void addBlades();
  void addBurst();
  void animationStop();
  eng::Sheet sheet_{"battle_ui/sweep_animation_default.mat"};
  eng::Ref<YBalanceDataNode> won_;
};
