#include "ui/pet_card.h"

#include "engine/core/text.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "ui/pictures.h"

using namespace eng;

Ref<YPetShow> YPetShow::create(int pet, bool showStars) {
  auto& row = *KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(pet);
  auto card = make<YPetShow>();
  card->cascade(true, true);
  auto rim = findPicture(fmt("card_hero/pet_box_out_%d.png", row.getCardQuality()));
  card->setFrame(rim ? rim : findPicture("card_hero/000.png"));
  put(card.get(), pictureOr(fmt("image_pet_card/pet_%d.png", row.getCardSerialNum()), "image_pet_card/pet_000000.png"),
      {.at = card->middle() + DP(0, 5)});

  auto shield = eng::picture("card_hero/card_icon_box.png");
  const Size box = shield->size();
  shield->cascade(true, true);
  put(shield.get(), eng::picture(fmt("card_hero/card_icon_%d.png", row.getCardType() > 3 ? 9 : row.getCardType())),
      {.at = shield->middle() + DP(-1, 1)});
  put(card.get(), shield, {.at = {card->size().w, box.h}, .anchor = {1, .8f}, .z = 10});

  for (int i = 0; showStars && i < row.getCardStarLevel(); i++)
    put(card.get(), eng::picture("toll_star.png"), {.at = DP(15 * float(i + 1), 20)});
  return card;
}
