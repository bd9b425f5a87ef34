// What attacks leave on a card: attributes that rise and fall, and states that last.
#include "battle/field/card.h"
#include "battle/field/formation.h"
#include "battle/skills/skill_effect.h"
#include "data/skills.h"
#include "engine/io/sound.h"
#include "support/layout.h"
#include "ui/hero_card.h"

#include <algorithm>

using namespace eng;

// Shows nothing when the name has no definition or its definition yields no effect tree, so
// callers need not check.
static void showEffect(Node* host, std::string_view name, Vec at = {}) {
  if (auto effect = YSkillEffectDefine::named(name))
    if (auto tree = effect->getShowEffect(at, at)) tree->startActionIn(host);
}

// Kinds 1 to 4 are dealt with in the switch and return there; all others fall through to the table
// of badges. A change that did not hit shows only the resisting effect, whatever its kind or
// value.
void BattleCardNode::buffEffectShow(const battle::AttackEffect::AttrEvent& change) {
  const int kind = change.kind(), value = change.value();
  if (!change.hit()) return resist();
  switch (kind) {
  // Losses are passed on as positive amounts: -30 becomes showDamange(30, false). A value of 0
  // goes the other way, to the health figure.
  case 1: return value < 0 ? showDamange(-value, false) : void(figure(Health, value));
  case 2:
    if (value <= 0) return;
    sound::effect("audio/p10.mp3");
    return showEffect(this, "A0006");
  case 3: return void(value < 0 ? figure(LessEnergy, -value) : figure(Energy, value));
  case 4:
    if (value <= 0) return;
    showEffect(this, "A0008");
    return void(figure(Energy, value));
  }

  struct Badge {
    int kind;
    const char *up, *down;
  };
  // Two effects for each kind: the first for a rise, the second for a fall. A kind without a row
  // shows nothing, and neither does a value of 0.
  static constexpr Badge badges[] = {
      {5, "A0114_01", "A0114_02"},  // strength
      {6, "A0116_01", "A0116_02"},  // agility
      {7, "A0115_01", "A0115_02"},  // intelligence
      {8, "A0103_01", "A0103_02"},  // attack
      {9, "A0105_01", "A0105_02"},  // hit
      {10, "A0106_01", "A0106_02"}, // dodge
      {11, "A0107_01", "A0107_02"}, // critical hits
      {12, "A0108_01", "A0108_02"}, // and their damage
      {13, "A0109_01", "A0109_02"}, // tenacity
      {14, "A0113_01", "A0113_02"}, // armour
      {15, "A0112_01", "A0112_02"}, // breaking it
      {16, "A0110_01", "A0110_02"}, // piercing it
      {17, "A0111_01", "A0111_02"}, // resistance
      {18, "A0107_01", "A0107_02"}, {19, "A0106_01", "A0106_02"},
      {20, "A0105_01", "A0105_02"}, {24, "A0011", "A0037"}, // defence, of four sorts
      {25, "A0011", "A0037"},       {26, "A0011", "A0037"},
      {27, "A0011", "A0037"},       {28, "A0104_01", "A0104_02"}, // speed
  };
  // Words fly above the card, but not over what stands at the top of the window.
  const float room = CCPDefine::getWindowSize().h - D(105) - at().y;
  // Room turns negative once the card stands higher than D(105) below the window's top, and the
  // words are lowered by just that much: a card D(20) too high gets an offset of -D(20). With room
  // to spare the offset is 0.
  for (auto& badge : badges)
    if (badge.kind == kind && value != 0) showEffect(this, value > 0 ? badge.up : badge.down, {0, std::min(0.f, room)});
}

// Most kinds only add an effect to states_, but 2 and 7 change the card itself and so need their
// own way back in unBoundAction(). A kind without a case shows nothing.
void BattleCardNode::boundEffectShow(const battle::AttackEffect::BoundEvent& state, const KSkillInfo& skill) {
  if (!state.hit()) return resist();
  switch (state.kind()) {
  case 1: showEffect(states_, "A0012"); return side_.shakeAction();
  case 2: return freeze();
  case 3: return showEffect(states_, "A0045");
  case 4: return showEffect(states_, "A0046");
  case 6: return showEffect(states_, "A0041");
  case 7: return cardChangeSheep(skill.getSkillChangeSheep());
  case 8: return showEffect(states_, "A0120");
  case 9: return showEffect(states_, "A0121");
  }
}

// Freezing and the sheep are undone by themselves. The other kinds share states_, so the end of
// one clears whatever effects are in there.
void BattleCardNode::unBoundAction(int kind) {
  if (kind == 2) thaw();
  else if (kind == 7) cardChangeNormal();
  else states_->clear();
}

// Undoes all three sorts of state without asking which are present. The lasting glows of rage()
// hang in holder_, so they stay.
void BattleCardNode::unboundAllaction() {
  thaw();
  cardChangeNormal();
  states_->clear();
}

void BattleCardNode::resist() {
  auto ring = YParticleShow::create("A0095_02.plist", {}, .5f, .5f);
  ring->getParticle()->setScaleX(1.5f);
  ring->getParticle()->setScaleY(2.15f);
  YParticleSpawn::create({YParticleShow::create("A0095_01.plist", {}, .5f, .5f), ring,
                          YParticleShow::create("A0095_03.plist", {}, .5f, .5f)})
      ->startActionIn(states_);
}

// Thaws first, so that a second freeze replaces the frost and the ice instead of laying another
// pair over them. frost_ and the tag on the ice are what thaw() finds them by; a new way of
// freezing must set both.
void BattleCardNode::freeze() {
  thaw();
  if (!card_) return;
  auto frost = YParticleShow::create("0102_01.plist", {}, 999, 1.5f);
  frost_ = frost;
  frost->startActionIn(this);
  Sheet::keep("particle_resources/0102_06.plist");
  put(card_, eng::picture("ice0.png"),
      {.at = card_->middle(), .z = 9999, .scale = 2.5f, .tag = LHearCard::stateTag, .opacity = 200})
      ->run(play(Frames::numbered("ice%d.png", 0, 3, .2f)));
}

// Can be called on a card that is not frozen, as freeze() and unboundAllaction() do: each half
// checks for itself whether there is something to remove.
void BattleCardNode::thaw() {
  if (frost_) frost_->remove();
  if (Node* ice = card_ ? card_->child(LHearCard::stateTag) : nullptr) ice->remove();
}

// Lasts as long as the card.
void BattleCardNode::rage() {
  // Hands the step back after scaling it, so that it can be used inside the nested lists below.
  const auto scaled = [](EffectStep step) {
    step->setScale(1.1f);
    return step;
  };
  const Vec foot = DP(0, -30);
  YParticleSpawn::create({YParticleShow::create("faguang_red2.plist", {}, .5f, .5f),
                          YParticleSequence::create(
                              {YParticleDelay::create(.3f), scaled(YParticleShow::create("A0096_02.plist", {}, .8f))}),
                          YParticleSequence::create(
                              {YParticleDelay::create(.4f),
                               YParticleSpawn::create({scaled(YParticleShow::create("A0096_04.plist", foot, .8f)),
                                                       scaled(YParticleShow::create("A0096_03.plist", foot, .8f))})})})
      ->startActionIn(states_);
  // These glows go into holder_ and not into states_, as the clearing of states_ would otherwise
  // end them along with the first state that is lifted.
  for (auto* file : {"faguang_red3.plist", "A0096_01.plist"}) {
    auto glow = YParticleShow::create(file, {}, 99999, .2f);
    glow->getParticle()->places = Places::Grouped;
    glow->startActionIn(holder_);
  }
}
