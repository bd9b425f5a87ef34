/*
 * Shows one pet on a detail page: portrait, name, three values, a price if there is one, whom it
 * helps, and its skills. Other screens reach it by name through open(), which finds the pet by its
 * serial number. The constructor draws everything at once and keeps no pet, so later changes of
 * the data do not appear on an open page.
 */
#include "team/pet_info.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/pet_card.h"

#include <cmath>

using namespace eng;

static Ref<Node> open(const Value& about) {
  const auto* offer = about.list();
  const int serial = offer ? offer->number(0) : about.number();
  // A copy, because the price set below belongs to this offer and must not get into the card data
  // that others share. The serial has to be that of a known card.
  auto pet = make<KCardInfo>(*KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(serial));
  if (offer) pet->setCardPriceType(offer->number(1));
  if (offer) pet->setCardPrice(offer->number(2));
  return make<JCCPetInfo>(*pet);
}
static const screens::Row row("JCCPetInfo", open);

JCCPetInfo::JCCPetInfo(const KCardInfo& pet) : DetailPage("pet_name.png") {
  put(body, YPetShow::create(pet.getCardSerialNum(), true), {.at = DP(69, 352)});
  auto* plate = put(body, slice("bg_title_second.png", DS(168, 23)), {.at = DP(212, 388)});
  put(plate, fitted(pet.getCardName(), D(12), DS(156, 18)), {.at = plate->middle()});
  const struct {
    const char *picture, *text;
    float value;
    Vec at;
  } values[] = {{"box_hp.png", "A-120", pet.getCardBlood(), DP(170, 358)},
                {"box_mp.png", "A-116", pet.getCardMana(), DP(256, 358)},
                {"box_ap.png", "A-117", pet.getCardDamage(), DP(170, 328)}};
  for (auto& [name, text, value, at] : values) {
    auto* box = put(body, picture(name), {.at = at});
    // A negative value is a percentage: -15 is shown as 15 with a % sign, and 15 without one.
    // Fractions are cut, so -12.5 gives 12.
    put(box, fitted(words(text, int(std::abs(value))) + (value < 0 ? "%" : ""), D(12), DS(54, 16)),
        {.at = box->middle() + DP(10, 0)});
  }
  // Type 0 means no price. Any other type also picks the picture, so 2 needs price_2_box.png.
  if (pet.getCardPriceType()) {
    auto* box = put(body, picture(fmt("price_%d_box.png", pet.getCardPriceType())), {.at = DP(69, 284)});
    put(box, fitted(fmt("%d", pet.getCardPrice()), D(9), DS(36, 12)), {.at = box->middle() + DP(6, 0)});
  }
  put(body, fitted(petHelps(pet), D(12), DS(170, 18)), {.at = DP(212, 296)});

  auto* skills = put(body, slice("bg_title_second.png", DS(280, 23)), {.at = DP(161, 258)});
  put(skills, picture("title_skills.png"), {.at = skills->middle()});
  auto* panel = put(body, slice("bg_layer.png", DS(254, 174)), {.at = DP(160, 146)});
  const Size room = DS(230, 150);
  put(panel, fitted(pet.getCardDetail(), D(12), room, {.box = room, .align = Align::Left}), {.at = panel->middle()});
}
