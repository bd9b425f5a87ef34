/*
 * Builds a card from a run of fields, addressed by offsets from the one where the caller says it
 * starts.
 */
#include "player/others_card.h"

#include "player/card_system.h"

eng::Ref<KCardInfoModel> othersCard(std::string id, const Fields& told, int from) {
  enum { Hero, Breakthroughs, Experience, Skills, Items = Skills + 4, Values = Items + 12 };
  const auto texts = [&](int first, int last) {
    return KCardInfoModel::Texts(told.texts().begin() + from + first, told.texts().begin() + from + last);
  };
  const int hero = told.num(from + Hero);
  // The last field, from + 34, has to exist before texts() forms iterators into the run; in a
  // shorter answer they would lie past the end.
  if (!told.has(from + othersCardWidth - 1) || !KCardSystem::shareKCardSystem()->getCardList()->find(hero))
    return nullptr;
  auto card =
      KCardInfoModel::createStrengthen(hero, told.num(from + Experience), texts(Skills, Items), texts(Items, Values));
  card->setCardStrengthLev(told.num(from + Breakthroughs));
  card->setCardId(std::move(id));
  for (int i = 0; i < KCardInfoModel::ServerCount; i++) card->serverValues[i] = told.num(from + Values + i);
  return card;
}
