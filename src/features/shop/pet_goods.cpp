/*
 * Builds the row of one pet on sale: picture, name, values, what it helps with, price and button.
 * Price and currency come from the offer, name and values from the card found by its serial
 * number. Neither level nor limits turn the button off here; whether the player can pay is looked
 * at after the tap, by the mall.
 */
#include "shop/pet_goods.h"

#include "engine/core/text.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/pet_card.h"

using namespace eng;

YPetStoreCell::YPetStoreCell(const YPetInfo& offer) {
  const auto& pet = *KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(offer.getPetSerialNum());
  setPicture("gift_list_bg.png");
  setTouchEnabled(false);
  auto* card = put(this, YPetShow::create(offer.getPetSerialNum(), true), {.at = DP(45, 56), .scale = .75f});
  setImageInvariability(card);
  put(this, namePlate(pet.getCardName(), D(9.5f), D(90)), {.at = DP(88, 92), .anchor = {0, .5f}});
  addPetValues(this, pet, {DP(88, 64), DP(88, 47), DP(88, 30)});
  put(this, fitted(petHelps(pet), D(11), DS(180, 16)), {.at = DP(88, 16), .anchor = {0, .5f}, .color = black});

  auto price = picture(fmt("price_%d_box.png", offer.getPetPriceType()));
  put(price.get(), fitted(fmt("%d", offer.getPetPrice()), D(10), DS(38, 14), {.font = "Helvetica-Bold"}),
      {.at = price->middle() + DP(8, 0)});
  put(this, price, {.at = {size().w - D(52), D(50)}});
  auto* buy = put(this, LMenu::create("button_bg_max.png", "button_bg_max_pressed.png"),
                  {.at = {size().w - D(50), size().h - D(28)}, .z = 2});
  buy->setSize(DS(80, 44));
  buy->setSprite(picture("btn_weird_buy.png"));
  // The row's own touch is off, so a purchase begins with this button, which hands its tap on to
  // the row.
  buy->setTarget(this, &YPetStoreCell::setTouchPitchOn);
}
