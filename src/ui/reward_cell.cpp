/*
 * Builds a list row from a KRewardCellInfo: background, name and text, a RewardBoard, and the
 * state with its progress. The constructor decides by the filled fields which parts to add, and
 * the row isn't updated afterwards. Taps on reward icons are tracked by the board, which
 * getIsIconClick() asks.
 */
#include "ui/reward_cell.h"

#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/reward_board.h"
#include "ui/rich_text.h"

#include <cmath>

using namespace eng;
using FuctionSet::ink;

KRewardCell::KRewardCell(const KRewardCellInfo& info) {
  auto ground = slice(info.background, info.size);
  setSize(ground->size());
  put(this, ground, {.anchor = {0, 0}});
  if (!info.name.empty()) addText(info);
  board_ = put(this, make<RewardBoard>(info.rewards), {.at = DP(11, 12), .anchor = {0, 0}});
  if (info.goal > 0 || !info.state.empty()) addState(info);
}

bool KRewardCell::getIsIconClick() const { return board_->isIconTouched(); }

// The pieces sit in a node of their own, so a line that is too long shrinks as a whole from its
// left end: 280 wide with room for 140 gives .5. fontSize is passed without D(), which showRetSize
// applies itself, but room needs it.
static void addLine(Node* node, std::string_view text, Vec at, float fontSize, float room, Color color) {
  auto* line = put(node, make<Node>(), {.at = at});
  const float width = FuctionSet::showRetSize(text, {}, line, fontSize, 0, color).w;
  if (width > room) line->setScale(room / width);
}

void KRewardCell::addText(const KRewardCellInfo& info) {
  auto* bar = put(this, slice("recharge_pay_price_bar.png"), {.at = DP(99, 92)});
  bar->setSize({D(167), bar->size().h});
  const float middle = bar->size().h / 2;
  addLine(bar, info.name, {D(14), middle}, 11, D(140), white);
  addLine(bar, info.text, {D(5), middle - D(17)}, 8, D(180), ink);
}

void KRewardCell::addState(const KRewardCellInfo& info) {
  const int current = info.current, goal = info.goal;
  // A given picture wins. Otherwise, with a goal of 10, -10 shows as received, 7 as not reached
  // and 10 as ready to take.
  const std::string state = !info.state.empty() ? info.state
                            : current < 0       ? "btn_have_recieved.png"
                            : current < goal    ? "btn_not_recieve.png"
                                                : "btn_may_recieve.png";
  const Vec at = DP(232, 60);
  // With a picture of its own the state is a button whatever the progress, as long as there is a
  // claim.
  if (info.claim && (current >= goal || !info.state.empty()))
    put(this, LButton::create(state), {.at = at})->setTarget([claim = info.claim] { claim(); });
  else put(this, picture(state), {.at = at});
  // Also keeps the division below from a goal of 0.
  if (goal <= 0) return;
  // Claimed rewards carry a minus sign: -10 of 10 still reads 10:10.
  const int reached = std::abs(current);
  const Vec below = DP(232, 21);
  if (goal <= 99) {
    auto progress =
        digits(fmt("%d:%d", reached, goal), "other/toll_max_star_number.png", {std::floor(D(8)), std::floor(D(11.5f))});
    put(this, progress, {.at = below, .anchor = {.5f, .5f}});
  } else {
    // 64 bits, because reached times 100 leaves an int above some 21 million. The result is
    // rounded down, so 199 of 200 reads 99%.
    put(this, text(fmt("%d%%", int64_t(reached) * 100 / goal), D(11), {.color = ink}), {.at = below});
  }
}
