/*
 * Keeps a card's figure, its blood bar and its head on the time bar in step with the battle. The
 * figure hangs in holder_, where showAs() swaps it for another; the bar is hidden while the card
 * walks, until showBar(); the head is moved by timeStartAction() and timeMoveAction(), or by
 * jump(). A card may lack all three, which is why they are checked for before use.
 */
#include "battle/field/card.h"

#include "battle/field/formation.h"
#include "battle/view/battle_ui.h"
#include "battle/view/blood_bar.h"
#include "effects/steps.h"
#include "engine/io/sound.h"
#include "support/layout.h"
#include "ui/hero_card.h"

#include <algorithm>

using namespace eng;

static constexpr float usualScale = .66f;

BattleCardNode::BattleCardNode(BattleCardInfo info, BattleArrayNode& side, bool onlyLinks)
    : info_(std::move(info)), side_(side), onlyLinks_(onlyLinks), holder_(add(make<Node>())),
      states_(add(make<Node>())) {
  // With -1 the place stays empty, without figure, bar or head.
  if (info_.cardSernum == -1) return;
  card_ = put(holder_, LHearCard::createCard(info_.cardSernum, info_.breakthroughtLevel));
  const bool greatBoss = info_.cardType == BattleCardInfo::GreatBoss;
  const float scale = !side.getArrayInfo().isEnemy             ? usualScale
                      : greatBoss                              ? 1.2f
                      : info_.cardType == BattleCardInfo::Boss ? .8f
                                                               : usualScale;
  holder_->setScale(scale);
  if (onlyLinks) return;
  if (!greatBoss) {
    // Place and size grow with the figure: a Boss at .8 has a bar of .8 / .66, about 1.21.
    bar_ = put(this, YBloodBar::create(100, 100),
               {.at = DP(-24, -47) * (scale / usualScale), .scale = scale / usualScale});
    bar_->setHp(info_.hpPercent);
    bar_->setEn(info_.enPercent);
  }
  if (!side.getArrayInfo().isAbove) addHead();
}

BattleCardNode::~BattleCardNode() {
  // The head hangs in the battle's UI, not in this node, and would stay there.
  if (head_) head_->remove();
}

void BattleCardNode::showRates(float hp, float en) {
  if (!bar_) return;
  bar_->minusHpTo(percentOf(hp));
  bar_->minusEnTo(percentOf(en));
}

void BattleCardNode::showBar() {
  if (bar_) bar_->setVisible(!dying_ && bar_->getCurrentHp() > 0);
}

// The time bar.

void BattleCardNode::addHead() {
  auto* hud = side_.law().getBattleUI();
  head_ = put<LHearCard>(hud, LHearCard::createHead(info_.cardSernum), {.anchor = {.5f, 0}, .scale = .35f});
  setHeroStep(float(info_.cardPosition));
}

void BattleCardNode::setHeroStep(float distance) {
  step_ = distance;
  if (head_) head_->setAt(DP(distance, 5 + lift_));
}

// Little by little, as this is called in every frame.
void BattleCardNode::liftHead(float to) {
  constexpr float most = 2;
  // At most 2 a call: from 0 to 15 takes eight calls.
  lift_ += std::clamp(to - lift_, -most, most);
  if (runs_) head_->setAt({head_->at().x, D(5 + lift_)});
}

// A goal behind step_ means a new lap. With step_ and the head at 290 and a goal of 40 the run
// starts from max(290 - 300, 10) = 10, and not backwards from 290.
void BattleCardNode::timeStartAction(float distance) {
  if (!head_) return;
  head_->stopActions(); // a jump that is not over goes on as a run
  // A jump of way 1 may have been stopped while the head was faded.
  head_->setOpacity(255);
  from_ = CCPDefine::fValue(head_->at().x);
  to_ = distance;
  if (to_ < step_) from_ = std::max(from_ - 300, 10.f); // a new lap, from the left end on
  runs_ = true;
}

void BattleCardNode::timeMoveAction(float progress) {
  if (runs_) setHeroStep(from_ + (to_ - from_) * progress);
}

void BattleCardNode::jump(float distance, int way) {
  if (!head_ || way < 1 || way > 3) return;
  step_ = distance;
  const Vec at = head_->at(), to = DP(distance, 5);
  const float third = (to.x - at.x) / 3;
  switch (way) {
  case 1: return head_->run(seq(fadeOut(.16f), place(to), delay(.6f), fadeIn(.16f)));
  // An arc: both control points lie a third of the way on, as high as that third is long, whether
  // the jump goes right or left.
  case 2: return head_->run(curveTo(1, {at.x + third, std::abs(third)}, {at.x + third, std::abs(third)}, to));
  case 3: return head_->run(moveTo(.5f, to));
  }
}

// Other figures.

static void whiteFlash(Node* host) { YParticleShow::create("faguang_white.plist", {}, 1, .2f)->startActionIn(host); }

void BattleCardNode::showAs(LHearCard* next) {
  whiteFlash(this);
  card_->run(fadeOut(.5f));
  next->run(fadeIn(.5f));
  // What hangs there as the state moves to the new figure, with its order and tag, so that it can
  // be found again.
  if (Node* ice = card_->child(LHearCard::stateTag)) next->add(ice->detach(), ice->z(), ice->tag());
  card_ = next;
}

void BattleCardNode::cardChange(int hero) {
  auto other = LHearCard::createCard(hero);
  if (!card_ || !other) return;
  // The card's own figure stays in holder_, faded out, for cardRestore().
  own_ = card_;
  showAs(put(holder_, other, {.opacity = 0}));
}

void BattleCardNode::cardRestore() {
  if (!own_ || dying_) return;
  // Kept before showAs() overwrites card_; it is removed when its fade of .5 is over.
  auto* other = card_;
  showAs(std::exchange(own_, nullptr));
  other->run(seq(delay(.5f), removeSelf()));
}

void BattleCardNode::cardChangeSheep(int type) {
  if (!card_ || std::exchange(sheep_, true)) return;
  if (type == 1) card_->changeAction(9999999);
  if (type == 2) card_->changeAction(9999987);
}

void BattleCardNode::cardChangeNormal() {
  if (!std::exchange(sheep_, false)) return;
  for (auto* figure : {card_, own_}) // it may have changed into a hero since
    if (figure) figure->restoreCard();
}

// Movements.

void BattleCardNode::moveAnimation() {
  if (card_) card_->runMoveAction();
}

void BattleCardNode::standAnimation() {
  if (card_) {
    card_->runStandAction();
    after("walk", .4f, {this, &BattleCardNode::moveAnimation});
  }
  if (bar_) bar_->setVisible(false);
}

void BattleCardNode::stopAnimation() {
  // Else a walk planned by standAnimation() less than .4 ago would begin after the stop.
  stopTimer("walk");
  if (card_) card_->runStopAction();
  showBar();
}

void BattleCardNode::dustAnimation() {
  YParticleShow::create("pugong_jinzhankanji_02.plist", {}, .5f)->startActionIn(this, -1);
}

// The side is raised too, as a card's own order counts only among the children of its parent.
void BattleCardNode::raise(bool on) {
  setZ(on ? 9999 : 0);
  side_.setZ(on ? 9999 : 0);
}

void BattleCardNode::startConvergeAnimation() {
  if (card_)
    card_->run(
        forever(all(seq(turnTo(.1f, 3), turnTo(.1f, -3)), seq(scaleTo(.1f, 1, 1.1f), scaleTo(.1f, 1)))).tag(999));
}

void BattleCardNode::stopConvergeAnimation() {
  if (!card_) return;
  card_->stopActions(999);
  // The shaking may stop midway, turned by up to 3 and stretched by up to a tenth.
  card_->setTurn(0);
  card_->setScale(1);
}

void BattleCardNode::setIsBeConverge(bool on) {
  converged_ = on;
  damageSum_ = 0;
  if (damage_) damage_->remove();
}

static Vec linkPoint(const BattleArrayNode& side, Vec at) {
  // A side above is mirrored: a height of -60 becomes 540.
  return DP(at.x, side.getArrayInfo().isAbove ? 480 - at.y : at.y);
}

// The index also picks the exit: from (-30, 0) the card leaves for (350, 480), across the field.
// Index 3 begins again at the first place.
void BattleCardNode::takeLinkPlace(int index) {
  static constexpr Vec starts[]{{-30, 0}, {160, -60}, {350, 0}};
  link_ = index % 3;
  setAt(linkPoint(side_, starts[link_]));
}

Vec BattleCardNode::linkExit() const {
  static constexpr Vec exits[]{{350, 480}, {160, 540}, {-30, 480}};
  return linkPoint(side_, exits[link_]);
}
