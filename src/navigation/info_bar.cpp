#include "navigation/info_bar.h"

#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "engine/widgets/bar.h"
#include "navigation/controller.h"
#include "navigation/info_box.h"
#include "navigation/notice_board.h"
#include "navigation/screens.h"
#include "platform/tracking.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/labels.h"

using namespace eng;

static float percent(int part, int whole) { return whole > 0 ? float(int64_t(part) * 100 / whole) : 0; }

InfoBar::InfoBar() {
  setBgTexture(Normal, "other/main_interface_top_infor_box.png");
  setSize(getBackGround(Normal)->size());
  setTouchSpecially(false);
  setCloseTapSound(true);
  setTouchDispatcher(true, -127);
  setTarget(
      [this](LButton*, Vec at) {
        if (LTabBarController::shareLTabBarController()->getReplaceRuning()) return false;
        auto box = make<LUseInfoBombBox>(at.x);
        box_ = box;
        add(box, 30); // where it stands already
        return true;
      },
      TouchBegin);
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

  auto* user = KUserInformationModel::shareKUserInformationModel();
  const float w = size().w, h = size().h;
  const bool vip = user->getMyIsXK_VIP();
  if (vip) put(this, picture("vip_xk_icon.png"), {.at = {D(15), h - D(15)}});
  put(this, fitted(user->getUserNickName(), D(12.5f), DS(vip ? 85 : 104, 16)),
      {.at = {w * 3 / 16 + (vip ? D(7) : 0), h - D(15)}});
  coins_ = number({w * 207 / 320, h - D(15)}, {237, 165, 51});
  diamonds_ = number({w * 307 / 320, h - D(15)}, {230, 130, 230});
  level_ = put(this, digits("", "other/lv_number.png", DS(10, 13.5f)),
               {.at = {w * 23 / 160, h - D(49)}, .anchor = {.5f, 0}});
  const Vec vigor{w * 119 / 320, h - D(60)}, exp{w * 79 / 160, h - D(43)};
  vigor_ = bar("vigour", vigor, "slot", {});
  exp_ = bar("exp", exp, "empty", DP(-10, 0));
  const float end = vigor.x + vigor_->size().w / 2 - D(5);
  vigorText_ = put(this, text("", D(8), {.font = "Helvetica-Bold"}), {.at = {end, vigor.y}, .anchor = {1, .5f}});
  clock_ = put(this, text("", D(12), {.font = "Helvetica-Bold"}), {.at = {end + D(27), vigor.y}});
  put(this, tryScreen("LActivityBtn"), {.at = {w * 7 / 8, h - D(50)}});
  addPlus(DS(40, 35), {w - D(86), h - D(12)}, DP(2, 0), [] {
    AppsFlyManager::addTrackEvent("MainLayer_Recharge");
    overlayScreen(screen("WRechargeLayerAll"));
  });
  addPlus(DS(60, 30), {D(34), vigor.y + D(5)}, DP(5, -1), [] { overlayScreen(screen("LBuyVig")); });
  put(this, make<LNoticeBoard>(), {.at = DP(0, -3)});
  put(this, tryScreen("LBigHornShowController"), {.at = {w / 2, h / 2 + D(15)}});
}

Label* InfoBar::number(Vec at, Color color) {
  return put(this, text("", D(11), {.font = "Helvetica-Bold", .color = color}), {.at = at, .anchor = {1, .5f}});
}

Bar* InfoBar::bar(const char* name, Vec at, const char* ground, Vec rimAt) {
  auto part = [&](const char* which) { return fmt("exp/main_interface_%s_%s.png", name, which); };
  put(this, picture(part(ground)), {.at = at});
  auto* bar = put(this, eng::bar(part("full")), {.at = at});
  put(this, picture(part("out")), {.at = at + rimAt});
  return bar;
}

void InfoBar::addPlus(Size size, Vec at, Vec gap, Call<void()> tapped) {
  auto* button = put(this, LButton::create(size), {.at = at});
  auto plus = picture("btn_+_recharge.png");
  const Vec corner{size.w - plus->size().w / 2 - gap.x, plus->size().h / 2 - gap.y};
  button->setSprite(Normal, plus, corner);
  button->setTarget(tapped);
}

void InfoBar::onEnter() {
  LButton::onEnter();
  KExpLevelSystem::shareKExpLevelSystem()->registerNotificationList(this);
  KCoinSystem::shareKCoinSystem()->registerNotificationList(this);
  KPrepaidSystem::shareKPrepaidSystem()->registerNotificationList(this);
  KVigorSystem::shareKVigorSystem()->registerNotificationList(this);
  expPercentNotification();
  levelNotification();
  coinNotification();
  prepaidNotification();
  vigorNotification();
  vigorRemainTimeNotification();
}

void InfoBar::onExit() {
  if (auto* system = KExpLevelSystem::peekKExpLevelSystem()) system->removeFromNotificationList(this);
  if (auto* system = KCoinSystem::peekKCoinSystem()) system->removeFromNotificationList(this);
  if (auto* system = KPrepaidSystem::peekKPrepaidSystem()) system->removeFromNotificationList(this);
  if (auto* system = KVigorSystem::peekKVigorSystem()) system->removeFromNotificationList(this);
  LButton::onExit();
}

void InfoBar::expPercentNotification() {
  auto* levels = KExpLevelSystem::shareKExpLevelSystem();
  const int whole = levels->getCurrExpMaxLimit(); // none at the highest level
  exp_->setPercent(whole ? percent(levels->getCurrExp(), whole) : 100);
}
void InfoBar::levelNotification() { level_->setText(fmt("%d", KExpLevelSystem::shareKExpLevelSystem()->getLevel())); }

static void showNumber(Label* label, int64_t number, float room) {
  const auto digits = fmt("%d", number);
  label->setFontSize(fitted(digits, D(11), DS(room, 17), label->style())->fontSize());
  label->setText(digits);
}
void InfoBar::coinNotification() { showNumber(coins_, KCoinSystem::shareKCoinSystem()->getCoin(), 60); }
void InfoBar::prepaidNotification() { showNumber(diamonds_, KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), 52); }

void InfoBar::vigorNotification() {
  auto* system = KVigorSystem::shareKVigorSystem();
  const int vigor = system->getVigor(), limit = system->getVigorMaxLimit();
  vigor_->stopActions();
  vigor_->run(fillTo(.4f, std::min(percent(vigor, limit), 100.f)));
  vigorText_->setText(fmt("%d/%d", vigor, limit));
}

void InfoBar::vigorRemainTimeNotification() {
  const int left = KVigorSystem::shareKVigorSystem()->getVigorRemainTime();
  clock_->setText(fmt("%02d:%02d", left / 60, left % 60));
}

void InfoBar::buyVigorNotification(int code, RBuyType type) {
  if (code == 0) alert(type == BuyVigor ? "B-053" : "B-190");
}
