/*
 * Adds to the page of a single hero what belongs to a draw: buttons to draw again or go back, the
 * luck gained, and a share button for the better heroes. The two button functions are free, so
 * that other pages can use them on their own body. Sharing puts the card and a title into a
 * picture and opens the share layer with it.
 */
#include "heroes/drawn_hero.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/io/sound.h"
#include "navigation/screens.h"
#include "platform/guest_binding.h"
#include "platform/platform_service.h"
#include "player/user.h"
#include "sharing/picture.h"
#include "sharing/share_card.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/guide_hooks.h"
#include "ui/hero_card.h"
#include "ui/labels.h"

using namespace eng;

void addDrawButtons(Node* body, const Call<void()>& again) {
  // An empty call means that no further draw is possible, so just the back button appears.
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
    // Asked at the tap and not when the button is made, so the answer is current.
    if (VJGuestBinding::mayShare()) share();
  });
  return true;
}

DrawnHeroPage::DrawnHeroPage(Ref<KCardInfoModel> card, DrawnHero about)
    : GCardInforUI({.card = card, .style = kShowStyleLottery}), drawn_(std::move(about)) {
  addDrawButtons(body, drawn_.again);
  // The last digit of the serial number decides: 1204 counts as rare, 1203 does not. For the
  // others addShareButton() is not even called, so no button is put in.
  const bool rare = card->getCardInfo()->getCardSerialNum() % 10 > 3;
  addLuckyValueInstruction(rare && addShareButton(body, {this, &DrawnHeroPage::shareRelust}));
}

void DrawnHeroPage::addLuckyValueInstruction(bool sharable) {
  if (drawn_.luck == 0) return; // not all draws bring some
  // Beside the share button the text is 190 wide around 130 and so ends at 225; alone it has 270
  // around the middle.
  const float width = sharable ? 190 : 270;
  put(body, fitted(words(drawn_.luckCrit > 0 ? "A-093" : "A-092", drawn_.luck), D(10), DS(width, 16)),
      {.at = DP(sharable ? 130 : 160, 40), .z = 3});
}

// His card in a frame, under a title that tells how good he is.
void DrawnHeroPage::shareRelust() {
  const int hero = card()->getCardInfo()->getCardSerialNum(), kind = hero % 10;
  static constexpr const char* titles[] = {"A-099", "A-100", "A-101"};
  std::string title;
  // Last digits 3 to 5 map to the entries 0 to 2, with the words as fallback for the configured
  // text. Any other digit leaves the title empty.
  if (kind >= 3 && kind <= 5)
    title = config::text("Config_of_Share_GetCard_" + std::to_string(kind), {}, words(titles[kind - 3]));
  const auto picture = framedCard(LHearCard::createCard(hero, card()->getCardStrengthLev()), title);
  overlayScreen(KShareImgLayer::create(picture.get(), drawn_.ofTen ? ShareTenDraws : ShareDraw));
}
