/*
 * Builds a whole row in the constructor and keeps nothing of the friend, so a changed friend needs
 * a new row. The ground is placed first, the bar and score from the ground, and the name and face
 * from the bar's left edge; moving the ground therefore moves them all, while the device mark
 * stays in the row's corner.
 */
#include "battle/view/rank_row.h"

#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "navigation/player_row.h"
#include "player/listed.h"
#include "support/layout.h"
#include "ui/hero_card.h"
#include "ui/moving_label.h"

using namespace eng;

KRankListCell::KRankListCell(Size size, const KFriendModel& about) {
  setSize(size);
  setLooks(0);
  const bool own = isMe(about.getUserId());
  auto* ground = put(this, picture(own ? "table_cell_bg_base2.png" : "table_cell_bg_base.png"),
                     {.at = {size.w / 2 - D(2), size.h / 2}, .scale = .8f});
  auto* bar = put(this, picture("recharge_pay_price_bar.png"), {.at = ground->at() + DP(8, 10), .scale = .8f});
  const Vec left = bar->at() - Vec{bar->box().w / 2, 0};
  put(this, make<GLabelMoveable>(about.getNickName(), D(10)), {.at = left + DP(40, 0), .anchor = {0, .5f}})
      ->makeLabel(D(90), .1f);

  const Vec face = left + DP(18, -10);
  if (about.getFriendshipType() == 0) {
    put(this, LHearCard::createHead(about.getCardSerialNum(), about.getCardStrengthLev()), {.at = face, .scale = .7f});
  } else {
    put(this, playerPhoto(about.getprofile_100(), about.getUserId()), {.at = face});
  }

  const std::string score = fmt("%d", about.getUserScore());
  // The score hangs by its right end and shrinks to the left as it grows longer: 12345678 has 8
  // digits, 8 - 7 = 1, so it gets .7. The cast to int matters, since for a short score the
  // unsigned size less 7 would wrap round instead of being held at 0.
  const float scales[]{.8f, .7f, .6f, .5f}; // up to 7 digits, 8, 9 and more
  put(this, digits(score, "other/score_figure.png", DS(15, 23)),
      {.at = ground->at() + DP(60, -20),
       .anchor = {1, 0},
       .z = 5,
       .scale = scales[std::clamp(int(score.size()) - 7, 0, 3)]});
  // Every type but 1 gets the apple.
  put(this, picture(about.getSystemType() == 1 ? "share/android_icon.png" : "share/apple_icon.png"),
      {.at = DP(26, 15), .z = 2});
}
