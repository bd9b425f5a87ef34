/*
 * Builds the bar and keeps its counts, progress bars and clock up to date. The constructor creates
 * the children, registers with the experience, coin, prepaid and vigor systems, and then fills in
 * the values once. Later each value notification reads its value afresh from the system that sent
 * it. The bar is itself a button: a finger held on it opens an info box, which follows the finger
 * and closes on release.
 */
#include "navigation/info_bar.h"

#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "navigation/controller.h"
#include "navigation/info_box.h"
#include "navigation/notice_board.h"
#include "navigation/screens.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/moving_label.h"
#include "ui/progress_view.h"
#include "ui/rolling_numbers.h"

using namespace eng;

// A part above the whole counts as full: 30 of 120 gives .25, 130 of 120 gives 1. Without a whole
// the result is 0, which avoids a division by zero.
static float share(int part, int whole) { return whole > 0 ? std::min(float(part) / float(whole), 1.f) : 0; }

// A count rolls to its new value, and shrinks when its place is too narrow.
static constexpr float coinRoom = 56, diamondRoom = 52;
// Reckons 9 per character and caps the scale at .8. In a room of 56, four digits would allow 56 /
// 36 = 1.56 and get .8, while ten digits get 56 / 90 = .62. The width is that of the new value, so
// it fits once the rolling ends.
static void showCount(LNumber* number, int64_t count, float room, bool animated) {
  const float width = 9 * float(std::to_string(count).size());
  number->setScale(std::min(.8f, room / width));
  number->setString(count, animated);
}

InfoBar::InfoBar() {
  setBgTexture(Normal, "other/main_interface_top_infor_box.png");
  // The size must be set before any child is added, since their places are computed from it.
  setSize(getBackGround(Normal)->size());
  const float w = size().w, h = size().h;
  showBoxWhileHeld();
  addName();
  coins_ = addCount(207, {237, 165, 51});
  diamonds_ = addCount(307, {230, 130, 230});
  addPlus({w - D(77), h - D(15)}, [] { openShop("MainLayer_Recharge"); });
  addBars();
  put(this, tryScreen("LActivityBtn"), {.at = {w * 7 / 8, h - D(50)}});
  put(this, make<LNoticeBoard>(), {.at = DP(0, -3)});
  put(this, tryScreen("LBigHornShowController"), {.at = {w / 2, h / 2 + D(15)}});

  // Registering waits until the children exist, because the handlers write to them.
  KExpLevelSystem::shareKExpLevelSystem()->registerNotificationList(this);
  KCoinSystem::shareKCoinSystem()->registerNotificationList(this);
  KPrepaidSystem::shareKPrepaidSystem()->registerNotificationList(this);
  KVigorSystem::shareKVigorSystem()->registerNotificationList(this);
  expPercentNotification();
  levelNotification();
  // Calls showCount directly and not coinNotification, so that the first value stands at once
  // instead of rolling.
  showCount(coins_, KCoinSystem::shareKCoinSystem()->getCoin(), coinRoom, false);
  showCount(diamonds_, KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), diamondRoom, false);
  vigorNotification();
  vigorRemainTimeNotification();
}

void InfoBar::showBoxWhileHeld() {
  setTouchSpecially(false);
  setCloseTapSound(true);
  setTouchDispatcher(true, -127);
  setTarget(
      [this](LButton*, Vec at) {
        // No box is opened while the controller reports a replacement as running.
        if (LTabBarController::shareLTabBarController()->getReplaceRuning()) return false;
        auto box = make<LUseInfoBombBox>(at.x);
        box_ = box;
        add(box, 30); // where it stands already
        return true;
      },
      TouchBegin);
  // Used for moves inside and outside the bar alike, since the finger may slide off it while the
  // box is open. The test covers a touch that opened no box.
  auto follow = [this](LButton*, Vec at) {
    if (box_) box_->follow(at.x);
  };
  setTarget(follow, TouchMoved);
  setTarget(follow, TouchMovedOutSide);
  setTarget(
      [this] {
        if (box_) box_->close();
      },
      TouchUpSide);
}

void InfoBar::addName() {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  // A VIP's icon takes the left end, so the name moves to the right and gets less room, 85 instead
  // of 104.
  const bool vip = user->getMyIsXK_VIP();
  const float y = size().h - D(15);
  if (vip) put(this, picture("vip_xk_icon.png"), {.at = {D(15), y}});
  put(this, make<GLabelMoveable>(user->getUserNickName(), D(12.5f)), {.at = {size().w * 3 / 16 + (vip ? D(7) : 0), y}})
      ->makeLabel(D(vip ? 85 : 104));
}

// right is given in 320ths of the bar's width: 207 on a bar 640 wide lies at 414.
LNumber* InfoBar::addCount(float right, Color color) {
  auto* count = LNumber::create(this, {size().w * right / 320, size().h - D(15)});
  count->setColor(color);
  return count;
}

void InfoBar::addBars() {
  const float w = size().w, h = size().h;
  const Vec exp{w * 79 / 160, h - D(38)}, vigor{w * 119 / 320, h - D(56)};
  auto bar = [&](const char* ground, const char* full, const char* rim, Vec at, Vec rimAt) {
    auto* shown = put(this, LProgressView::create(ground, full), {.at = at});
    put(this, picture(rim), {.at = at + rimAt});
    return shown;
  };
  exp_ = bar("exp/main_interface_exp_empty.png", "exp/main_interface_exp_full.png", "exp/main_interface_exp_out.png",
             exp, DP(-10, 0));
  level_ =
      put(this, digits("", "other/lv_number.png", DS(10, 13.5f)), {.at = {w * 23 / 160, exp.y}, .anchor = {.5f, .5f}});

  vigor_ = bar("exp/main_interface_vigour_slot.png", "exp/main_interface_vigour_full.png",
               "exp/main_interface_vigour_out.png", vigor, {});
  // The text is anchored at its right end just inside the bar, so longer numbers grow to the left
  // and do not run into the clock.
  const float end = vigor.x + vigor_->size().w / 2 - D(5);
  vigorText_ = put(this, text("", D(8), {.font = "Helvetica-Bold"}), {.at = {end, vigor.y}, .anchor = {1, .5f}});
  clock_ = put(this, text("", D(12), {.font = "Helvetica-Bold"}), {.at = {end + D(27), vigor.y}});
  addPlus({D(50), vigor.y}, [] { overlayScreen(screen("LBuyVig")); });
}

void InfoBar::addPlus(Vec at, Call<void()> tapped) {
  // The button is made from a size and not from the picture, so its area does not depend on how
  // large the plus is drawn.
  auto* button = put(this, LButton::create(DS(44, 30)), {.at = at});
  auto plus = picture("btn_+_recharge.png");
  plus->setScale(.85f);
  button->setSprite(Normal, plus);
  button->setTarget(tapped);
}

void InfoBar::expPercentNotification() {
  auto* levels = KExpLevelSystem::shareKExpLevelSystem();
  const int whole = levels->getCurrExpMaxLimit(); // none at the highest level
  // The highest level has no limit, and share would show that as an empty bar; here it is shown as
  // a full one.
  exp_->setProgress(whole ? share(levels->getCurrExp(), whole) : 1, false);
}
void InfoBar::levelNotification() { level_->setText(fmt("%d", KExpLevelSystem::shareKExpLevelSystem()->getLevel())); }

void InfoBar::coinNotification() { showCount(coins_, KCoinSystem::shareKCoinSystem()->getCoin(), coinRoom, true); }
void InfoBar::prepaidNotification() {
  showCount(diamonds_, KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), diamondRoom, true);
}

void InfoBar::vigorNotification() {
  auto* system = KVigorSystem::shareKVigorSystem();
  const int vigor = system->getVigor(), limit = system->getVigorMaxLimit();
  // Vigor may exceed its limit: 130 of 120 fills the bar just to its end, while the text still
  // says 130/120.
  vigor_->setProgress(share(vigor, limit), true);
  vigorText_->setText(fmt("%d/%d", vigor, limit));
}

void InfoBar::vigorRemainTimeNotification() {
  const int left = KVigorSystem::shareKVigorSystem()->getVigorRemainTime();
  // Minutes are not carried over into hours: 3725 seconds show as 62:05.
  clock_->setText(fmt("%02d:%02d", left / 60, left % 60));
}

void InfoBar::buyVigorNotification(int code, RBuyType type) {
  // Other codes show nothing here. The bar's numbers are not touched either; they change through
  // their own notifications.
  if (code == 0) alert(type == BuyVigor ? "B-053" : "B-190");
}
