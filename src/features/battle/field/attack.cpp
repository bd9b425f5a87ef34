/*
 * Plays a battle message as a row of timed calls on the attacking card. attackAction() makes an
 * Attack, which goes through begin(), fly(), arrive(), launch(), strike() and hit(), then
 * goBack(), settle() and over(). From hit() a chain skill returns to launch() for its next target,
 * and a combo returns to fly() with its next message. The steps share launched_, the index after
 * the target last aimed at, while told_ and dead_ span the whole combo.
 */
#include "battle/field/attack.h"

#include "battle/field/formation.h"
#include "battle/skills/skill_effect.h"
#include "battle/view/blood_bar.h"
#include "data/skills.h"
#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "support/layout.h"
#include "ui/equipment_icon.h"
#include "ui/hero_card.h"
#include "ui/skill_icon.h"

#include <algorithm>

using namespace eng;

// How the attacker moves, and how the effect travels, by the numbers of the skill's row.
enum { Stays, StrikesCard, StrikesSide, ToMiddle, Blinks, Dashes };
enum { SideToSide, Chain, EachAtOnce, MiddleToCard, CardToSide, BelowToSide };

static bool isChain(const KSkillInfo& skill) { return skill.getSkillEffectType() == Chain; }

// The skill is looked up through message_, which is declared before skill_ and so is filled first;
// the parameter has been moved from by then.
Attack::Attack(BattleCardNode& card, battle::Attack message)
    : card_(card), message_(std::move(message)),
      skill_(KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(message_.skill().no())) {}

// Nothing else holds the attack once attackAction() has returned, so without the Ref it would be
// gone before the next step.
Call<void()> Attack::then(Step step) {
  return {&card_, [self = Ref(this), step] { (self.get()->*step)(); }};
}

BattleCardNode* Attack::target(int index) const {
  auto& target = message_.target(index);
  return card_.side().law().getBattleCardNode(target.color(), target.id());
}

// The first target from launched_ on that is on the field. One equal to except is passed over if
// another follows: of the card itself and B it gives B, of the card alone the card.
BattleCardNode* Attack::nextTarget(BattleCardNode* except) const {
  BattleCardNode* found = nullptr;
  for (int i = launched_; i < message_.target_size() && (!found || found == except); i++)
    if (auto* card = target(i)) found = card;
  return found;
}

// The turn is taken before the delay, so the side knows of the attack while it still waits; over()
// hands the turn back.
void Attack::start(float delay) {
  turn_ = card_.side().attackBegins();
  if (delay > 0) card_.after(delay, then(&Attack::begin));
  else begin();
}

void Attack::begin() {
  combo_ = card_.takeCombo();
  fly();
}

void Attack::fly() {
  card_.stopConvergeAnimation();
  launched_ = 0;
  auto& side = card_.side();
  const int action = skill_->getSkillAttackerAction();
  // These need no target on the field. Unless it goes to the middle or to an opener, the card's
  // goal is its own place, and it swells and drops on the spot.
  if (action < StrikesCard || action == ToMiddle || action > Dashes) {
    auto* opener = side.linkOpener();
    return flyTo(action == ToMiddle ? DP(160, 240) : opener ? opener->at() : card_.at(), .8f, false);
  }
  auto* first = nextTarget();
  if (!first) return goBack();
  if (action == StrikesCard || action == StrikesSide) first = nextTarget(&card_);
  if (action == Blinks && card_.picture()) card_.picture()->run(seq(fadeOut(.1f), delay(.17f), fadeIn(.1f)));
  const Vec at = action == StrikesSide ? first->side().getArrCenterPosition()
                 : action == Dashes    ? first->at() + DP(10, -20)
                                       : first->at();
  flyTo(at, action == Dashes ? .1f : .8f, action == StrikesCard || action == Blinks);
}

// The card covers share of the way in approach and the rest in strike: with .1 it makes nine
// tenths of the way in the last .07. Two actions run side by side, and the second, no shorter than
// the first, ends with arrive().
void Attack::flyTo(Vec at, float share, bool swings) {
  const float approach = card_.side().linkOpener() ? .525f : .35f, strike = .07f;
  sound::effect("audio/cardfeiqi.mp3");
  card_.raise(true);
  card_.run(seq(moveTo(approach, card_.at() + (at - card_.at()) * share), moveTo(strike, at)));
  card_.run(seq(all(tiltXTo(approach, 15), turnTo(approach, swings ? -15 : 0),
                    seq(scaleTo(.3f * approach, 1.6f), scaleTo(.7f * approach, 2.1f))),
                all(turnTo(strike, 0), tiltXTo(strike, 0), scaleTo(strike, 1)),
                Call<void()>{&card_, &BattleCardNode::dustAnimation}, turnTo(swings ? .1f : 0, swings ? 40 : 0),
                then(&Attack::arrive)));
  if (card_.picture()) card_.picture()->runAttackAction(approach, .7f, 0, strike);
  // over() brings it back through showBar().
  if (card_.bar()) card_.bar()->setVisible(false);
}

void Attack::arrive() {
  // The energy falls on landing; the hit points wait for settle().
  if (card_.bar()) card_.bar()->minusEnTo(percentOf(message_.attacker().mp_rate()));
  launch();
}

// Towards the next target. When each has an effect of his own, the first one tells that the attack has struck.
void Attack::launch() {
  auto* from = &card_;
  // Asked before the loop below moves launched_ on. With targets A and B the effect goes from the
  // card to A, then from A to B.
  if (isChain(*skill_) && launched_ > 0)
    if (auto* before = target(launched_ - 1)) from = before;
  while (launched_ < message_.target_size() && !target(launched_)) launched_++;
  if (launched_ == message_.target_size()) return goBack();

  bool struck = false;
  do {
    auto* to = target(launched_++);
    if (!to) continue;
    const Vec middle = DP(160, 240);
    auto &here = from->side(), &there = to->side();
    const auto [start, end] = [&]() -> std::pair<Vec, Vec> {
      switch (skill_->getSkillEffectType()) {
      case SideToSide: return {here.getArrBottomPosition(), there.getArrBottomPosition()};
      case MiddleToCard: return {middle, to->at()};
      case CardToSide: return {from->at(), there.getArrCenterPosition()};
      case BelowToSide: return {here.getArrBottomPosition(), there.getArrCenterPosition()};
      default: return {from->at(), to->at()};
      }
    }();
    // Without an effect no call would come, so the attack goes on at once.
    if (!playSkill(&card_.side(), *skill_, start, end, struck ? Call<void()>() : then(&Attack::strike)))
      return strike();
    struck = true;
  } while (skill_->getSkillEffectType() == EachAtOnce && launched_ < message_.target_size());
}

// The side is told at the last strike of the row: not while a chain has a target left or a combo a
// message.
void Attack::strike() {
  // Others join in when this one has struck, once.
  if ((!isChain(*skill_) || !nextTarget()) && combo_.empty() && !std::exchange(told_, true))
    card_.side().attackStruck();
  auto* hit = target(launched_ - 1);
  const int reaction = hit && hit != &card_ ? skill_->getSkillReceptorAction() : 0;
  if (reaction == 1) hit->recoil(then(&Attack::hit));
  else if (reaction == 2) hit->pulledTo(card_, then(&Attack::hit));
  else this->hit();
}

// With three targets on the field a chain comes here three times, for one card each; another skill
// comes once and deals with all three.
void Attack::hit() {
  const bool chain = isChain(*skill_); // which strikes one after another
  for (int i = chain ? launched_ - 1 : 0; i < (chain ? launched_ : message_.target_size()); i++)
    if (auto* card = target(i)) {
      const auto& told = message_.target(i);
      card->beAttackAction(card_, *skill_, told);
      if (told.has_die()) dead_.push_back(card);
      if (card->side().getArrayInfo().isEnemy && told.hurt().value() > 0)
        card->side().law().addDamageScore(told.hurt().value());
    }
  if (chain && nextTarget()) return launch();
  // The next message replaces message_ and skill_ together, so what follows, down to the rates in
  // settle(), speaks of the last attack.
  if (!combo_.empty()) {
    message_ = std::move(combo_.front());
    combo_.erase(combo_.begin());
    skill_ = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(message_.skill().no());
    return fly();
  }
  goBack();
}

void Attack::goBack() {
  if (card_.onlyLinks()) {
    card_.run(all(moveTo(.3f, card_.linkExit()), turnTo(.3f, 0)));
    return settle();
  }
  const int action = skill_->getSkillAttackerAction();
  const Vec home = card_.side().getCardNodeBattlePosition(card_);
  // A card that struck from its own place still takes the pause below, .2 + .2, unless its action
  // is negative.
  if (card_.at() == home && (action < 0 || !told_)) return settle(); // it stands there, or had nothing to do
  if (action > 0) card_.run(all(turnTo(.2f, 0), seq(scaleTo(.15f, .5f), scaleTo(.15f, 1))));
  card_.run(seq(delay(.2f), moveTo(.2f, home), then(&Attack::settle)));
}

// Cards that die with the turn are left to the side and not counted. The others are all counted
// before the first deathOver() can come, as a death begins .1 later. With none counted the attack
// is over at once.
void Attack::settle() {
  auto& side = card_.side();
  for (auto& dead : dead_) {
    if (!dead) continue;
    if (dead->getIsBeConverge() || side.linkOpener()) {
      side.dieWithTurn(*dead.get());
      continue;
    }
    deaths_++;
    dead->after(.1f, [card = dead.get(), over = then(&Attack::deathOver)] { card->deadAnimation(over); });
  }
  card_.showRates(message_.attacker().hp_rate(), message_.attacker().mp_rate());
  if (deaths_ == 0) over();
}

void Attack::deathOver() {
  if (--deaths_ == 0) over();
}

void Attack::over() {
  card_.showBar();
  card_.setZ(0);
  card_.side().attackOver(turn_);
}

// The steps run in this order, so arrived is called between the show effect and the stop sound.
// Null steps, as for an empty arrived, are taken out first.
bool playSkill(Node* host, const KSkillInfo& skill, Vec from, Vec to, Call<void()> arrived) {
  auto effect = YSkillEffectDefine::named(skill.getSkillEffName());
  if (!effect) return false;
  const auto audio = [](std::string name) {
    return YParticleCallfunc::create([name] {
      if (name != "0") sound::effect("audio/" + name);
    });
  };
  std::vector<EffectStep> steps{audio(skill.getStartAudio()), effect->getShowEffect(from, to),
                                arrived ? YParticleCallfunc::create(std::move(arrived)) : nullptr,
                                audio(skill.getStopAudio()), effect->getArriveEffect(from, to)};
  std::erase(steps, nullptr);
  YParticleSequence::create(steps)->startActionIn(host);
  return true;
}

// The icon of what an attack comes from rises beside its card.
static void showSource(BattleCardNode& card, Ref<Node> icon, Vec at, Action action) {
  if (auto* shown = put(&card.side(), std::move(icon), {.at = card.at() + at, .z = 99999, .scale = .1f, .opacity = 0}))
    shown->run(std::move(action));
}

// With has_genius() the attack starts .8 later, as long as the icon glides; the icon is gone after
// .2 + .4 + .5 = 1.1. An item's icon delays nothing.
void BattleCardNode::attackAction(const battle::Attack& attack) {
  const auto& skill = attack.skill();
  make<Attack>(*this, attack)->start(skill.has_genius() ? .8f : 0);
  if (skill.has_genius())
    showSource(*this, LSkillShow::create(skill.no(), true), DP(-25, 0),
               all(moveBy(.8f, DP(50, 0)), seq(all(fadeIn(.2f), scaleTo(.2f, .8f)), delay(.4f),
                                               all(fadeOut(.5f), scaleTo(.2f, .1f)), removeSelf())));
  else if (skill.has_item_no())
    showSource(
        *this, LEquipShow::create(skill.item_no()), DP(0, 20),
        seq(all(fadeIn(.5f), scaleTo(.5f, .6f), moveBy(.5f, DP(0, 50))), delay(.5f), fadeOut(.5f), removeSelf()));
}
