/*
 * Provides the box, the strips and the way out that results of duels share. A derived class fills
 * the box through the add methods, calls letLeave when it is ready, and does the closing in leave.
 * Until the delay of letLeave has passed, touches have no effect.
 */
#include "stages/duel_result.h"

#include "data/texts.h"
#include "engine/draw/sprite.h"
#include "engine/scene/action.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/labels.h"
#include "ui/reward_board.h"

#include <algorithm>

using namespace eng;

DuelResult::DuelResult(std::string_view title) : ModalPage(-128) {
  box = put(this, slice("other/card_upgrade_evolve_background_box.png", DS(320, 402)), {.at = {size().w / 2, D(191)}});
  put(box, picture(title), {.at = {box->size().w / 2, box->size().h - D(20)}});
}

void DuelResult::letLeave(float seconds) {
  after(seconds, [this] {
    mayLeave_ = true;
    put(box, fitted(words("B-371"), D(12), DS(280, 16)), {.at = {box->size().w / 2, D(54)}, .opacity = 0})
        ->run(forever(seq(fadeTo(.8f, 180), fadeTo(.8f, 0))));
  });
}

// The permission is used up by the first touch, so a quick second one can't call leave again. The
// page is held because leave may close it while this method still runs.
void DuelResult::ccTouchEnded(const Touch&) {
  if (!std::exchange(mayLeave_, false)) return;
  const Ref<Node> keep(this);
  leave();
}

static void putCaption(Node* ground, const char* key, Vec at) {
  outline(put(ground, fitted(words(key), D(12), DS(110, 16)), {.at = at}), D(1));
}

void DuelResult::addHeading(const char* key, float y) {
  auto* strip = put(box, slice("bg_title_second.png", DS(280, 23)), {.at = DP(160, y)});
  putCaption(strip, key, strip->middle());
}

// The caption is centred 30 units left of the middle, while the value starts 12 units right of it
// and grows to the right.
void DuelResult::addLine(const char* key, const std::string& value, float y) {
  auto* bar = put(box, picture("recharge_pay_price_bar.png"), {.at = DP(160, y)});
  putCaption(bar, key, bar->middle() - DP(30, 0));
  put(bar, text(value, D(12)), {.at = bar->middle() + DP(12, 0), .anchor = {0, .5f}, .color = Color{255, 170, 30}});
}

void DuelResult::addRewards(const std::vector<Ref<YDropNode>>& rewards, float y) {
  if (rewards.empty()) return void(put(box, emptyNote("B-389", D(240)), {.at = DP(160, y)}));
  // Three rewards make a board 180 units wide; from five on it stays at 280.
  const float width = std::min(280.f, 30 + 50 * float(rewards.size())); // few of them lie in the middle
  put(box, make<RewardBoard>(rewards, D(width)), {.at = DP(160, y), .anchor = {.5f, .5f}});
}
