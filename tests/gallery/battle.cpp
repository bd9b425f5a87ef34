#include "battle/view/battle_ui.h"
#include "battle/view/blood_bar.h"
#include "page.h"

using namespace eng;

static Page bars("health and energy of cards", [](Scene* scene) {
  float y = 420;
  for (int percent : {100, 60, 3, 0}) {
    auto* bar = put(scene, YBloodBar::create(100, 100), {.at = DP(60, y), .scale = 2});
    bar->setHp(percent);
    bar->setEn(100 - percent);
    auto* running = put(scene, YBloodBar::create(100, 100), {.at = DP(200, y)});
    running->minusHpTo(percent);
    running->minusEnTo(100 - percent);
    y -= 40;
  }
});
