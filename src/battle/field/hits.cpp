// What an attack does to a card, and the figures that tell it.
#include "battle/field/attack.h"
#include "battle/field/formation.h"
#include "data/skills.h"
#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "engine/widgets/bar.h"
#include "support/layout.h"
#include "ui/hero_card.h"

#include <algorithm>
#include <cmath>

using namespace eng;

// Numbers and words pop up on a card, and go.

static Vec scattered(float height) { return DP(float(rnd(20) - 20), float(rnd(30)) + height); }

// Pops up within .2 seconds, rests for .8 and then removes itself, so nobody has to keep track of
// the figure.
static void pop(Node* figure, float peak, float rest) {
  figure->setAnchor({.5f, .5f});
  figure->setScale(.2f);
  figure->run(seq(scaleTo(.1f, peak), scaleTo(.1f, rest), delay(.8f), removeSelf()));
}

// The kind is the index into the table, so the rows must stay in the order of the enum. Returns
// the figure so that the caller can go on with it; callers check for none.
Digits* BattleCardNode::figure(Figure kind, int number) {
  static constexpr struct {
    const char *picture, *text; // behind the digits the pictures have their signs
    float w, h, peak, rest, height;
  } looks[] = {{"battle_ui/battle_number_red.png", ":%d", 17, 21, 2, 1.2f, 15},
               {"battle_ui/battle_number_diploid.png", ":%d", 29, 37.5f, 1.3f, .8f, 15},
               {"battle_ui/battle_number_green.png", ":%d", 17, 21, 2, 1.2f, 15},
               {"battle_ui/battle_number_blue.png", ":%d", 17, 21, 2, 1.2f, -30},
               {"battle_ui/battle_number_blue.png", ";%d", 17, 21, 2, 1.2f, -30}};
  const auto& look = looks[kind];
  auto* shown = put(side_.law().getUiShowLayer(),
                    digits(fmt(look.text, number), look.picture, {std::floor(D(look.w)), std::floor(D(look.h))}),
                    {.at = at() + scattered(look.height), .z = 1});
  if (shown) pop(shown, look.peak, look.rest);
  return shown;
}

// Outside a converged attack each hit gets a figure of its own. Within one, all damage adds up in
// a single figure that stays and grows, and critical hits look like the others.
void BattleCardNode::showDamange(int damage, bool critical) {
  if (!converged_) {
    auto* shown = figure(critical ? Critical : Damage, damage);
    if (shown && critical) splash(damage, shown->at());
    return;
  }
  damageSum_ += damage;
  if (auto* sum = static_cast<Digits*>(damage_.get())) {
    sum->setText(fmt(":%d", damageSum_));
    // From its resting size of 1.2 the sum grows to 1.5, 1.8, 2.1 and at most 2.4, if each step
    // has time to finish.
    sum->run(scaleTo(.1f, std::min(sum->scale() + .3f, 2.4f)));
    return;
  }
  auto* sum = figure(Damage, damageSum_);
  if (!sum) return;
  damage_ = sum;
  // figure() has already started the pop, which would remove the sum after a second.
  sum->stopActions(); // it stays
  sum->setZ(999999);
  sum->run(seq(scaleTo(.1f, 2), scaleTo(.1f, 1.2f)));
}

// Behind a critical hit, the wider the more digits it has.
void BattleCardNode::splash(int damage, Vec at) {
  // Up to three digits give .7, five give .9, and seven or more 1.1.
  const float size = .7f + .1f * std::clamp(float(std::to_string(damage).size()) - 3, 0.f, 4.f);
  auto ground = eng::bar("battle_ui/battle_number_diploid_bg.png");
  ground->setPercent(0);
  ground->origin = {0, 0};
  put(side_.law().getUiShowLayer(), ground, {.at = at - DP(3, 0), .scale = size * 1.8f})
      ->run(seq(all(fillTo(.2f, 100), scaleTo(.2f, size * 1.5f)), delay(.8f), removeSelf()));
}

void BattleCardNode::showMiss() {
  auto* miss = put(side_.law().getUiShowLayer(), eng::picture("miss.png"), {.at = at() + scattered(-10), .z = 1});
  if (miss) pop(miss, 1.5f, 1.3f);
}

// Plays out what the record says one attack did to this card. Nothing is worked out here but how
// the damage is split for show; each part appears only if the record has it, except for the rates,
// which are always refreshed.
void BattleCardNode::beAttackAction(BattleCardNode& attacker, const KSkillInfo& skill, const battle::Target& target) {
  if (target.has_jump()) jump(10 + 300 * float(target.jump().value()), skill.getBlinkEffType());
  if (const int damage = target.hurt().value(); damage > 0) {
    // Only damage to the enemy side scores, and it counts once in full, before it is split into
    // hits.
    if (side_.getArrayInfo().isEnemy) side_.law().addDamageScore(damage);
    if (converged_) {
      showDamange(damage, target.has_crit());
    } else {
      // At least one hit, which also keeps the division below from dividing by zero. Hits follow
      // .15 seconds apart and show whole numbers: 100 in three hits appears as 33 three times.
      const int hits = std::max(skill.getHitNum(), 1);
      for (int i = 0; i < hits; i++)
        after(.15f * float(i),
              {this, [=, this, critical = target.has_crit()] { showDamange(damage / hits, critical); }});
    }
    // A card that hurts itself does not flinch.
    if (this != &attacker) beAttackAnimation();
  }
  showRates(target.hp_rate(), target.mp_rate());
  if (target.has_dodge()) showMiss();
  if (target.has_rebound()) {
    playSkill(&side_, *KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(target.rebound().skill_no()),
              at(), attacker.at());
    // The thrown-back damage only shows on the attacker; it neither scores nor makes him flinch.
    attacker.showDamange(target.rebound().hp(), false);
  }
  if (target.has_transform()) cardChange(target.transform().hero_no());
  for (auto& change : target.attr()) buffEffectShow(change);
  for (auto& state : target.bound()) boundEffectShow(state, skill);
  if (target.has_crazy()) rage();
}

// Moves the picture within the node, so the node keeps its place in the formation. All three
// tracks last .35 seconds and end at scale 1, the node's origin and angle 0.
void BattleCardNode::beAttackAnimation() {
  if (!card_) return;
  const float back = std::floor(D(50)) * (side_.getArrayInfo().isAbove ? 1 : -1);
  // Ends 10 degrees below where it began, so the first one brings the card from 10 back to 0.
  const auto tremble = [](float step) { return seq(turnBy(step, -10), turnBy(step, 10), turnBy(step, -10)); };
  card_->run(all(seq(scaleTo(.3f, .9f), scaleTo(.05f, 1)), seq(moveBy(.3f, {0, back}), moveTo(.05f, {})),
                 seq(turnBy(.075f, 10), tremble(.075f), tremble(.0125f), turnTo(.0125f, 0))));
}

// Leans back, shakes twice and returns, .8 seconds in all. The two moves of 20 cancel out, so the
// card ends where it stood before done is called.
void BattleCardNode::recoil(Call<void()> done) {
  run(seq(all(tiltXTo(.2f, -10), scaleTo(.2f, 1.3f), moveBy(.2f, DP(0, 20))),
          times(2, seq(turnBy(.05f, 7), turnBy(.1f, -14), turnTo(.05f, 0))),
          all(tiltXTo(.2f, 0), scaleTo(.2f, 1), moveBy(.2f, DP(0, -20))), std::move(done)));
}

// Both goals are fixed at the call: the card does not follow an attacker who moves meanwhile. It
// is lowered again before done is called, after .7 seconds.
void BattleCardNode::pulledTo(BattleCardNode& attacker, Call<void()> done) {
  raise(true);
  run(seq(
      moveTo(.5f, attacker.at()), moveTo(.2f, side_.getCardNodeBattlePosition(*this)), [this] { raise(false); },
      std::move(done)));
}
