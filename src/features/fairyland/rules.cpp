/*
 * Lays out a title and a left-aligned text in a fixed box, with a cross that closes the whole
 * modal.
 */
#include "fairyland/rules.h"

#include "data/texts.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"

using namespace eng;

PFairylandIntro::PFairylandIntro() : Modal(-128, 190) {
  auto* box = put(this, slice("alertView_box.png", DS(276, 325)), {.at = middle() - DP(0, 15)});
  // From here on this name hides the node's middle(), which the line above still calls.
  const float middle = box->size().w / 2;
  put(box, fitted(words("B-684"), D(20), DS(200, 26)), {.at = {middle, D(280)}, .color = Color{255, 220, 79}});
  put(box, fitted(words("B-199"), D(15), DS(190, 220), {.box = DS(190, 0), .align = Align::Left}),
      {.at = {middle, D(155)}});
  addCross(box, {this, [this] { closeScreen(this); }}, Cross::Box);
}
