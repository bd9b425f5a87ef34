/*
 * Lets the player pick one hero and up to thirty others, shows what their experience would bring
 * him, and plays the feast once the request succeeds. The choice lives in the shared card list
 * controller, and show() redraws the whole screen from it. ask() sends the request; on code 0
 * devour() locks the screen and flyIn() sets the heads and the bar moving. The bar then calls
 * isEmpty() as levels fill and isFinish() at the end, which unlocks the screen and calls show()
 * again. In between, devouring_ keeps show() from redrawing.
 */
#include "growth/upgrade_screen.h"

#include "data/hero_levels.h"
#include "data/texts.h"
#include "effects/light.h"
#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "engine/text/label.h"
#include "heroes/card_list.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/coins.h"
#include "player/follow.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/hero_card.h"
#include "ui/no_click.h"
#include "ui/number_slot.h"

using namespace eng;

static const screens::Row row("LHearUpgrade", [] { return make<LHearUpgrade>(); });

static auto* hub() { return LHeroCardListController::shareHeroCardListController(); }

static constexpr int most = 30; // heroes at once
static constexpr Color green{0, 255, 0}, yellow{255, 255, 0}, red{255, 0, 0}, pale{255, 226, 170}, coral{255, 110, 90};
// Offsets from the middle of the screen: the left column from top to bottom, then the right one.
// The devoured fill them in this order.
static const std::array<Vec, 6> places{{{-104, 92}, {-95, 27}, {-104, -38}, {105, 92}, {94, 27}, {105, -38}}};
static const Vec cardPlace{0, 60};

// Where some experience leads.
struct Reached {
  // The level reached, the experience gathered inside it, and how much that level takes in full.
  int level, within, span;
  Reached(const KCardInfoModel& hero, int more) {
    const auto& row = *hero.getCardInfo();
    auto* levels = KCardLevelSystem::shareKCardLevelSystem();
    // The total is widened to 64 bits before the gain is added, so the sum cannot overflow an int.
    const auto reached = levels->getCurrLevelAndCurrExpByTotalExp(int64_t(hero.getCardTotalExp()) + more,
                                                                  row.getCardLevelLimit(), row.getCardExpSerialNum());
    level = reached.level;
    within = reached.exp;
    span = levels->getExpLimitByLevel(level, row.getCardExpSerialNum());
  }
  // Counts levels gained since `from` plus the part of the next: from level 5 to level 7 with 45
  // of 120 gives 2.375, cut to 2.37. The tiny addition saves a hundredth that floating point
  // stores just too low. A span of 0 counts as no part.
  float progress(int from) const { // two decimals count
    const double fraction = span > 0 ? double(within) / span : 0;
    return float(int((fraction + level - from) * 100 + 1e-6)) / 100;
  }
};

// Blood, mana, damage and speed, in the order of the labels in values_ and gains_.
static std::array<int, 4> valuesAt(const KCardInfoModel& hero, int level) {
  return {int(hero.getCardModelBaseBloodByLevel(level) + hero.getCardModelAddBloodByLevel(level)),
          int(hero.getCardModelBaseManaByLevel(level) + hero.getCardModelAddManaByLevel(level)),
          int(hero.getCardModelBaseDamageByLevel(level) + hero.getCardModelAddDamageByLevel(level)),
          int(hero.getCardModelBaseSpeedByLevel(level) + hero.getCardModelAddSpeedByLevel(level))};
}

static Style bold(Color color = white) { return {.font = "Helvetica-Bold", .color = color}; }

// The lists of heroes begin at their top again.
static void forgetPlaces() {
  hub()->listPlaces.erase(HeroChoice::GoUp);
  hub()->listPlaces.erase(HeroChoice::Devour);
}

// details_ must exist before addExperienceBar() fills it, and followBelongings() comes last
// because show() touches the nodes made by all the steps before. The hero of an earlier visit is
// dropped first.
LHearUpgrade::LHearUpgrade() : FramedScreen("title_hero_upgrade.png") {
  hub()->removeGoUpHero();
  forgetPlaces();
  put(this, slice("other/upgrade_evolve_background.png", DS(304, 236)), {.at = middle() + DP(0, 21)});
  addSlots();
  details_ = put(this, make<Node>(), {.at = middle(), .z = 21, .hidden = true});
  addExperienceBar();
  addAttributes();
  addButton();
  followBelongings(this, &LHearUpgrade::show);
}

void LHearUpgrade::onExit() {
  // Peeks and checks for null, since the controller may no longer exist when the screen goes.
  if (auto* hub = LHeroCardListController::peekHeroCardListController()) hub->removeGoUpHero();
  // The timer in flyIn() may not have run yet, so the sound is stopped here too.
  sound::stopEffect(sound_);
  FramedScreen::onExit();
}

// The hero in the middle, and six around him.
void LHearUpgrade::addSlots() {
  auto* slot = put(this, LButton::create("main_card_slot.png"), {.at = middle() + DP(0, 64), .scale = 1.1f});
  slot->setTarget(this, &LHearUpgrade::chooseHero);
  put(slot, LMarquee::create(), {.at = slot->middle() - DP(0, 32)}); // below its plus
  marks_ = put(this, make<Node>(), {.at = middle(), .z = 1, .hidden = true});
  for (Vec place : places) {
    put(this, LButton::create("none_card_slot_small.png"), {.at = middle() + DP(place.x, place.y)})
        ->setTarget(this, &LHearUpgrade::chooseDevoured);
    put(marks_, LMarquee::create(), {.at = DP(place.x, place.y)})->setLessen();
  }
  // Centred on the hero's card, so that turning this node swings the heads around him and its
  // origin is the point they fly to.
  flying_ = put(this, make<Node>(), {.at = middle() + DP(cardPlace.x, cardPlace.y), .z = 21});
}

void LHearUpgrade::addExperienceBar() {
  auto* frame = put(details_, picture("card_upgrade_expbar_slot.png"), {.at = DP(2, -7)});
  bar_ = put(frame, LProgressView::create("exp/card_upgrade_expbar_empty.png", "exp/card_upgrade_expbar_full.png"),
             {.at = {frame->size().w / 2, D(11)}});
  bar_->setDelegate(this);
  experience_ = put(frame, make<Node>(), {.at = DP(5, 11)});
  for (size_t i = 0; i < captions_.size(); i++) {
    auto* caption = put(experience_, text(words(i == 0 ? "L-130" : "L-131"), D(8), bold()), {.anchor = {0, .5f}});
    outline(caption, D(.6f));
    captions_[i] = caption;
  }
  number_ =
      put(frame, text("", D(8), bold(coral)), {.at = {frame->size().w - D(10), D(11)}, .anchor = {1, .5f}, .z = 2});
  put(details_, picture("curr_level.png"), {.at = DP(-53, -22), .scale = .75f});
  level_ = put(details_, text("", D(12), bold(pale)), {.at = DP(-18, -22)});
  put(details_, picture("upto_level.png"), {.at = DP(30, -22), .scale = .75f});
  newLevel_ = put(details_, text("", D(12), bold(pale)), {.at = DP(65, -22)});
}

void LHearUpgrade::addAttributes() {
  attributes_ = put(this, picture("heroUpgrade_attribute.png"), {.at = middle() + DP(1, -48), .scale = .95f});
  const std::array<Vec, 4> at{{{16, 29}, {96, 29}, {16, 8}, {96, 8}}};
  for (size_t i = 0; i < at.size(); i++) {
    values_[i] = put(attributes_, text("", D(11), bold()), {.at = DP(at[i].x, at[i].y), .anchor = {0, .5f}});
    // Starts on top of its value; showPreview() moves it behind the text once the width is known.
    gains_[i] = put(attributes_, text("", D(11), bold(green)), {.at = values_[i]->at(), .anchor = {0, .5f}});
  }
}

void LHearUpgrade::addButton() {
  button_ = put(this, captioned("btn_verify_upgrade_normal.png", DS(100, 39), {this, &LHearUpgrade::ask}),
                {.at = {middle().x, D(53)}});
  cost_ = put(this, make<NumberSlot>("coin_bg.png"), {.at = {middle().x, D(26)}});
  button_->setTouchEnabled(false);
}

// The choice.

void LHearUpgrade::chooseHero() {
  guideDid({54});
  pushScreen(make<LCardListShow>(HeroChoice{.kind = HeroChoice::GoUp, .chosen = {this, &LHearUpgrade::show}}));
}
void LHearUpgrade::chooseDevoured() {
  // Without a hero there is nobody to feed, so the six slots do nothing yet.
  if (!hub()->getGoUpHero()) return;
  guideDid({56});
  pushScreen(make<LCardListShow>(
      HeroChoice{.kind = HeroChoice::Devour, .limit = most, .chosen = {this, &LHearUpgrade::show}}));
}

void LHearUpgrade::show() {
  // A change of belongings during the animation must not replace the card or the heads; isFinish()
  // catches up with it.
  if (devouring_) return;
  if (card_) card_->remove();
  const auto* hero = hub()->getGoUpHero();
  // Without a hero, cards still chosen for devouring are left out, which also keeps the button
  // disabled.
  const CardList devoured = hero ? hub()->getChosen(LHeroCardListController::Devour) : CardList();
  details_->setVisible(hero);
  marks_->setVisible(hero);
  attributes_->setVisible(hero);
  showHeads(devoured);
  button_->setTouchEnabled(!devoured.empty());
  newLevel_->setText("");
  cost_->setText("");
  price_ = 0;
  for (auto* label : gains_) label->setText("");
  if (!hero) return;
  card_ = put(this, LHearCard::createCard(hero->getCardInfo()->getCardSerialNum(), hero->getCardStrengthLev()),
              {.at = flying_->at(), .z = 20});
  showNow(*hero);
  // At the level limit the heads appear and the button works, but there is no preview or price;
  // ask() then answers with an alert.
  if (!devoured.empty() && !hero->isGotLevelLimit()) showPreview(*hero, devoured);
}

// Beyond six they share the places, the first of them on top.
void LHearUpgrade::showHeads(const CardList& devoured) {
  for (auto* head : heads_) head->remove();
  heads_.clear();
  for (size_t i = 0; i < devoured.size(); i++) {
    // Places are measured from the middle of the screen, but the heads hang on flying_, so the
    // card's offset is taken off. The seventh head, i = 6, lands on place 0 with z 24, below the
    // first with z 30.
    const Vec place = places[i % places.size()] - cardPlace;
    if (auto* head = put(
            flying_,
            LHearCard::createHead(devoured[i]->getCardInfo()->getCardSerialNum(), devoured[i]->getCardStrengthLev()),
            {.at = DP(place.x, place.y), .z = most - int(i)}))
      heads_.push_back(head);
  }
}

void LHearUpgrade::showNow(const KCardInfoModel& hero) {
  const Reached now(hero, 0);
  const bool highest = hero.isGotLevelLimit();
  now_ = now.progress(now.level);
  missing_ = highest ? 0 : now.span - now.within;
  // An earlier preview may have left these nodes half faded, so their fading is stopped and they
  // are made opaque again.
  for (Node* node : {static_cast<Node*>(bar_), experience_, static_cast<Node*>(number_)}) {
    node->stopActions();
    node->setOpacity(255);
  }
  // Stopped before the redraw, or a later tick would bring back the gain of an old choice.
  stopTimer("blink");
  blink(false);
  // Must follow blink(), which has just set the bar to now_.
  if (highest) bar_->setProgress(1, false);
  level_->setText(fmt("%d", now.level));
  showValues(now.level);
}

void LHearUpgrade::showValues(int level) {
  const auto* hero = hub()->getGoUpHero();
  if (!hero) return;
  const auto values = valuesAt(*hero, level);
  for (size_t i = 0; i < values.size(); i++) values_[i]->setText(fmt("%d", values[i]));
}

// The bar shows by turns where the hero stands, and where he will.
void LHearUpgrade::blink(bool gained) {
  bar_->setExpProgress(gained ? after_ : now_, false);
  number_->setText(fmt("%d", gained ? gained_ : missing_));
  captions_[0]->setVisible(!gained);
  captions_[1]->setVisible(gained);
}

void LHearUpgrade::showPreview(const KCardInfoModel& hero, const CardList& devoured) {
  gained_ = 0;
  for (auto& card : devoured) gained_ += card->getCardModelTotalLickExp();
  const Reached after(hero, gained_);
  // Measured from the present level, so it may exceed 1: two levels and a quarter give 2.25, and
  // the bar fills twice on its way there.
  after_ = after.progress(hero.getCardLevel());
  price_ = hero.getCardEatCost(int(devoured.size()));
  // Red warns that the coins fall short; the button stays enabled, and ask() checks the price
  // again.
  cost_->setText(fmt("%d", price_), KCoinSystem::shareKCoinSystem()->getCoin() < price_ ? red : white);

  const auto pulse = forever(seq(fadeTo(.7f, 30), fadeTo(.7f, 255)));
  newLevel_->setText(fmt("%d", after.level));
  // show() may run many times, and without this the pulses would pile up on the same label.
  newLevel_->stopActions();
  newLevel_->run(pulse);
  const auto values = valuesAt(hero, hero.getCardLevel()), then = valuesAt(hero, after.level);
  for (size_t i = 0; i < gains_.size(); i++) {
    gains_[i]->setText(fmt("+%d", then[i] - values[i]));
    // Uses the width of the value, so showNow() must have written it before.
    gains_[i]->setAt(values_[i]->at() + Vec{values_[i]->size().w, 0});
    gains_[i]->stopActions();
    gains_[i]->run(pulse);
  }
  blink(true);
  const auto breathe = forever(seq(fadeIn(1.2f), fadeOut(.6f)));
  bar_->run(breathe);
  number_->run(breathe);
  // One fade in and out takes 1.2 + .6 = 1.8 seconds, so the two views change places while the bar
  // is invisible. The gain is already on show, hence the flag starts as true and the first tick
  // turns to the present state.
  every("blink", 1.8f, {this, [this, gained = true](float) mutable { blink(gained = !gained); }});
}

// The request, and what comes of it.

void LHearUpgrade::ask() {
  const auto* hero = hub()->getGoUpHero();
  if (!hero || heads_.empty()) return;
  if (!coinsSuffice(price_)) return;
  if (hero->isGotLevelLimit()) return void(alert("B-016"));
  hub()->goUpHeroReady({this, [this](int code) {
                          if (code == 0) devour(); // else the main scene tells why
                        }});
  guideDid({60});
}

void LHearUpgrade::devour() {
  stopTimer("blink");
  // From here until isFinish() clears it, show() does nothing.
  devouring_ = true;
  LNoClickLayer::shareLNoClickLayer(this);
  button_->setTouchEnabled(false);
  marks_->setVisible(false);
  for (Node* node : {static_cast<Node*>(bar_), static_cast<Node*>(number_), static_cast<Node*>(newLevel_)}) {
    node->stopActions();
    node->setOpacity(255);
  }
  // Puts the bar back to now_, the point from which flyIn() lets it run to after_.
  blink(false);
  experience_->setVisible(false);
  number_->setText("");
  cost_->setText("");
  for (auto* label : gains_) label->setText("");
  for (auto* head : heads_) YParticleShow::create("176_02.plist", head->middle(), .8f)->startActionIn(head, 10);
  after(.5f, {this, &LHearUpgrade::flyIn});
}

void LHearUpgrade::flyIn() {
  const Orbit swing{-45, -45, -45, -45};
  for (size_t i = 0; i < heads_.size(); i++) {
    // The heads leave one after another: the first waits .2 seconds, the sixth .7.
    const float wait = .1f * float(i) + .2f;
    YParticleShow::create("pugong_feidao_02.plist", heads_[i]->middle(), wait + 1.2f)->startActionIn(heads_[i], 10);
    heads_[i]->run(all(scaleTo(.2f, 1.2f), seq(delay(wait), all(moveTo(1, {}), scaleTo(1, 0), orbit(.3f, swing))),
                       seq(delay(.3f), turnBy(2, 1080)), seq(delay(wait + .3f), fadeOut(.85f), removeSelf())));
  }
  // The heads remove themselves when their fade ends, so these bare pointers must be dropped now,
  // or showHeads() would later use nodes that are gone.
  heads_.clear();
  flying_->run(seq(delay(.3f), turnBy(2, -720)));
  sound_ = eng::sound::effect("audio/xuanzhuan.mp3", true);
  after(2, {this, [this] { eng::sound::stopEffect(sound_); }});
  if (card_) {
    light::scaled(YParticleShow::create("176_01.plist", card_->middle(), -1), .75f)->startActionIn(card_.get(), 3);
    every("flash", 1.4f, {this, &LHearUpgrade::flash});
    card_->addRepTurn();
  }
  after(.1f, {this, [this] {
                eng::sound::effect("audio/shanguang.mp3");
                // The animated run drives the rest: its end is what leads to isFinish().
                bar_->setExpProgress(after_, true);
              }});
}

void LHearUpgrade::flash() {
  if (card_) YParticleShow::create("176_02.plist", card_->middle(), 1)->startActionIn(card_.get(), 10);
}

void LHearUpgrade::isEmpty() {
  // The label itself holds the count, so \"12\" becomes 13. It must contain nothing but the
  // number.
  const int level = std::atoi(level_->text().c_str()) + 1;
  level_->setText(fmt("%d", level));
  showValues(level);
  sound::effect("audio/jindu2.mp3");
}

void LHearUpgrade::isFinish() {
  // The bar may also report an end when nobody is being devoured; that is ignored.
  if (!devouring_) return;
  // Has to be cleared before show() below, which would otherwise return at once.
  devouring_ = false;
  stopTimer("flash");
  LNoClickLayer::RemoveNoClickLayer(this);
  experience_->setVisible(true);
  forgetPlaces();
  // Builds a new card in place of the turning one, so the effects that follow are put on the new
  // card.
  show();
  if (card_) {
    YParticleShow::create("A0017_01.plist", card_->middle(), .8f)->startActionIn(card_.get());
    YParticleSequence::create(
        {YParticleDelay::create(.1f), YParticleShow::create("176_03.plist", card_->middle(), .8f)})
        ->startActionIn(card_.get());
  }
  sound::effect("audio/wanchengshanguang.mp3");
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  if (guide->getGuideSerialNum() == -60) guide->setGuideState(61);
}
