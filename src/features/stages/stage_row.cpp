/*
 * Builds one row for the list of stages out of pictures and labels. The constructor lays the
 * ground and the name, and the setters then add their own children on top. They take nothing away
 * again, so a setter called twice would stack its parts; a change of state wants a new row.
 * setTimeBackLabel sets the state itself, so its caller needs no setTollState.
 */
#include "stages/stage_row.h"

#include "data/texts.h"
#include "effects/steps.h"
#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/moving_label.h"

using namespace eng;

// Indexed by the kind less one, so StageKind has to run from 1 to 3 in the order of these
// pictures.
static constexpr const char* grounds[] = {"table_cell_bg_base.png", "table_cell_bg_base2.png",
                                          "table_cell_bg_base3.png"};

LTollGateCell::LTollGateCell(StageKind kind, std::string_view name) {
  setPicture(grounds[int(kind) - 1]);
  const Vec middle = this->middle() + DP(0, 2);
  put(this, picture("recharge_pay_price_bar.png"), {.at = middle})->setScaleY(56 / 47.f);
  // A name that is too wide loses half a unit at a time, from 18 down to 14. If it is still wider
  // than the room at 14, the label gets the room as its limit.
  const float room = D(112), smallest = D(14);
  float size = D(18);
  while (size > smallest && measure(name, Style{}.font, size).w > room) size -= D(.5f);
  put(this, make<GLabelMoveable>(name, size), {.at = middle})->makeLabel(room, .1f);
}

static void glint(Node* node, const char* file, Vec at) {
  auto effect = YParticleShow::create(file, at, 1, .5f);
  effect->setScale(.75f);
  effect->startActionIn(node);
}

void LTollGateCell::setTollState(kTollState state) {
  static constexpr const char* icons[] = {"toll_mew_icon.png", "toll_clean_icon.png", "", "toll_not_open_icon.png"};
  setTouchEnabled(state != TollClosed);
  // An open row has no icon, but its touch has been switched on by now, which is why the return
  // comes second.
  if (state == TollOpen) return;
  icon_ = put(this, picture(icons[state]), {.at = {D(3), size().h}, .anchor = {0, 1}, .z = 2, .scale = .8f});
  // The timer sits on the icon itself, so the plain pointer that it captures is the node that runs
  // it.
  if (state == TollAhead)
    icon_->every("glint", 2, [icon = icon_](float) { glint(icon, "A0063_01.plist", icon->middle()); });
}

void LTollGateCell::setLevelNeeded(int level) {
  put(this, text(words("B-570", level), D(12)), {.at = {size().w / 2, D(14)}, .color = Color{255, 200, 90}});
}

void LTollGateCell::setTollNumber(std::string_view number) {
  auto* ground = put(this, picture("toll_number_bg.png"), {.at = {D(20), size().h / 2 + D(2)}, .anchor = {0, .5f}});
  ground->cascade(true, false);
  put(ground, text(number, D(14), {.font = "Helvetica-Bold"}), {.at = ground->middle() + DP(1, 1)});
}

static Ref<Label> number(int value) { return text(fmt("%d", value), D(11), {.font = "Helvetica-Bold"}); }

void LTollGateCell::setUseUpVigLabel(int vigour) {
  const float y = size().h - D(14);
  put(this, picture("toll_vigour_required.png"), {.at = {size().w - D(55), y}});
  put(this, number(vigour), {.at = {size().w - D(25), y}});
}

void LTollGateCell::setStageBossType() {
  setPicture("table_cell_bg_base_boss.png");
  put(this, picture("toll_boss_icon.png"), {.at = {D(49), size().h / 2 + D(24)}});
}

void LTollGateCell::setRelustLevel(int stars) {
  // With 2 stars, grounds stand 70, 48 and 26 from the right edge, and the first two get a star.
  for (int i = 0; i < 3; i++) {
    const Vec at{size().w - D(70) + D(22) * float(i), size().h / 2 + D(3)};
    put(this, picture("toll_star_bg.png"), {.at = at, .opacity = 200});
    if (i < stars) put(this, picture("toll_star.png"), {.at = at});
  }
}

void LTollGateCell::setCountBackLabel(int tries, int price) {
  // The parts run from left to right, each starting 3 after the end of the one before, so a longer
  // number pushes the rest along.
  float x = D(15);
  for (auto& part :
       {Ref<Node>(picture("toll_today_left.png")), Ref<Node>(number(tries)), Ref<Node>(picture("toll_times.png"))})
    x += put(this, part, {.at = {x, D(18)}, .anchor = {0, .5f}})->size().w + D(3);
  if (price == 0) return;
  auto* ground = put(this, picture("toll_mozhuan_di.png"), {.at = {size().w - D(40), D(20)}});
  put(ground, number(price), {.at = ground->middle() + DP(5, 0)});
  put(ground, picture("mozuan.png"), {.at = {D(5), ground->size().h / 2}, .scale = .7f});
}

void LTollGateCell::setTimeBackLabel(int seconds, bool open) {
  setTollState(open ? TollOpen : TollClosed);
  // Laid from the right edge leftwards, so the parts are listed back to front. 7500 seconds give
  // 7500 / 60 % 60 = 5 minutes and 7500 / 3600 = 2 hours. Seconds are dropped, and hours are not
  // cut at 24: a day and an hour read as 25.
  float x = size().w - D(12);
  for (auto& part :
       {Ref<Node>(picture(open ? "toll_minute_a.png" : "toll_minute_b.png")), Ref<Node>(number(seconds / 60 % 60)),
        Ref<Node>(picture(open ? "toll_hour_a.png" : "toll_hour_b.png")), Ref<Node>(number(seconds / 3600)),
        Ref<Node>(picture(open ? "toll_close_left.png" : "toll_open_left.png"))})
    x -= put(this, part, {.at = {x, D(18)}, .anchor = {1, .5f}})->size().w + D(3);
}

void LTollGateCell::setTollMaxStarNumber(int stars, int most, Reward reward) {
  auto* button = put(this, LButton::create({D(80), size().h - D(3)}), {.at = {size().w - D(40), size().h / 2 + D(3)}});
  button->setTouchDispatcher(true, -129); // before the row
  button->setTarget(this, &LTableViewCell::setTouchImageView);
  static constexpr const char* words[] = {"toll_btn_show_reward.png", "toll_btn_receive.png",
                                          "toll_btn_have_recieved.png"};
  auto count = digits(fmt("%d:%d", stars, most), "other/toll_max_star_number.png", DS(8, 11.5f));
  auto star = picture("toll_star_max.png"), word = picture(words[reward]);
  // Half the height of star, count and word together, less 3, so that the stack is centred on the
  // button. Heights of 28, 12 and 20 give 27 when D leaves numbers as they are. The count hangs
  // from the top, the star below it, and the word stands on the bottom.
  const float high = (.7f * star->size().h + count->size().h + word->size().h) / 2 - D(3);
  const Vec top = button->middle() + Vec{0, high};
  const float below = count->size().h;
  put(button, count, {.at = top, .anchor = {.5f, 1}});
  auto* shine = put(button, star, {.at = top - Vec{0, below}, .anchor = {.5f, 1}, .scale = .7f});
  put(button, word, {.at = button->middle() - Vec{0, high + D(5)}, .anchor = {.5f, 0}});
  if (reward == Ready)
    shine->every("glint", 1.5f, [shine](float) { glint(shine, "A0062_01.plist", shine->middle() + DP(0, 2)); });
}
