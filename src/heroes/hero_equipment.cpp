#include "heroes/hero_equipment.h"

#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/equipment_icon.h"
#include "ui/pictures.h"
#include "ui/prompt.h"

using namespace eng;

static constexpr char wearing[] = "Config_of_Item";

HeroEquipment::HeroEquipment(Use use, bool protects) : use_(use), protects_(protects) {
  KCardConnectionServer::shareKCardConnectionServer()->registerNotificationList(this);
  if (protects) guideOnce(26, 1074);
}

void HeroEquipment::show(Ref<KCardInfoModel> card) {
  card_ = std::move(card);
  clear();
  for (int place = 0; place < 6; place++) addPlace(place);
  if (protects_)
    put(this,
        captioned(card_->getCardIsProtect() ? "btn_cancel_protect_normal.png" : "btn_hero_protect_normal.png",
                  DS(100, 36),
                  {this,
                   [this] {
                     protectAsked_ = true;
                     KCardConnectionServer::shareKCardConnectionServer()->protocol_37_cardProtect(
                         card_->getCardId(), !card_->getCardIsProtect());
                   }}),
        {.at = DP(160, 75)});
}

void HeroEquipment::cardProtectNotification(int code, int protect) {
  if (!std::exchange(protectAsked_, false) || code != 0) return;
  card_->setCardIsProtect(protect);
  show(card_);
}

// Four in a row, and two below its ends.
void HeroEquipment::addPlace(int place) {
  const Vec at = place < 4 ? DP(60 + 200 / 3.f * float(place), 125) : DP(place == 4 ? 60 : 260, 60);
  put(this, picture("skill_equipment_slot.png"), {.at = at});
  if (use_ == Framed) return;
  const auto& piece = card_->cardEquips[place];
  auto* button = put(this, LMenu::create(DS(56, 56)), {.at = at});
  auto* icon =
      piece && piece->getEquipInfo()
          ? put(button, LEquipShow::create(piece->getEquipInfo()->getEquipSerialNum()), {.at = button->middle()})
          : nullptr;
  if (icon && piece->getStrengthenLevel() > 0) icon->addStrengthenLv(piece->getStrengthenLevel());
  if (!icon && use_ == Changed)
    put(button, picture("skill_equipment_slot2.png"), {.at = button->middle()})
        ->run(forever(seq(fadeTo(.7f, 50), fadeTo(.7f, 255))));
  button->setTarget(this, [this, place] { open(place); });
  button->setTarget(
      [] {
        if (!isOpenForPlayer(wearing)) LPromptBox::shareLPromptBox(levelOpenClass(wearing));
      },
      TouchBegin);
}

void HeroEquipment::open(int place) {
  if (!isOpenForPlayer(wearing)) return;
  if (card_->cardEquips[place]) overlayScreen(screen("KEquipDetail", list({card_, card_->cardEquips[place]})));
  else if (use_ == Changed) pushScreen(screen("KEquipPack", list({card_, place})));
}
