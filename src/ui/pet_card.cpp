/*
 * Builds the card of a pet from its row in the card list and puts its bonuses into words and onto
 * plates. create() lays the pet's picture, a shield with its type and a row of stars on a frame.
 * petHelps() and addPetValues() work from a row alone and need no card.
 */
#include "ui/pet_card.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/mark_row.h"
#include "ui/pictures.h"

using namespace eng;

Ref<YPetShow> YPetShow::create(int pet, bool showStars) {
  // The pet has to be in the list, since its row is used right away.
  auto& row = *KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(pet);
  auto card = make<YPetShow>();
  card->cascade(true, true);
  auto rim = findPicture(fmt("card_hero/pet_box_out_%d.png", row.getCardQuality()));
  // A quality without a rim of its own gets the common frame.
  card->setFrame(rim ? rim : findPicture("card_hero/000.png"));
  put(card.get(), pictureOr(fmt("image_pet_card/pet_%d.png", row.getCardSerialNum()), "image_pet_card/pet_000000.png"),
      {.at = card->middle() + DP(0, 5)});

  auto shield = eng::picture("card_hero/card_icon_box.png");
  const Size box = shield->size();
  shield->cascade(true, true);
  // Types above 3 share icon 9.
  put(shield.get(), eng::picture(fmt("card_hero/card_icon_%d.png", row.getCardType() > 3 ? 9 : row.getCardType())),
      {.at = shield->middle() + DP(-1, 1)});
  put(card.get(), shield, {.at = {card->size().w, box.h}, .anchor = {1, .8f}, .z = 10});

  const int stars = showStars ? row.getCardStarLevel() : 0;
  // Up to four stars stand 15 apart. Five get 48 / 4 = 12 and seven 48 / 6 = 8, so the last one
  // begins no further than 48 from the first. The condition also keeps the divisor above zero.
  const float pitch = stars > 4 ? 48.f / float(stars - 1) : 15; // they end before the shield
  put(card.get(), markRow("toll_star.png", stars, D(pitch)), {.at = DP(15, 20)});
  return card;
}

std::string petHelps(const KCardInfo& pet) {
  // Indexed by type less one: type 1 takes the first text, type 7 the last. Other types give an
  // empty string.
  static constexpr const char* helped[] = {"B-427", "B-428", "B-429", "B-430", "B-667", "B-668", "B-669"};
  const int kind = pet.getCardType();
  return kind >= 1 && kind <= int(std::size(helped)) ? words("B-426", words(helped[kind - 1])) : "";
}

void addPetValues(Node* parent, const KCardInfo& pet, const std::array<Vec, 3>& places) {
  const struct {
    const char* picture;
    int value; // a percentage when it is below 0
  } bonuses[] = {{"table_cell_blood.png", int(pet.getCardBlood())},
                 {"table_cell_mana.png", int(pet.getCardMana())},
                 {"table_cell_attack.png", int(pet.getCardDamage())}};
  for (size_t i = 0; auto& [name, value] : bonuses) {
    auto* plate = put(parent, slice(name, DS(60, 15)), {.at = places[i++], .anchor = {0, 0}});
    // The sign chooses the form: -15 reads "+15%", while 15 reads "+15".
    put(plate,
        fitted(value < 0 ? fmt("+%d%%", -value) : fmt("+%d", value), D(11), DS(44, 14), {.font = "Helvetica-Bold"}),
        {.at = plate->middle() + DP(6, 0), .color = Color{255, 255, 0}});
  }
}
