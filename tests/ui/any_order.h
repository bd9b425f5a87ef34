#pragma once
// Three fingers tap and drag at random on a page of widgets, and whatever a widget tells of them changes or removes
// another one, or itself. Nothing may crash, stay blocked or stay alive afterwards.
#include "ui/buttons.h"
#include "widgets.h"

#include <random>

struct AnyOrder : Widgets {
  std::mt19937 dice;
  int depth = 0;
  int below(int most) { return int(dice() % unsigned(most)); }

  virtual void fill() = 0; // puts on the page what has gone from it
  virtual void changeAny() = 0;
  void change() { // for the callbacks of all widgets
    if (below(3) || depth > 3) return;
    depth++;
    changeAny();
    depth--;
  }

  void play(unsigned seed) {
    dice.seed(seed);
    eng::Vec at[3];
    bool down[3]{};
    for (int step = 0; step < 200; step++) {
      if (!below(5)) fill();
      for (int finger = 0; finger < 3; finger++) {
        if (down[finger]) {
          rig.move(at[finger] = at[finger] + eng::Vec{float(below(41) - 20), float(below(41) - 20)}, finger);
          if (below(6)) continue;
          below(9) ? rig.up(finger) : rig.cancel(finger);
          down[finger] = false;
        } else if (!below(5)) {
          rig.down(at[finger] = {float(below(320)), float(below(480))}, finger);
          down[finger] = true;
        }
      }
      rig.step(1. / 60, below(4));
    }
    eng::stage().cancelTouches();
    rig.scene()->clear();
    rig.step(1. / 60, 90); // what was left to timers
    rig.scene()->clear();
  }

  void expectNothingLeft(unsigned rounds) {
    play(0); // fills the stores of pictures and texts
    const int alive = rig.alive();
    for (unsigned seed = 1; seed <= rounds; seed++) {
      play(seed);
      EXPECT_EQ(rig.alive(), alive) << seed;
      bool reached = false;
      auto* everywhere = put(rig.scene(), LMenu::create(eng::Size{320, 480}), {.at = {160, 240}});
      everywhere->setTarget([&] { reached = true; });
      rig.tap({5, 5});
      EXPECT_TRUE(reached) << seed;
      everywhere->remove();
    }
  }
};
