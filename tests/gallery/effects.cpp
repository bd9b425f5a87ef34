/*
 * Draws labels over strokes made from them, in five widths and once with a corner anchor. The
 * stroke is added before its label, so that the label lies on top.
 */
#include "ui/effects.h"
#include "engine/core/text.h"
#include "page.h"

using namespace eng;

static Page outlines("outlined texts", [](Scene* scene) {
  float y = 400;
  for (float width : {0.f, .5f, 1.f, 1.5f, 3.f}) {
    auto label = text(fmt("Outline %.1f 英雄", width), D(20), {.color = {254, 190, 51}});
    label->setAt(DP(160, y));
    put(scene, KCommonFunction::createStroke(label.get(), D(width), black), {.at = DP(160, y)});
    put(scene, label, {.at = DP(160, y)});
    y -= 40;
  }
  auto left = text("In its corner", D(20));
  // Anchor and place are set before the stroke is made, because nothing places the stroke
  // afterwards.
  left->setAnchor({0, 1});
  left->setAt(DP(20, 180));
  scene->add(KCommonFunction::createStroke(left.get(), D(1.5f), {160, 20, 20}));
  scene->add(left);
});
