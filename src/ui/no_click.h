#pragma once
#include "effects/steps.h"

// Keeps the player from pressing anything while a screen changes or an effect plays. Each block belongs to a node: it
// lifts only its own, and takes it along when it goes.
//
//   LNoClickLayer::shareLNoAllClickLayer(this);
//   after(1.5f, [this] { LNoClickLayer::RemoveNoClickLayer(this); });
class LNoClickLayer : public eng::Layer {
public:
  static void shareLNoAllClickLayer(eng::Node* owner); // over the whole screen
  static void shareLNoClickLayer(eng::Node* owner);    // above the bottom bar
  static void RemoveNoClickLayer(eng::Node* owner);
  static bool getIsExist();          // any
  static inline float barHeight = 0; // of the bottom bar, while there is one

  explicit LNoClickLayer(float threshold = 0); // touches above it are blocked
  bool ccTouchBegan(const eng::Touch& touch) override { return touch.at.y > threshold_; }
  bool key(eng::Key key) override { return key == eng::Key::Back; }
  void onEnter() override;
  void onExit() override;

private:
  float threshold_;
};

// Plays an effect in a node and then goes on, with all touches kept off meanwhile:
//
//   playThen(ground, inTurn({burst, flight}), {this, &Screen::showResult});
void playThen(eng::Node* host, EffectStep effect, eng::Call<void()> then = {});

// The same for whatever else plays and tells its end: flyInto(…, untouched(this, {this, &Screen::showResult})).
eng::Call<void()> untouched(eng::Node* owner, eng::Call<void()> then = {});
