/*
 * Draws the six places of a hero's equipment with the buttons below them, and turns touches into
 * requests or further screens. show() has to come first, since the other methods read card_
 * without asking whether it is set. It builds everything anew, and the answers to protect() and
 * takeAllOff() lead back to it, so that places and buttons follow the state of the card. What a
 * touch may do depends on use_, which is fixed at construction.
 */
#include "heroes/hero_equipment.h"

#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/card_requests.h"
#include "player/equipment_requests.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/equipment_icon.h"
#include "ui/pictures.h"
#include "ui/prompt.h"

using namespace eng;

static constexpr char wearing[] = "Config_of_Item";
static auto* equipment() { return KEquipConnectionServer::shareKEquipConnectionServer(); }

HeroEquipment::HeroEquipment(Use use, bool protects) : use_(use), protects_(protects) {
  if (protects) guideOnce(26, 1074);
}

void HeroEquipment::show(Ref<KCardInfoModel> card) {
  // The card is taken by value, so show(card_) is fine: the argument is a reference of its own
  // before it is moved back.
  card_ = std::move(card);
  clear();
  for (int place = 0; place < 6; place++) addPlace(place);
  addButtons();
}

void HeroEquipment::addButtons() {
  if (protects_)
    put(this,
        captioned(card_->getCardIsProtect() ? "btn_cancel_protect_normal.png" : "btn_hero_protect_normal.png",
                  DS(100, 35), {this, &HeroEquipment::protect}),
        {.at = DP(160, 74)});
  if (use_ != Changed) return;
  // Together with the protecting button this one moves down from 55 to 36 to make room for it.
  put(this, captioned("equip_uninstall_all.png", DS(100, 35), {this, &HeroEquipment::takeAllOff}),
      {.at = DP(160, protects_ ? 36 : 55)});
}

void HeroEquipment::protect() {
  // Asks for the opposite of the present state. Only code 0 redraws, which picks the picture of
  // the button by the card's state again.
  KCardConnectionServer::shareKCardConnectionServer()->protocol_37_cardProtect(
      card_->getCardId(), !card_->getCardIsProtect(), {this, [this](int code) {
                                                         if (code == 0) show(card_);
                                                       }});
}

void HeroEquipment::takeAllOff() {
  if (card_->getEquipNumFromCardModel() == 0) return void(alert("A-102"));
  ask("A-103", {this, [this] {
                  equipment()->protocol_36_equipInstallOrUninstall(card_->getCardId(), 0, "0", TakeAllOff,
                                                                   {this, &HeroEquipment::takenOff});
                }});
}

void HeroEquipment::takenOff(int result) {
  // The success message comes only when refused() has not dealt with the result, but the places
  // are redrawn in both cases.
  if (!refused(result, {"A-105", "A-106", "A-107", "A-108", "A-109"})) alert("A-104");
  show(card_);
}

// Four in a row, and two below its ends.
void HeroEquipment::addPlace(int place) {
  // Places 0 to 3 lie at x = 60, 126.7, 193.3 and 260; place 4 is below the first and place 5
  // below the last.
  const Vec at = place < 4 ? DP(60 + 200 / 3.f * float(place), 125) : DP(place == 4 ? 60 : 260, 60);
  put(this, picture("skill_equipment_slot.png"), {.at = at});
  if (use_ == Framed) return;
  const auto& piece = card_->cardEquips[place];
  auto* button = put(this, LMenu::create(DS(56, 56)), {.at = at});
  auto* icon = piece ? put(button, LEquipShow::create(*piece), {.at = button->middle()}) : nullptr;
  // An empty place blinks only where a touch can fill it.
  if (!icon && use_ == Changed)
    put(button, picture("skill_equipment_slot2.png"), {.at = button->middle()})
        ->run(forever(seq(fadeTo(.7f, 50), fadeTo(.7f, 255))));
  button->setTarget(this, [this, place] { open(place); });
  // A player of too low a level is told so as the touch begins; open() then returns without a
  // word, or he would be told twice.
  button->setTarget(
      [] {
        if (!isOpenForPlayer(wearing)) LPromptBox::shareLPromptBox(levelOpenClass(wearing));
      },
      TouchBegin);
}

void HeroEquipment::open(int place) {
  const auto& piece = card_->cardEquips[place];
  // The card at hand is not enough for Asked, so the details open only when the server has
  // answered with a piece. An empty place asks nothing.
  if (use_ == Asked && piece)
    return equipment()->protocol_367_friendEquip(card_->getCardId(), std::to_string(place),
                                                 {this, [this](const Ref<KEquipInfoModel>& told) {
                                                    if (told)
                                                      overlayScreen(screen("KEquipDetail", list({card_, told})));
                                                  }});
  if (!isOpenForPlayer(wearing)) return;
  // The last value is 0 when the player may change the equipment and 1 when he may only look.
  if (piece) overlayScreen(screen("KEquipDetail", list({card_, piece, int(use_ != Changed)})));
  else if (use_ == Changed) pushScreen(screen("KEquipPack", list({card_, place})));
}
