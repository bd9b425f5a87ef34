#include "stages/duel_result.h"

#include "data/texts.h"
#include "engine/draw/sprite.h"
#include "engine/scene/action.h"
#include "support/layout.h"
#include "ui/labels.h"

using namespace eng;

DuelResult::DuelResult(std::string_view title) : Modal(-128) {
  box = put(this, slice("other/card_upgrade_evolve_background_box.png", DS(320, 402)), {.at = {size().w / 2, D(191)}});
  put(box, picture(title), {.at = {box->size().w / 2, box->size().h - D(20)}});
}

void DuelResult::letLeave() {
  after(.5f, [this] {
    mayLeave_ = true;
    put(box, fitted(words("B-371"), D(12), DS(280, 16)), {.at = {box->size().w / 2, D(54)}, .opacity = 0})
        ->run(forever(seq(fadeTo(.8f, 180), fadeTo(.8f, 0))));
  });
}

void DuelResult::ccTouchEnded(const Touch&) {
  if (!std::exchange(mayLeave_, false)) return;
  const Ref<Node> keep(this);
  leave();
}
