// What a hero's card does in battle. Its figure and the shield with the mark of his kind move apart from it.
#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "engine/scene/steps.h"
#include "support/layout.h"
#include "ui/hero_card.h"
#include "ui/pictures.h"

#include <algorithm>
#include <cmath>

using namespace eng;

Vec LHearCard::figurePlace() const { return {size().w / 2, size().h / 2 + D(12)}; }
Vec LHearCard::iconPlace() const { return {size().w, icon_->size().h}; }

// To the right, to the left and back.
static Action sway(float seconds, float way) {
  // The steps add up to zero, so repeats do not drift: with way 10 it goes +10, -20, +10.
  return seq(moveBy(seconds / 4, {way, 0}), moveBy(seconds / 2, {-2 * way, 0}), moveBy(seconds / 4, {way, 0}));
}

static Action hop() { return seq(moveBy(.2f, {0, 20}), moveBy(.2f, {0, -20})); }

void LHearCard::runAttackAction(float seconds, float share, float hold, float back) {
  // With seconds 1 and share .2 the figure goes 5 units in .8 seconds and then 20 in .2, a slow
  // start and a hard end; the way back undoes the sum of 25. The shield's steps last as long in
  // all.
  const auto lean = [](float time, float part) {
    return all(scaleTo(time, 1 + .3f * part, 1 + .1f * part), moveBy(time, DP(0, -25 * part)));
  };
  figure_->run(seq(lean((1 - share) * seconds, share), lean(share * seconds, 1 - share), delay(hold),
                   all(scaleTo(back, 1), moveBy(back, DP(0, 25)))));
  icon_->run(seq(moveBy(seconds, DP(0, -30)), delay(hold), moveBy(back, DP(0, 30))));
}

void LHearCard::runGoAction(float wait, float lean, float pause, float shake, float back, int count) {
  // At least one, since shake is the time of all shakes together and is divided by the count: 1
  // second and 4 shakes give .25 each.
  count = std::max(count, 1);
  const auto shaken = [=](float way) { return times(uint32_t(count), sway(shake / float(count), way)); };
  figure_->run(seq(delay(wait), all(scaleTo(lean, 1.3f, 1.1f), moveBy(lean, DP(0, -8))), delay(pause), shaken(10),
                   delay(pause), all(scaleTo(back, 1), moveBy(back, DP(0, 8)))));
  icon_->run(
      seq(delay(wait), moveBy(lean, DP(0, -16)), delay(pause), shaken(15), delay(pause), moveBy(back, DP(0, 16))));
}

void LHearCard::runStandAction() {
  icon_->run(moveBy(.4f, DP(0, -16)));
  run(all(tiltXTo(.4f, 15), hop()));
}

// All three loops last .48 seconds, so figure, shield and tilt stay in step.
void LHearCard::runMoveAction() {
  figure_->run(forever(sway(.48f, D(10))));
  icon_->run(forever(sway(.48f, D(15))));
  run(forever(seq(tiltYTo(.12f, -15), tiltYTo(.24f, 15), tiltYTo(.12f, 0))));
}

// Undoes runStandAction() too: the shield first goes to its lowered height, 16 units under its
// place, and then rises during the hop.
void LHearCard::runStopAction() {
  for (Node* part : {static_cast<Node*>(this), figure_, icon_}) part->stopActions();
  // The sway covers 10 units in .12 seconds, so a figure 5 units off needs .06; shield and tilt
  // take the same time.
  const float seconds = .12f / D(10) * std::abs(figurePlace().x - figure_->at().x); // as fast as it walked
  figure_->run(moveTo(seconds, figurePlace()));
  icon_->run(seq(moveTo(seconds, iconPlace() - DP(0, 16)), moveBy(.4f, DP(0, 16))));
  run(seq(tiltYTo(seconds, 0), all(tiltXTo(.4f, 0), hop())));
}

// One figure leaves, then the other one comes.
static void exchange(Node* gone, Action leave, Action last, Node* shown, Action come) {
  gone->run(seq(std::move(leave), std::move(last)));
  shown->run(seq(delay(.2f), show(), std::move(come)));
}

Node* LHearCard::addOtherFigure(int otherHero) {
  if (otherFigure_) otherFigure_->remove();
  otherFigure_ = put(this, pictureOr(fmt("image_hero_card/card_%d.png", otherHero), "image_hero_card/card_9999999.png"),
                     {.at = figurePlace(), .z = figure_->z(), .hidden = true});
  return otherFigure_.get();
}

// Leaves the own figure hidden at a tilt of 90, which restoreCard() takes back; the fade of
// restoreCard1() would not.
void LHearCard::changeAction(int otherHero) {
  Node* other = addOtherFigure(otherHero);
  other->setTiltY(-90);
  exchange(figure_, tiltYTo(.2f, 90), hide(), other, tiltYTo(.2f, 0));
}

// Once the card burns, its figure must not be shown again.
void LHearCard::restoreCard() {
  if (otherFigure_ && !burning_)
    exchange(otherFigure_.get(), tiltYTo(.2f, -90), removeSelf(), figure_, tiltYTo(.2f, 0));
}

void LHearCard::changeAction1(int otherHero) {
  exchange(figure_, fadeOut(.2f), hide(), addOtherFigure(otherHero), fadeIn(.2f));
}

void LHearCard::restoreCard1() {
  if (otherFigure_ && !burning_) exchange(otherFigure_.get(), fadeOut(.2f), removeSelf(), figure_, fadeIn(.2f));
}

namespace {

// Uncovers a picture from its foot, or takes it away from there.
struct FromFoot {
  bool uncovers;
  Size whole{};
  void begin(Node& node) { whole = static_cast<Sprite&>(node).pictureSize(); }
  void show(Node& node, float p) {
    // At a quarter of the time a picture 200 high shows its lowest 50 rows when uncovering, and
    // its upper 150 when vanishing.
    const float h = whole.h * (uncovers ? p : 1 - p);
    static_cast<Sprite&>(node).setPart({0, uncovers ? whole.h - h : 0, whole.w, h});
  }
};

} // namespace

void LHearCard::burningAnimation() {
  if (burning_ || !parent()) return;
  burning_ = true;
  sound::effect("audio/kapairanshao.mp3");
  stopActions();
  if (Node* state = child(stateTag)) state->remove();
  for (int i = 0; i < count(); i++) childAt(i)->setVisible(false);

  constexpr float seconds = .5f;
  auto fire = picture("card_hero/big_card_burning.png");
  const float height = fire->size().h;
  fire->setPart({});
  // The fire lies in the parent, so cutting the card away does not touch it, and it is placed
  // before the card moves. Both placements count on the card being anchored at its middle.
  put(parent(), fire, {.at = at() - Vec{0, height / 2}, .anchor = {.5f, 0}, .z = 10})
      ->run(seq(timed(seconds, FromFoot{true}), fadeOut(.1f), removeSelf()));
  setAt(at() + Vec{0, size().h / 2}); // the upper edge stays where it is
  setAnchor({.5f, 1});
  run(timed(seconds, FromFoot{false}));
}
