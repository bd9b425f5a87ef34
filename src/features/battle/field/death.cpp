// How cards go and come: death with what it drops, revival, those who join, and those who turn into score.
#include "battle/field/card.h"
#include "battle/field/formation.h"
#include "battle/skills/skill_effect.h"
#include "battle/view/battle_ui.h"
#include "battle/view/blood_bar.h"
#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "support/layout.h"
#include "ui/hero_card.h"

using namespace eng;

// The first call sets dying_ and plays the whole death. A further call answers at once and does
// not wait for what the first one still shows.
void BattleCardNode::deadAnimation(Call<void()> done) {
  if (std::exchange(dying_, true)) return done(); // by the same blow, told twice
  states_->clear();
  thaw();
  if (bar_) bar_->setVisible(false);
  if (head_) head_->remove();
  // Backwards, since each removal shortens the list that is being walked. Only the present picture
  // stays, to burn. own_ is forgotten with the rest, so that it points at no removed picture.
  for (int i = holder_->count() - 1; i >= 0; i--)
    if (holder_->childAt(i) != card_) holder_->childAt(i)->remove();
  own_ = nullptr;

  const Vec foot{0, -50}, top{0, 40};
  auto end =
      YParticleSequence::create({YParticleSpawn::create({YParticleMove::create("A0020_99.plist", foot, top, .5f, .2f),
                                                         YParticleMove::create("A0020_02.plist", foot, top, .5f, .2f)}),
                                 YParticleSpawn::create({YParticleShow::create("A0020_03.plist", {}, 1),
                                                         YParticleShow::create("A0020_04.plist", {}, 1)})});
  // The length of the particles sets the time of the drop; the burning of the picture has no say
  // in it. Whoever changes their durations moves the drop, and with it the callback.
  after(end->getTotalDuration(), {this, [this, done] { drop(done); }});
  end->startActionIn(holder_);
  if (card_) card_->burningAnimation();
}

// The side hears of the death before the type is looked at, so it is also told of those who drop
// nothing. For these, done() runs within this call, without any delay.
void BattleCardNode::drop(Call<void()> done) {
  const int type = info_.dropType;
  side_.cardDeadNotify(*this);
  if (type <= 3) return done();

  // Above 3, types 4 and 6 drop a card, and 5, 10 and 11 equipment. The others, such as 7, drop
  // coins. Type 4 takes its back from the last digit of the hero's number: 1234 shows back4.png.
  // Type 6 shows back4.png for everyone, with the break on it.
  const bool coins = type != 4 && type != 5 && type != 6 && type != 10 && type != 11;
  const bool card = type == 4 || type == 6;
  auto thing = eng::picture(card    ? fmt("card_hero/back%d.png", type == 6 ? 4 : info_.cardSernum % 10)
                            : coins ? "battle_coin_icon1.png"
                                    : "battle_equipment_drop.png");
  if (type == 6) put(thing.get(), eng::picture("card_hero/back_break.png"), {.at = thing->middle(), .scale = 1.9f});
  const float scale = card ? .45f : 1;
  sound::effect(coins ? "audio/diaoqian.mp3" : "audio/kapaidiaoluo.mp3");
  thing->cascade(true, false);
  // The steps take .2 + .2 + .2 + .1 = .7 seconds. The burst and the counter below wait just as
  // long, so they come when the thing is gone; the callback follows at .8. It hangs on the side,
  // not on the dying card.
  put(&side_, thing, {.at = at(), .anchor = {.5f, 0}, .scale = scale})
      ->run(seq(moveBy(.2f, {0, -30}), scaleTo(.2f, scale * 1.05f, scale * .8f), delay(.2f),
                all(scaleTo(.1f, scale * .3f, scale * 5), fadeOut(.1f)), removeSelf()));
  YParticleSequence::create({YParticleDelay::create(.7f), YParticleShow::create("A0026_01.plist", at(), .9f)})
      ->startActionIn(&side_);
  after(.7f, {this, [=, this] {
                if (auto* hud = side_.law().getBattleUI())
                  card ? hud->addCardCount() : coins ? hud->addGoldCount(type) : hud->addEquipCount();
              }});
  after(.8f, std::move(done));
}

void BattleCardNode::reviveAnimation() {
  if (!card_) return;
  card_->setOpacity(0);
  YParticleShow::create("faguang_blue2.plist", DP(0, 24), 1.5f, .2f)->startActionIn(this);
  card_->run(seq(delay(.9f), fadeIn(1)));
  after(.9f, {this, &BattleCardNode::showBar});
}

// The card starts .3 seconds after the arriving light, whose length is added to the wait before
// the second effect is joined to it. It lands after a further .5 + .2 + .1 = .8, when the bar
// fades in and done() is called. That timer is set before the check for a picture, so a card
// without one calls back, too.
void BattleCardNode::newCardShowAnimation(Call<void()> done) {
  float wait = .3f;
  if (auto effect = YSkillEffectDefine::named("A0014")) {
    if (auto light = effect->getShowEffect(at(), at())) {
      wait += light->getTotalDuration();
      if (auto end = effect->getArriveEffect(at(), at())) light = YParticleSequence::create({light, end});
      light->startActionIn(&side_);
    }
  }
  after(wait + .8f, std::move(done));
  if (bar_) {
    bar_->setOpacity(0);
    run(seq(delay(wait + .8f), on(bar_, fadeIn(.2f))));
  }
  if (!card_) return;
  setZ(9999);
  card_->setScale(.1f);
  card_->run(seq(delay(wait), all(scaleTo(.5f, 1.2f), moveBy(.5f, DP(0, 20))), delay(.2f),
                 all(scaleTo(.1f, 1), moveBy(.1f, DP(0, -20))), [this] {
                   dustAnimation();
                   sound::effect("audio/kapaizadi.mp3");
                   side_.shakeAction();
                   setZ(0);
                 }));
}

// The score is added after .8 seconds even when there is no picture, or no room for the light.
// Only the show below depends on them.
void BattleCardNode::addSurplusBloodAndMana(int score) {
  setZ(99999);
  if (bar_) {
    bar_->minusHpTo(0);
    bar_->minusEnTo(0);
    run(seq(delay(.3f), on(bar_, fadeOut(.2f))));
  }
  after(.8f, {this, [=, this] { side_.law().addCardScore(score); }});
  if (!card_) return;
  // Each of the three tracks lasts 1.6 seconds and ends where it began: the tilt .5 + .8 + .3, the
  // lift and the scale .9 + .7.
  card_->run(all(seq(tiltXTo(.5f, -15), tiltXTo(.8f, 15), tiltXTo(.3f, 0)),
                 seq(moveBy(.9f, {0, 20}), moveBy(.7f, {0, -20})), seq(scaleTo(.9f, 1.3f), scaleTo(.7f, 1))));
  const Size window = CCPDefine::getWindowSize();
  auto* sky = side_.law().getUiShowLayer();
  if (window.w < 400 || !sky) return;

  // What is left in the bar flies to the score, each time on another way.
  const Vec from = at() + DP(-27, -42), middle{window.w / 2, window.h / 2};
  // The second number is a count, not an upper end: any(-29, 20) starts from -29 and adds rnd(20).
  const auto any = [](int from, int count) { return float(from + rnd(count)); };
  auto spark = YParticleShow::create("A0060_01.plist", from, .8f);
  spark->setScale(.3f);
  auto flight = YParticleMove::create("A0060_02.plist", from, middle + DP(0, 197), .7f, .7f);
  flight->getParticle()->run(curveTo(.4f, DP(any(-200, 400), any(10, 20)), DP(any(-100, 200), any(-29, 20)), {}));
  YParticleSpawn::create(
      {spark, YParticleSequence::create({YParticleDelay::create(.4f), flight}),
       YParticleSequence::create(
           {YParticleDelay::create(.9f), YParticleShow::create("A0060_03.plist", middle + DP(0, 195), .5f)})})
      ->startActionIn(sky);
}
