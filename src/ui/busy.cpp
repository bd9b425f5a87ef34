/*
 * Counts overlapping waits in state shared by the whole program and shows one cover for them all.
 * The first start that finds a running scene puts the modal layer on it, and the stop that brings
 * the count to zero removes it. The layer is held weakly, so one that went away with its scene is
 * simply not found.
 */
#include "ui/busy.h"

#include "data/texts.h"
#include "engine/core/clock.h"
#include "engine/scene/stage.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/effects.h"
#include "ui/labels.h"
#include "ui/over_scene.h"

using namespace eng;

static int starts = 0;
static bool shown = false; // since the first start, also when its scene has gone meanwhile
static Weak<KLoadingLayer> current;
static const systems::Hook clean(systems::Clean::Busy, KLoadingLayer::cleanKLoadingLayer);

void KLoadingLayer::loadingStar() {
  starts++;
  // A start without a running scene still counts, so its stop has a partner; a later start tries
  // again to show the layer.
  if (shown || !stage().running()) return;
  shown = true;
  auto layer = make<KLoadingLayer>();
  current = layer;
  stage().running()->add(layer, over::busy.z);
}

void KLoadingLayer::loadingStop() {
  // A stop too many does no harm: 0 becomes -1, the cleaning sets it back to 0, and the next start
  // counts from 1.
  if (--starts <= 0) cleanKLoadingLayer();
}

bool KLoadingLayer::isLoading() { return starts > 0; }

void KLoadingLayer::cleanKLoadingLayer() {
  starts = 0;
  shown = false;
  if (Ref<KLoadingLayer> layer = current.get()) layer->remove();
}

KLoadingLayer::KLoadingLayer(Style style) : Modal(over::busy.priority) {
  if (style == Ring) buildRing();
  else buildStandard();
}

void KLoadingLayer::buildStandard() {
  put(this, shade(black, 155), {.z = 98});
  auto* board = put(this, picture("other/upgrade_evolve_background.png"), {.at = middle(), .z = 99, .scale = .75f});
  put(board, picture("loading_jiazaizhong.png"), {.at = DP(150, 90), .scale = 1.33f});
  auto* ground = put(board, picture("loading_ttf_bg.png"), {.at = {board->size().w / 2, D(55)}, .scale = 1.33f});
  auto animate = [&](const char* name, int frames, Vec at) {
    put(board, picture(fmt(name, 1)), {.at = at, .scale = 1.33f})
        ->run(forever(play(Frames::numbered(name, 1, frames))));
  };
  animate("loading_tufu_%d.png", 8, DP(100, 132));
  animate("loading_xiaoji_%d.png", 6, DP(200, 118));

  const auto* texts = KNoticeInfoList::shareKNoticeInfoList();
  const auto tip = texts->getStringByKey(fmt("C-%03d", rnd(72) + 1), texts->getStringByKey("C-016"));
  const Size room{ground->size().w - D(10), ground->size().h - D(5)};
  put(ground, fitted(tip, D(9.5f), room, {.box = {room.w, 0}, .align = Align::Left}),
      {.at = {D(7.5f), ground->size().h - D(5)}, .anchor = {0, 1}});
}

void KLoadingLayer::buildRing() {
  auto* icon = put(this, picture("loading_ui/loading_icon.png"), {.at = middle(), .z = 99});
  icon->run(forever(turnBy(2, -360)));
  const float radius = icon->size().w / 2 + 8;
  auto* holder = put(this, make<Node>(), {.at = middle(), .z = 99});
  holder->run(forever(turnBy(1, 20)));
  for (int i = 0; i < 5; i++) {
    auto dot = picture("loading_ui/loading_point_icon.png");
    // Anchors count in widths of the dot. With a radius of 60 and a dot 20 wide this is 3, so the
    // dot's middle lies 60 from the holder's. A dot without width gets 0 instead of a division by
    // zero.
    const float across = dot->size().w ? radius / dot->size().w : 0;
    // The anchor holds the dot on its circle. They start one after the other, the last one first.
    put(holder, dot, {.anchor = {across + .5f, .5f}, .turn = 15.f * i})
        ->run(seq(delay(.1f * (5 - i)), forever(KCommonFunction::rotateBySpeedShift(2, 1.5f, 400))));
  }
}
