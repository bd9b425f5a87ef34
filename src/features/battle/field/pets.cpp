// The pets of a side: they fly in behind the cards, strengthen some of them, and float beside them.
#include "battle/field/formation.h"
#include "effects/steps.h"
#include "support/layout.h"
#include "ui/pet_card.h"

using namespace eng;

// Flies each pet in from below on a curve and leaves it floating. With strengthens set, the side's
// showFinished() must still be reached: at once when there are no pets, otherwise through
// petAdditionAnimation(), half a second after the flight. Without it nothing is reported from
// here.
void BattleArrayNode::startPetShowAnimation(bool strengthens) {
  constexpr float flight = .6f;
  // i counts down from the size, so the last entry is the one that gets 0: three pets see 2, 1, 0,
  // and only the third crosses from 275 to 45.
  for (int i = int(info_.petInfoArray.size()); auto& info : info_.petInfoArray) {
    const bool firstSeen = --i == 0; // on the other side of all others
    const float from = firstSeen ? 275 : 45, to = firstSeen ? 45 : 275;
    const auto at = [this](float x, float y) { return Vec{D(x), height(y)}; };
    auto* pet = put(this, make<Node>(), {.at = at(from, -190)});
    put(pet, YPetShow::create(info.petSernum, false), {.scale = .5f});
    YParticleSequence::create(
        {YParticleMove::create("A0060_02.plist", {}, {}, 1), YParticleShow::create("235_02.plist", {}, .5f, 1)})
        ->startActionIn(pet);
    const auto floating =
        forever(all(seq(moveBy(2, DP(0, 10)), moveBy(2, DP(0, -10))), seq(tiltXTo(1, -5), tiltXTo(2, 5), tiltXTo(1, 0)),
                    seq(scaleTo(2, 1.15f), scaleTo(2, 1))));
    pet->run(seq(curveTo(flight, at(from, 0), at(from, 190), at(to, 190)), floating));
  }
  if (!strengthens) return;
  if (info_.petInfoArray.empty()) showFinished();
  else after(flight + .5f, {this, &BattleArrayNode::petAdditionAnimation});
}

void BattleArrayNode::petAdditionAnimation() {
  const Vec foot = DP(0, -20);
  float seconds = 0;
  for (auto& pet : info_.petInfoArray)
    for (auto& id : pet.goalArr) {
      auto* card = getCardNodeById(id);
      // A goal may have no card on this side; it is passed over.
      if (!card) continue;
      auto stream = YParticleMove::create("A0084_01.plist", foot, DP(0, 20), .5f);
      stream->setScale(1.3f);
      auto effect = YParticleSpawn::create({stream, YParticleShow::create("A0084_02.plist", foot, .5f),
                                            YParticleShow::create("A0084_03.plist", foot, .6f, .3f)});
      // The effects are all built alike, so the last duration serves for the whole group. With no
      // goal card found it stays 0, and showFinished() is still called.
      seconds = effect->getTotalDuration();
      effect->startActionIn(card);
    }
  after(seconds, {this, &BattleArrayNode::showFinished});
}
