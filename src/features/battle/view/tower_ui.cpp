/*
 * Shows the climb through the tower and closes each floor. The first setStageGoal() builds title
 * and strip and has to come before all else here, as the other methods use what it makes; later
 * calls only change the number and the markers, and starMovePross() then moves the strip on to
 * them. balanceAnimation() plays the medals, and settle() follows on a timer and hands over to the
 * host. The strip and the dark layer are held weakly, since they are removed and made again.
 */
#include "battle/view/tower_ui.h"

#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "engine/text/digits.h"
#include "support/layout.h"

#include <algorithm>

using namespace eng;

// Five places are seen; the sixth waits unseen at the top until the strip moves.
static constexpr int markers = 6;
static constexpr float step = 44; // from one to the next, in units

void YPushTowerBattleUI::onEnter() {
  YBattleUI::onEnter();
  hideParts(false);
}

void YPushTowerBattleUI::setStageGoal(Ref<YPushTowerBattleInfo> floor) {
  // The floor is shared with the caller, and addStar() writes the new stars into it.
  floor_ = std::move(floor);
  if (!number_) addTitle();
  const std::string number = fmt("%d", floor_->getStageIndex());
  number_->setText(number);
  for (int side : {-1, 1}) {
    Node* word = side < 0 ? before_ : behind_;
    // Worked out anew for each floor, as the number's length changes: for 128 it is 17 * 3 / 2 + 3
    // = 28.5 units from the middle, and half the word's own width on top.
    const float away = D(17 * float(number.size()) / 2 + 3) + word->size().w / 2;
    word->setAt(number_->at() + Vec{away * float(side), 0});
  }
  if (!strip_) return addMarkers();
  // The same floors, as the new one tells them; the highest grows in when the strip moves.
  for (int tag = 1; tag < markers; tag++) {
    // Found before the new marker is put, because both carry the same tag until the old one is
    // removed. What was one place up is now this floor, hence tag - 1: after floor 7, tag 1
    // already showed floor 8, which is place 0 of the new floor. Tag 0, the floor just left, stays
    // as it is.
    Node* old = strip_->child(tag);
    const bool highest = tag == markers - 1;
    put(strip_.get(), marker(tag - 1),
        {.at = old->at(), .scale = highest ? .1f : 1, .tag = tag, .opacity = highest ? 0 : 255});
    old->remove();
  }
}

void YPushTowerBattleUI::addTitle() {
  const Vec at{size().w / 2, size().h - D(19)};
  number_ = put(this, digits("", "other/push_tower_info_number.png", DS(16, 19)), {.at = at, .anchor = {.5f, .5f}});
  before_ = put(this, picture("push_tower_label_di.png"));
  behind_ = put(this, picture("push_tower_label_guan.png"));
  auto star = picture("star_medal_left.png");
  const float w = star->size().w;
  star_ = put(this, star, {.at = {w, at.y}, .scale = .7f});
  stars_ = put(this, digits(fmt("%d", floor_->getStarNum()), "other/rank_figure.png", DS(11, 17)),
               {.at = {w * 1.5f + D(2), at.y - D(3)}, .anchor = {0, .5f}});
  auto line = slice("pushTower_line.png");
  line->setSize({line->size().w, D(218)});
  put(this, line, {.at = DP(20, 352)});
  pointer_ = put(this, picture("pushTower_pointer.png"), {.at = DP(48, 263)});
}

// The strip of floors

Ref<Sprite> YPushTowerBattleUI::marker(int place) const {
  // Later tests win, so a boss hides a shop and a shop hides rewards. Each tenth floor has a boss:
  // on floor 7 that is place 3.
  const char* kind = "normal_stage";
  if (place == floor_->getBanlance()) kind = "banlance";
  if (place == floor_->getStore1() || place == floor_->getStore2()) kind = "store";
  if ((floor_->getStageIndex() + place) % 10 == 0) kind = "boss";
  return picture(fmt("pushTower_%s.png", kind));
}

void YPushTowerBattleUI::addMarkers() {
  strip_ = put(this, make<Node>(), {.at = DP(20, 265), .z = 2});
  for (int place = 0; place < markers; place++)
    put(strip_.get(), marker(place),
        {.at = DP(0, step * float(place)), .tag = place, .opacity = place == markers - 1 ? 0 : 255});
}

void YPushTowerBattleUI::starMovePross(float pointerTime, float stripTime) {
  // Runs beside the move below: the pointer swells and shrinks again while it climbs one step.
  pointer_->run(seq(scaleTo(pointerTime / 2, 1.5f), scaleTo(pointerTime / 2, 1)));
  // The pointer climbs, then sinks together with the strip, so it ends where it began, beside the
  // lowest place.
  pointer_->run(seq(moveBy(pointerTime, DP(0, step)), Call<void()>{this, [=, this] { moveStrip(stripTime); }},
                    moveBy(stripTime, DP(0, -step))));
}

void YPushTowerBattleUI::moveStrip(float seconds) {
  if (!strip_) return;
  // After one step down the old tag 1 stands where place 0 belongs, so a fresh strip at the
  // starting point takes over without a jump and has a new unseen marker on top.
  strip_->run(seq(moveBy(seconds, DP(0, -step)), Call<void()>{this, [this] {
                                                                strip_->remove();
                                                                addMarkers();
                                                              }}));
  // Timed to end with the strip: a move of 1 s leaves a wait of .4. For moves under .6 s it starts
  // at once.
  strip_->child(markers - 1)->run(seq(delay(std::max(seconds - .6f, 0.f)), all(scaleTo(.6f, 1), fadeTo(.6f, 255))));
  strip_->child(0)->run(all(scaleTo(.6f, .1f), fadeTo(.6f, 0)));
}

// The end of a floor

void YPushTowerBattleUI::balanceAnimation(bool win, int stars) {
  // Read before soundEnd(), as settle() goes back to this volume.
  music_ = sound::musicVolume();
  soundEnd(win);
  if (!win) return after("settle", 2, {this, &YPushTowerBattleUI::settle});
  const float last = dropMedals({.parent = darken(),
                                 .stars = stars,
                                 .first = .5f,
                                 .side = {55, 75},
                                 .middle = {0, 80},
                                 .scale = 4.5f,
                                 .starSide = {48, 65},
                                 .starMiddle = {0, 67},
                                 .score = star_->at(),
                                 .counted = {this, &YPushTowerBattleUI::addStar}});
  // With stars the wait counts from the time that dropMedals() returns; with none it is a plain
  // 2.5 s.
  after("settle", stars > 0 ? last + 2.4f : 2.5f, {this, &YPushTowerBattleUI::settle});
}

void YPushTowerBattleUI::addStar() {
  floor_->setStarNum(floor_->getStarNum() + 1);
  stars_->setText(fmt("%d", floor_->getStarNum()));
}

Node* YPushTowerBattleUI::darken() {
  // The old layer goes first, so there is never more than one. The medals hang on it, which is how
  // settle() gets rid of them.
  cleanBanlance();
  auto* result = put(this, make<Node>(), {.z = 10000});
  // Reaches 50 units past each edge of the HUD.
  dim_ = put(result, shade({25, 25, 25}, 120, {size().w + D(100), size().h + D(100)}), {.at = DP(-50, -50), .z = 3});
  result_ = result;
  return result;
}

void YPushTowerBattleUI::cleanBanlance() {
  if (result_) result_->remove();
}

void YPushTowerBattleUI::settle() {
  darken();                                      // without the medals
  sound::volumes(music_, sound::effectVolume()); // the climb goes on with its music
  host().sendBalanceData();
}
