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

void addDrawButtons(Node* body, const Call<void()>& again) {
  if (again)
    put(body, captioned("btn_goon_summon_normal.png", DS(100, 39), [again] { ask("X-052", again); }),
        {.at = DP(160, 130)});
  put(body,
      captioned("btn_back_normal.png", DS(100, 39),
                {body,
                 [body] {
                   guideDid({48});
                   closeScreen(body);
                 }}),
      {.at = DP(160, 80)});
}

bool addShareButton(Node* body, Call<void()> share) {
  if (!VJPlatformService::sharedVJPlatformService()->isPlatformInstalled(FacebookPlatform)) return false;
  put(body, LMenu::create("share_btn.png"), {.at = DP(268, 50)})->setTarget([share] {
    if (VJGuestBinding::mayShare()) share();
  });
  return true;
}

DrawnHeroPage::DrawnHeroPage(Ref<KCardInfoModel> card, DrawnHero about)
    : GCardInforUI({.card = card, .style = kShowStyleLottery}), drawn_(std::move(about)) {
  addDrawButtons(body, drawn_.again);
  const bool rare = card->getCardInfo()->getCardSerialNum() % 10 > 3;
  addLuckyValueInstruction(rare && addShareButton(body, {this, &DrawnHeroPage::shareRelust}));
}

void DrawnHeroPage::addLuckyValueInstruction(bool sharable) {
  const float width = sharable ? 190 : 270;
  put(body, fitted(words(drawn_.luckCrit > 0 ? "A-093" : "A-092", drawn_.luck), D(10), DS(width, 16)),
      {.at = DP(sharable ? 130 : 160, 40), .z = 3});
}

// His card in a frame, under a title that tells how good he is.
void DrawnHeroPage::shareRelust() {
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
