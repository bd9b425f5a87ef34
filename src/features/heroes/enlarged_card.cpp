/*
 * Flies a hero's card from the tapped place to the middle at one and a half times its size, and
 * back on leaving.
 */
#include "heroes/enlarged_card.h"

#include "ui/hero_card.h"

using namespace eng;

static Action fly(Vec to, float scale) { return all(moveTo(.5f, to), backOut(scaleTo(.5f, scale))); }

GShowCard::GShowCard(const KCardInfoModel& card, Vec from) : ModalPage(-128, 160), from_(from) {
  card_ =
      put(this, LHearCard::createCard(card.getCardInfo()->getCardSerialNum(), card.getCardStrengthLev()), {.at = from});
  if (card_) card_->run(fly(middle(), 1.5f));
}

void GShowCard::leave() {
  // Input stops first, so that a second tap cannot start the way back again; the page goes after
  // .5, the length of fly().
  dropTouches();
  takeKeys(false);
  if (card_) card_->run(fly(from_, 1));
  after(.5f, [this] { remove(); });
}
