#include "heroes/drawn_hero.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/io/sound.h"
#include "navigation/screens.h"
#include "platform/guest_binding.h"
#include "platform/platform_service.h"
#include "player/user.h"
#include "sharing/picture.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/guide_hooks.h"
#include "ui/hero_card.h"
#include "ui/labels.h"

using namespace eng;

DrawnHeroPage::DrawnHeroPage(Ref<KCardInfoModel> card, DrawnHero about)
    : GCardInforUI({.card = card, .style = kShowStyleLottery}), drawn_(std::move(about)) {
  const bool sharable = card->getCardInfo()->getCardSerialNum() % 10 > 3 &&
                        VJPlatformService::sharedVJPlatformService()->isPlatformInstalled(FacebookPlatform);
  addDrawButtons();
  if (sharable) {
    auto* share = put(body, LMenu::create("share_btn.png"), {.at = DP(268, 50)});
    share->setTarget(this, [this] {
      if (!isQuiet()) shareRelust();
    });
  }
  addLuckyValueInstruction(sharable);
  if (!drawn_.small) return;
  setScale(.8f);
  veil_ = put(this, shade(black, 128), {.z = 1});
  setTouchButton(true);
}

void DrawnHeroPage::setScelcet(bool dark) {
  if (veil_) veil_->setOpacity(dark ? 128 : 0);
}

void DrawnHeroPage::addDrawButtons() {
  const auto add = [&](const char* caption, float y, Call<void()> tapped) {
    put(body,
        captioned(caption, DS(100, 39),
                  {this,
                   [this, tapped] {
                     if (!isQuiet()) tapped();
                   }}),
        {.at = DP(160, y)});
  };
  if (drawn_.again) add("btn_goon_summon_normal.png", 130, [again = drawn_.again] { ask("X-052", again); });
  add("btn_back_normal.png", 80, [back = drawn_.back] {
    guideDid({48});
    back();
  });
}

void DrawnHeroPage::addLuckyValueInstruction(bool sharable) {
  const float width = sharable ? 190 : 270;
  put(body, fitted(words(drawn_.luckCrit > 0 ? "A-093" : "A-092", drawn_.luck), D(10), DS(width, 16)),
      {.at = DP(sharable ? 130 : 160, 40), .z = 3});
}

// His card in a frame, under a title that tells how good he is.
void DrawnHeroPage::shareRelust() {
  if (!VJGuestBinding::mayShare()) return;
  const int hero = card()->getCardInfo()->getCardSerialNum(), kind = hero % 10;
  auto picture = make<Node>();
  picture->setSize(DS(184, 264));
  auto* frame = put(picture.get(), slice("share/image_gframe_th.png", {}, CCPDefine::dCCRectMake(62, 125, 2, 5)),
                    {.at = picture->middle(), .z = 2, .scale = .5f});
  frame->setSize({frame->size().w, D(505)});
  const Size size = frame->size();
  put(frame, shade(black, 255, {size.w - D(38), size.h - D(120)}), {.at = DP(17, 6), .anchor = {0, 0}, .z = -2});
  put(frame, eng::picture("share/share_icon_90.png"), {.at = DP(25.5f, 18), .anchor = {0, 0}, .z = 1});
  static constexpr const char* titles[] = {"A-099", "A-100", "A-101"};
  if (kind >= 3 && kind <= 5)
    put(frame,
        fitted(config::text("Config_of_Share_GetCard_" + std::to_string(kind), {}, words(titles[kind - 3])), D(16),
               DS(205, 22)),
        {.at = {size.w / 2, size.h - D(88)}, .z = 3, .color = Color{254, 211, 82}});
  put(frame, LHearCard::createCard(hero, card()->getCardStrengthLev()),
      {.at = frame->middle() - DP(0, 35), .scale = 2.8f});
  auto* mark = put(frame, eng::picture("share/thSablewind_icon.png"), {.at = DP(132, 35), .z = 1});
  mark->setPart(CCPDefine::dCCRectMake(24, 0, 125, 24));
  put(frame, fitted(KUserInformationModel::shareKUserInformationModel()->getUserNickName(), D(15), DS(120, 22)),
      {.at = {size.w - D(50), mark->at().y}, .anchor = {1, .5f}, .z = 1});
  overlayScreen(KShareImgLayer::create(picture.get(), drawn_.ofTen ? ShareTenDraws : ShareDraw));
}
