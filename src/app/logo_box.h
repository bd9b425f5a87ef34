#pragma once
#include "engine/draw/sprite.h"

#include <array>

// The game's name in four pieces over a hero who rises behind them and waves. Its origin is the middle of the emblem;
// nothing shows until it runs what getAnimation() gives. No scene uses it yet.
class LogoBox : public eng::Layer {
public:
  LogoBox();
  eng::Action getAnimation();

private:
  eng::Action getWenZiAnimation(int word); // a word pops up
  void bodyAnimation();                    // the hero grows
  void armAnimation();                     // and waves both arms
  void eyesAnimation();                    // his eyes flash again and again
  void eyesAnimationOnce();
  std::array<eng::Sprite*, 9> parts_; // four words, chest, head, eyes, and the arms
};
