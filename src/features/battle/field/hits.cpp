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

// Numbers and words pop up on a card, and go. None covers another one, and none reaches beyond the screen.

static constexpr int figureTag = 7301;

// Keeps the whole width inside the screen, 2 units from the edges. The inner max() is for a figure
// wider than the screen: the upper limit would fall below the lower one, which std::clamp does not
// allow. Such a figure keeps to the left edge.
static float onScreen(float x, float width) {
  const float half = width / 2 + D(2);
  return std::clamp(x, half, std::max(half, CCPDefine::getWindowSize().w - half));
}

static Node* pop(Node* layer, Vec at, Ref<Node> figure, float peak, float rest) {
  const Size size{figure->size().w * rest, figure->size().h * rest};
  at.x = onScreen(at.x, size.w);
  // Two figures overlap when their centres are closer than half the sum of their sizes, in both
  // directions. The new one then moves right above the one it met and looks again. As it only ever
  // rises, the search comes to an end.
  const auto covered = [&]() -> Node* {
    for (int i = 0; i < layer->count(); i++) {
      Node* other = layer->childAt(i);
      if (other->tag() == figureTag && std::abs(other->at().x - at.x) < (other->size().w + size.w) / 2 &&
          std::abs(other->at().y - at.y) < (other->size().h + size.h) / 2)
        return other;
    }
    return nullptr;
  };
  while (Node* other = covered()) at.y = other->at().y + (other->size().h + size.h) / 2 + D(1);

  // An outer node holds the place, the tag and the resting size, while the figure grows and
  // shrinks inside it. Later figures thus measure the final size, even when this one is still
  // popping up.
  auto* place = put(layer, make<Node>(), {.at = at, .anchor = {.5f, .5f}, .z = 1, .tag = figureTag});
  place->setSize(size);
  place->run(seq(delay(1), removeSelf()));
  put(place, figure, {.at = place->middle(), .anchor = {.5f, .5f}, .scale = .2f})
      ->run(seq(scaleTo(.1f, peak), scaleTo(.1f, rest)));
  return place;
}

static Vec scattered(float height) { return DP(float(rnd(20) - 20), float(rnd(30)) + height); }

// The rows of looks follow the order of Figure, so a new kind needs its row at the same index.
// Energy and LessEnergy share a picture and differ only in the sign. What comes back is the outer
// node of pop(), with the digits as its first child.
Node* BattleCardNode::figure(Figure kind, int number) {
  static constexpr struct {
    const char *picture, *text; // behind the digits the pictures have their signs
    float w, h, peak, rest, height;
  } looks[] = {{"battle_ui/battle_number_red.png", ":%d", 17, 21, 2, 1.2f, 15},
               {"battle_ui/battle_number_diploid.png", ":%d", 29, 37.5f, 1.3f, .8f, 15},
               {"battle_ui/battle_number_green.png", ":%d", 17, 21, 2, 1.2f, 15},
               {"battle_ui/battle_number_blue.png", ":%d", 17, 21, 2, 1.2f, -30},
               {"battle_ui/battle_number_blue.png", ";%d", 17, 21, 2, 1.2f, -30}};
  const auto& look = looks[kind];
  return pop(side_.law().getUiShowLayer(), at() + scattered(look.height),
             digits(fmt(look.text, number), look.picture, {std::floor(D(look.w)), std::floor(D(look.h))}), look.peak,
             look.rest);
}

void BattleCardNode::showDamange(int damage, bool critical) {
  if (!converged_) {
    Node* shown = figure(critical ? Critical : Damage, damage);
    if (critical) splash(damage, shown);
    return;
  }
  // All that falls on it adds up in one figure, which stays and grows.
  damageSum_ += damage;
  // The first blow makes the figure. pop() gave it one second to live, and stopActions() takes
  // that removal away. damage_ is weak, so once the figure is removed the next blow makes a new
  // one.
  if (!damage_) {
    damage_ = figure(Damage, damageSum_);
    damage_->stopActions();
    damage_->setZ(999999);
    blows_ = 0;
    return;
  }
  // Each further blow enlarges the digits: 1.5, 1.8, and from the third on 2. As the text may have
  // become wider, x is fitted to the screen anew; the height stays.
  auto* sum = static_cast<Digits*>(damage_->childAt(0));
  sum->setText(fmt(":%d", damageSum_));
  const float scale = std::min(1.2f + .3f * float(++blows_), 2.f);
  sum->run(scaleTo(.1f, scale));
  damage_->setAt({onScreen(at().x, sum->size().w * scale), damage_->at().y});
}

// Behind a critical hit, the wider the more digits it has.
void BattleCardNode::splash(int damage, Node* figure) {
  // Up to three digits give .7, five give .9, seven and more 1.1.
  const float size = .7f + .1f * std::clamp(float(std::to_string(damage).size()) - 3, 0.f, 4.f);
  auto ground = eng::bar("battle_ui/battle_number_diploid_bg.png");
  ground->setPercent(0);
  ground->origin = {0, 0};
  put(figure, ground, {.at = figure->middle() - DP(3, 0), .z = -1, .scale = size * 1.8f})
      ->run(all(fillTo(.2f, 100), scaleTo(.2f, size * 1.5f)));
}

void BattleCardNode::showMiss() {
  pop(side_.law().getUiShowLayer(), at() + scattered(-10), eng::picture("miss.png"), 1.5f, 1.3f);
}

void BattleCardNode::beAttackAction(BattleCardNode& attacker, const KSkillInfo& skill, const battle::Target& target) {
  // The record tells a share of the way: .5 becomes 10 + 150 = 160 units on the time bar.
  if (target.has_jump()) jump(10 + 300 * float(target.jump().value()), skill.getBlinkEffType());
  if (const int damage = target.hurt().value(); damage > 0) {
    if (converged_) {
      showDamange(damage, target.has_crit());
    } else {
      // At least 1, as it divides the damage. The figures come .15 seconds apart, each with the
      // whole part: 100 in 3 hits shows 33 three times. The bar does not add these up, but takes
      // its rates from the record below.
      const int hits = std::clamp(skill.getHitNum(), 1, 50);
      for (int i = 0; i < hits; i++)
        after(.15f * float(i),
              {this, [=, this, critical = target.has_crit()] { showDamange(damage / hits, critical); }});
    }
    // Who hurts himself gets the figures, but does not flinch.
    if (this != &attacker) beAttackAnimation();
  }
  showRates(target.hp_rate(), target.mp_rate());
  if (target.has_dodge()) showMiss();
  if (target.has_rebound()) {
    playSkill(&side_, *KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(target.rebound().skill_no()),
              at(), attacker.at());
    attacker.showDamange(target.rebound().hp(), false);
  }
  if (target.has_transform()) cardChange(target.transform().hero_no());
  for (auto& change : target.attr()) buffEffectShow(change);
  for (auto& state : target.bound()) boundEffectShow(state, skill);
  if (target.has_crazy()) rage();
}

// Only the picture moves, towards the side's own edge; the card keeps its position, which figures
// and effects start from. All three tracks last .35 seconds. The second tremble leaves it turned
// by -10, so turnTo() has to set it straight.
void BattleCardNode::beAttackAnimation() {
  if (!card_) return;
  const float back = std::floor(D(50)) * (side_.getArrayInfo().isAbove ? 1 : -1);
  const auto tremble = [](float step) { return seq(turnBy(step, -10), turnBy(step, 10), turnBy(step, -10)); };
  card_->run(all(seq(scaleTo(.3f, .9f), scaleTo(.05f, 1)), seq(moveBy(.3f, {0, back}), moveTo(.05f, {})),
                 seq(turnBy(.075f, 10), tremble(.075f), tremble(.0125f), turnTo(.0125f, 0))));
}

// Here the card itself moves. It ends on its place in the formation rather than where it stood
// before, and done() comes after .2 + .4 + .2 = .8 seconds.
void BattleCardNode::recoil(Call<void()> done) {
  run(seq(all(tiltXTo(.2f, -10), scaleTo(.2f, 1.3f), moveBy(.2f, DP(0, 20))),
          times(2, seq(turnBy(.05f, 7), turnBy(.1f, -14), turnTo(.05f, 0))),
          all(tiltXTo(.2f, 0), scaleTo(.2f, 1), moveTo(.2f, side_.getCardNodeBattlePosition(*this))), std::move(done)));
}

// The attacker's position is read once, at the call; if he moves on, the card does not follow. It
// is lowered again before done() runs.
void BattleCardNode::pulledTo(BattleCardNode& attacker, Call<void()> done) {
  raise(true);
  run(seq(
      moveTo(.5f, attacker.at()), moveTo(.2f, side_.getCardNodeBattlePosition(*this)), [this] { raise(false); },
      std::move(done)));
}
