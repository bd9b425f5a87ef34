/*
 * Runs an endless strip of adverts on just three sprites: the one before, the current one and the
 * next. At rest the strip stands one page to the left, so the middle sprite shows. turn() slides
 * it and actionsFinish() deals the pictures anew and puts it back, which the eye does not notice.
 * A timer and the finger both go through turn(), and a touch stops the timer until a while after
 * it ends.
 */
#include "shop/adverts.h"

#include "data/config.h"
#include "engine/core/text.h"
#include "navigation/screens.h"
#include "player/user.h"
#include "support/layout.h"

#include <cmath>

using namespace eng;

static std::string fileOf(const std::string& picture) { return fmt("shop_notice_advert/%s.jpg", picture); }

std::vector<CCScrollViewX::Advert> CCScrollViewX::read() {
  std::vector<Advert> adverts;
  const auto add = [&](const std::vector<std::string>& pairs, size_t first, size_t end) {
    // Takes only complete pairs, so an odd last entry is left out, and a level beyond the list
    // adds nothing.
    for (size_t i = first; i + 1 < std::min(end, pairs.size()); i += 2) adverts.push_back({pairs[i], pairs[i + 1]});
  };
  const auto ofLevels = config::list("Config_of_ShopRecharge"), general = config::list("Config_of_ShopNoticeAd");
  if (ofLevels.empty()) return {};
  const size_t level = size_t(std::max(0, KUserInformationModel::shareKUserInformationModel()->getRechargeLevel()));
  // Level 3 takes entries 4 and 5; level 0 has no pair of its own.
  if (level > 0) add(ofLevels, 2 * level - 2, 2 * level);
  add(general, 0, general.size());
  return adverts;
}

CCScrollViewX::CCScrollViewX() {
  setSize(DS(260, 95));
  setClip(true);
  pages_ = put(this, make<Node>());
  dots_ = put(this, make<Node>(), {.at = DP(10, 10), .z = 10});
  // Without adverts there are no sprites, touches or timer, so the methods below, which need at
  // least one advert, do not run.
  if (adverts_.empty()) return;
  takeTouches({.priority = -128, .swallow = true});
  for (int i = 0; i < 3; i++)
    shown_[i] = put(pages_, make<Sprite>(), {.at = {size().w * float(i) + D(5), D(5)}, .anchor = {0, 0}});
  for (size_t i = 0; i < adverts_.size(); i++)
    put(dots_, picture("scrollView_out.png"), {.at = DP(12.5f * float(i), 0)});
  mark_ = put(dots_, picture("scrollView_in.png"), {.z = 1, .scale = 1.3f});
  actionsFinish();
  startPlay();
}

const CCScrollViewX::Advert& CCScrollViewX::advert(int offset) const {
  const int count = int(adverts_.size());
  // Adding count keeps the sum from going negative: with 4 adverts, offset -1 from index 0 gives
  // 3.
  return adverts_[size_t((index_ + offset + count) % count)];
}

void CCScrollViewX::startPlay() {
  every("play", 3, {this, [this] { turn(1); }});
}

void CCScrollViewX::turn(int direction) {
  const int count = int(adverts_.size());
  index_ = (index_ + direction + count) % count;
  turning_ = true;
  // From rest at one page left, 1 slides to two pages, -1 to 0, and 0 brings a dragged strip back.
  pages_->run(
      seq(moveTo(.3f, {-size().w * float(direction + 1), 0}), Call<void()>{this, &CCScrollViewX::actionsFinish}));
}

void CCScrollViewX::actionsFinish() {
  for (int i = 0; i < 3; i++) {
    auto face = tryPicture(fileOf(advert(i - 1).picture));
    shown_[i]->setFrame((face ? face : picture(fileOf("shop_notice_ad_2")))->frame());
  }
  mark_->setAt(DP(12.5f * float(index_), 0));
  pages_->setAt({-size().w, 0});
  turning_ = false;
}

bool CCScrollViewX::ccTouchBegan(const Touch& touch) {
  if (turning_ || finger_ != -1 || !hit(touch.at)) return false;
  finger_ = touch.finger;
  direction_ = 0;
  moved_ = false;
  stopTimer("play");
  // This one may still be pending from the touch before, and would start the timer under the
  // finger.
  stopTimer("play again");
  return true;
}

void CCScrollViewX::ccTouchMoved(const Touch& touch) {
  constexpr float tap = 6, swipe = 5;
  moved_ |= std::hypot(touch.at.x - touch.start.x, touch.at.y - touch.start.y) >= tap;
  if (!moved_) return;
  const float step = touch.at.x - touch.before.x;
  pages_->setAt(pages_->at() + Vec{step, 0});
  direction_ = step < -swipe ? 1 : step > swipe ? -1 : 0;
}

void CCScrollViewX::ccTouchEnded(const Touch& touch) {
  const bool tapped = !moved_;
  ccTouchCancelled(touch);
  if (tapped) pushScreen(screen("LNoticeLayer", list({advert(0).address, "title_mail_info.png"})));
}

void CCScrollViewX::ccTouchCancelled(const Touch&) {
  finger_ = -1;
  const float x = pages_->at().x, page = size().w;
  // A slow drag is judged by place: on a page 260 wide, beyond -390 goes on, above -130 goes back,
  // and anything between returns.
  if (direction_ == 0) direction_ = x > -page / 2 ? -1 : x < -page * 1.5f ? 1 : 0;
  turn(direction_);
  after("play again", 2, {this, &CCScrollViewX::startPlay});
}
