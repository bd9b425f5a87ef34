// Where the cards of a side stand, and how they come and go.
#include "battle/field/formation.h"

#include "battle/view/blood_bar.h"
#include "effects/steps.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/hero_card.h"

#include <algorithm>
#include <cmath>

using namespace eng;

BattleArrayNode::BattleArrayNode(BattleArrayInfo info, BattleLaw& law) : info_(std::move(info)), law_(law) {}

// Lenders get a map of their own, so one who also stands on the field under the same id does not
// replace his field card. They stay out of cards_, and so out of the entrances and of the count of
// places.
BattleCardNode* BattleArrayNode::addCard(const BattleCardInfo& info, bool onlyLinks) {
  auto card = make<BattleCardNode>(info, *this, onlyLinks);
  (onlyLinks ? lenders_ : byId_)[info.cardId] = card.get();
  if (!onlyLinks) cards_.push_back(card);
  return put(this, card, {.at = DP(160, -160)});
}

void BattleArrayNode::createArray() {
  for (auto& info : info_.cardInfoArray) addCard(info);
  for (auto& info : info_.skillLinkCardInfoArray) addCard(info, true);
  // getCardNodeBattlePosition() picks its layout by this count, so it has to be set before an
  // entrance asks where a card stands. Lenders are not counted.
  places_ = int(cards_.size());
}

// The field comes first: an id found in both maps gives the card that stands there, not the
// lender. An unknown id gives null.
BattleCardNode* BattleArrayNode::getCardNodeById(const std::string& id) const {
  for (auto* cards : {&byId_, &lenders_})
    if (const auto found = cards->find(id); found != cards->end()) return found->second;
  return nullptr;
}

BattleCardNode* BattleArrayNode::getBossCardNode() const { return cards_.empty() ? nullptr : cards_.front().get(); }

std::vector<BattleCardNode*> BattleArrayNode::pictured() const {
  std::vector<BattleCardNode*> result;
  for (auto card = cards_.rbegin(); card != cards_.rend(); ++card)
    if ((*card)->existCard()) result.push_back(card->get());
  return result;
}

// Lets both sides share one set of numbers. 25 units are D(25) for the lower side, and the height
// of the window less D(25) for the upper one. Negative units lie beyond the side's own edge, where
// entrances begin.
float BattleArrayNode::height(float units) const {
  return info_.isAbove ? CCPDefine::getWindowSize().h - D(units) : D(units);
}
Vec BattleArrayNode::getArrCenterPosition() const { return {CCPDefine::getWindowSize().w / 2, height(125)}; }
Vec BattleArrayNode::getArrBottomPosition() const { return {CCPDefine::getWindowSize().w / 2, height(25)}; }

Vec BattleArrayNode::getCardNodeBattlePosition(const BattleCardNode& card) const {
  static constexpr Vec layouts[][5] = {{{120, 175}, {200, 175}, {160, 75}}, // three cards and fewer
                                       {{160, 175}, {60, 105}, {260, 105}, {160, 75}},
                                       {{120, 175}, {200, 175}, {60, 105}, {260, 105}, {160, 75}}};
  // The row is the count less 3, the column the place less 1: place 2 of four is layouts[1][1],
  // {60, 105}. One or two cards use the row for three. A place outside 1 to count reads no layout
  // and leaves the point at zero, on the side's own edge.
  const int count = std::max(places_, 3), place = card.getCardInfo().cardPlace;
  Vec at;
  if (count <= 5 && place >= 1 && place <= count) at = layouts[count - 3][place - 1];
  if (count == 3 && card.getCardInfo().cardType == BattleCardInfo::GreatBoss) at.y += 30;
  if (info_.isAbove && card.getCardInfo().cardType == BattleCardInfo::Boss && at.y < 100)
    at.y += 10; // below the counters
  return {D(at.x), height(at.y)};
}

void BattleArrayNode::shakeAction() {
  if (auto* scene = stage().running()) scene->run(KCommonFunction::shakeAction(2, .01f, 2, .02f));
}

// Entrances.

void BattleArrayNode::cardAppearAction() {
  if (info_.isEnemy) enemyAppearAnimation();
  else selfAppearAnimation();
}

// Rises towards the viewer, and slams down on its place.
Action BattleArrayNode::slam(BattleCardNode* card, float scale) {
  // Takes .3 + .1 = .4 seconds up to the landing. Both entrances of selfAppearAnimation() and
  // startSelfShowAnimationInShowBattle() have this in their waiting times, so a change here has to
  // be made there as well.
  return seq(all(tiltXTo(.3f, 30), scaleTo(.3f, scale)),
             all(tiltXTo(.1f, 0), scaleTo(.1f, 1), moveTo(.1f, getCardNodeBattlePosition(*card))), [this, card] {
               card->dustAnimation();
               shakeAction();
               sound::effect("audio/cardluodi.mp3");
             });
}

// Fanned out like a hand of cards, from which they fly to their places one after another.
void BattleArrayNode::selfAppearAnimation() {
  const auto cards = pictured();
  // With nobody to show, the finish is called directly, so that what follows the entrance still
  // happens.
  if (cards.empty()) return selfAppearAnimationFinish();
  const float middle = CCPDefine::getWindowSize().w / 2, sign = info_.isAbove ? -1 : 1;
  for (int i = 0; auto* card : cards) {
    // Places count from the middle: five cards get -2 to 2, turned by 15 degrees for each step.
    // The outer ones sink more: one step by 10 units, two steps by 10 * 2 * 1.5 = 30. With four
    // cards the places are -1.5 to 1.5, which trunc() turns into drops of 1, 0, 0 and 1.
    const float place = float(i) - float(cards.size() - 1) / 2, drop = std::trunc(std::abs(place));
    const Vec fan{D(40) * place, -sign * D(10) * drop * (drop > 1 ? 1.5f : 1)};
    const float wait = .1f * float(i++);
    card->setAt({middle, height(-80)});
    card->setZ(9999);
    card->run(
        seq(moveTo(.2f, {middle, D(240)}), all(turnBy(.5f, place * 15 * sign), moveBy(.5f, fan)), delay(.3f + wait),
            all(scaleTo(.2f, 1.2f), moveTo(.2f, getCardNodeBattlePosition(*card) + DP(0, 120 * sign)), turnTo(.2f, 0)),
            delay(.5f + wait), slam(card, 1.9f)));
  }
  setZ(9999);
  // The moment when the last card lands. Its own steps make 2.1 seconds with the slam, and its
  // wait of .1 for each card before it counts twice, in the fan and above its place. Five cards
  // take 2.1 + .8 = 2.9.
  after(2.1f + .2f * float(cards.size() - 1), {this, &BattleArrayNode::selfAppearAnimationFinish});
}

void BattleArrayNode::startSelfShowAnimationInShowBattle() {
  const auto cards = pictured();
  if (cards.empty()) return selfAppearAnimationFinish();
  for (int i = 0; auto* card : cards) {
    const float wait = .5f + .1f * float(i++);
    card->setAt(getCardNodeBattlePosition(*card) + DP(0, 120));
    card->picture()->run(fadeIn(.8f));
    card->run(seq(delay(.8f + wait), slam(card, 1.97f)));
  }
  // Again the landing of the last card: .8 + .5 + .4 for the slam, and .1 for each card before it.
  // Three cards take 1.9 seconds.
  after(1.6f + .1f * float(cards.size()), {this, &BattleArrayNode::selfAppearAnimationFinish});
}

// selfAppearAnimation() has lifted the cards and the side to 9999. They go back to 0 before the
// pets have their turn.
void BattleArrayNode::selfAppearAnimationFinish() {
  for (auto& card : cards_) card->setZ(0);
  setZ(0);
  startPetShowAnimation(true);
}

// All cards start together, so the wait is the longest of their times and not the sum. Only the
// type Boss drops in with a quake; a GreatBoss walks in like the ordinary ones. Without any card
// the wait is 0, and the pets follow all the same.
void BattleArrayNode::enemyAppearAnimation() {
  sound::effect("audio/guaiwuchuxian.mp3");
  const float middle = CCPDefine::getWindowSize().w / 2;
  float seconds = 0;
  for (auto* card : pictured()) {
    const Vec place = getCardNodeBattlePosition(*card);
    card->setAt({middle, height(-80)});
    if (card->getCardInfo().cardType != BattleCardInfo::Boss) {
      card->run(seq(moveTo(.3f, {middle, height(100)}), moveTo(.3f, place)));
      seconds = std::max(seconds, .7f);
      continue;
    }
    card->setScale(1.1f);
    card->run(seq(
        delay(1.2f), [] { sound::effect("audio/bosszadi.mp3"); },
        all(moveTo(.3f, place), tiltXTo(.3f, 15), scaleTo(.3f, 1.3f)), all(tiltXTo(.1f, 0), scaleTo(.1f, 1)),
        [this, card] {
          card->dustAnimation();
          shakeAction();
        }));
    seconds = std::max(seconds, 1.1f);
  }
  after(seconds, {this, [this] { startPetShowAnimation(true); }});
}

void BattleArrayNode::reviveShowAnimation() {
  const auto cards = pictured();
  const Vec middle{CCPDefine::getWindowSize().w / 2, height(100)};
  auto ground = YFramesShow::create("A0083_01.plist", "A0083_01.png", 1, 999, middle, .9f);
  ground->setScaleX(2.5f);
  ground->setScaleY(1.7f);
  auto rays = YParticleShow::create("A0071_05.plist", middle, .2f, .4f);
  rays->setScale(.85f);
  YParticleSpawn::create({ground, YParticleSequence::create({YParticleDelay::create(.5f), rays})})->startActionIn(this);
  // Everything is hidden first, since reviveAnimation() fades the picture in and shows the bar
  // again. It starts after .6 seconds and waits .9 itself, so pictures begin to appear at 1.5,
  // just before the law is told.
  for (auto* card : cards) {
    card->setAt(getCardNodeBattlePosition(*card));
    card->picture()->setOpacity(0);
    if (card->bar()) card->bar()->setVisible(false);
    card->after(.6f, {card, &BattleCardNode::reviveAnimation});
  }
  after(cards.empty() ? 0 : 1.6f, {this, [this] {
                                     startPetShowAnimation(false);
                                     law_.selfReviveFinishedNotify();
                                   }});
}

// Cards leave .1 seconds apart, and those without a picture take no slot. Three start at 0, .1 and
// .2, are gone by .6, and the law hears at .9. With none it hears after .6.
void BattleArrayNode::gotoEmbattle() {
  float wait = 0;
  for (auto& card : cards_) {
    if (!card->existCard()) continue;
    if (card->bar()) card->bar()->setVisible(false);
    card->picture()->run(seq(delay(wait), all(seq(tiltXTo(.2f, -15), tiltXTo(.2f, 0)), moveBy(.4f, {0, 20}),
                                              fadeTo(.4f, 0), scaleBy(.4f, 1.5f))));
    wait += .1f;
  }
  after(wait + .6f, {this, [this] { law_.gotoEmbattleFinishedNotify(); }});
}

void BattleArrayNode::showFinished() {
  if (info_.isEnemy) law_.enemyShowFinishedNotify();
  else law_.selfShowFinishedNotify();
}
