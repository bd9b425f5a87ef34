#pragma once
#include "engine/draw/sheet.h"
#include "engine/scene/node.h"

// Three seconds in place of battles that are not shown; then whoever has opened it goes on, and takes it away:
//
//   auto* sweep = put(stage().running(), make<RSweepAnimation>(count));
//   sweep->stopped = {this, &Screen::showRewards};
class RSweepAnimation : public eng::Modal {
public:
  explicit RSweepAnimation(int count); // of the battles
  eng::Call<void()> stopped;
  bool key(eng::Key key) override { return key == eng::Key::Back; } // nothing below is left meanwhile

private:
  void addCounter(int count);
  void addBlades();
  void addBurst();
  eng::Sheet sheet_{"battle_ui/sweep_animation_default.mat"};
};
