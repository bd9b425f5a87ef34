/*
 * Lays out a title card whose start picture pulses, ignores taps for the first .8 seconds, and on
 * a tap starts the entrance beneath while it grows and fades away.
 */
#include "login/prologue.h"

#include "engine/draw/sprite.h"
#include "login/entrance_scene.h"
#include "support/layout.h"

using namespace eng;

WPrologueLayer::WPrologueLayer() : Modal(-128) {
  const Vec corner{0, size().h};
  put(this, picture("other/prologue_bg.png"), {.anchor = {0, 0}});
  put(this, picture("other/prologue_title_1.png"), {.at = corner + DP(30, -39), .anchor = {0, 1}});
  put(this, picture("other/prologue_title_2.png"), {.at = corner + DP(158, -23), .anchor = {0, 1}});
  put(this, picture("other/tab_start_play.png"), {.at = {size().w / 2, D(37)}})
      ->run(forever(seq(scaleTo(.7f, 1), scaleTo(.7f, .8f))));
  after(.8f, [this] { isTouchReady_ = true; });
}

void WPrologueLayer::ccTouchEnded(const Touch&) {
  // Reading the flag also clears it, so a second tap during the half second of fading cannot call
  // initElement() again.
  if (!std::exchange(isTouchReady_, false)) return;
  if (auto* entrance = as<WGameEntranceScene>(parent())) entrance->initElement();
  for (int i = 0; i < count(); i++) childAt(i)->run(fadeOut(.5f));
  run(seq(scaleTo(.5f, 1.5f), removeSelf()));
}
