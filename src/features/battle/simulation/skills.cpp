/*
 * Turns a skill into effects on cards: it finds the targets by the skill's rule, reckons an effect
 * object for each and hands it to the target. A used skill first passes the checks for readiness
 * and targets, pays its mana and starts its cooldown, then strikes target by target, writes the
 * caster's record and sets off the skill that follows it. The witness is told of the beginning and
 * end of a use and of each target in between, so these calls must stay nested. Passive skills
 * share the search and the reckoning, but start from other base values and cost nothing.
 */
#include "battle/simulation/skills.h"

#include "battle/simulation/manager.h"
#include "battle/simulation/witness.h"

#include <algorithm>

using namespace eng;

// Whom a skill reaches

Targets targetsOf(YCardSystem& card, const YSkillNode& skill) {
  // A way other than 0 or 1 gives no side, and so no targets.
  const int way = skill.getSkillEffectTargetType();
  const auto* side = way == 0 ? card.law().getCurrentEnemyArray(card.side()) : way == 1 ? &card.side() : nullptr;
  const int places = side ? int(side->getCardPostionSystemList().size()) : 0;
  if (places < 1 || places > 5) return {};
  // The rule depends on how many places the side has: five use entry 0, two use entry 3, and a
  // single place is always found. A first number above zero begins a list of places, as in "1,3";
  // a negative one names a way to choose, with the count after the comma, so "-3,2" means the two
  // with the least blood.
  const std::string_view rule = places == 1 ? std::string_view("1") : skill.situationTargets[5 - places];
  const size_t comma = rule.find(',');
  const int count = comma == rule.npos ? 0 : toInt(rule.substr(comma + 1));
  switch (toInt(rule)) {
  case 0: return {&card};
  case -1: {
    // This asks for the enemies again because side may be the caster's own.
    const auto* enemies = card.law().getCurrentEnemyArray(card.side());
    auto* target = enemies ? enemies->getShortAttackEnemy(card) : nullptr;
    return target ? Targets{target} : Targets();
  }
  case -2: return side->getRandomAttackPosition(count);
  case -3: return side->getSmallBloodPosition(count);
  case -4: return side->getSmallManaPosition(count);
  case -5: return side->getSmallBloodAndSelfPosition(card, count);
  default: return side->getLongAttackPosition(rule);
  }
}

static Targets livingOf(Targets targets) {
  std::erase_if(targets, [](auto* card) { return card->isDead(); });
  return targets;
}

// What it changes, reckoned from the attributes of whom it reaches. The bases of blood and mana are the caller's.
static void fill(YSkillEffectObject& effect, const YSkillNode& skill, const YCardSystem& target, float blood,
                 float mana, float damage) {
  // Limits are reckoned from the card's base values, but strength, speed and the like from the
  // current ones, so it matters what already works on the target when this runs.
  const auto change = YSkillNode::getProcessValue;
  effect.setSkillSerialNum(skill.getSkillSerialNum());
  effect.setSkillTypeId(skill.getSkillTypeId());
  effect.setSkillBlood(change(blood, skill.getSkillBlood()));
  effect.setSkillBloodLimit(change(target.getCardBloodBase(), skill.getSkillBloodLimit()));
  effect.setSkillMana(change(mana, skill.getSkillMana()));
  effect.setSkillManaLimit(change(target.getCardManaBase(), skill.getSkillManaLimit()));
  effect.setSkillImmunity(change(target.getCardCurrentImmunity(), skill.getSkillImmunityEffect()));
  effect.setSkillDamageEffect(change(damage, skill.getSkillDamageEffect()));
  effect.setSkillStrength(change(target.getCardCurrentStrength(), skill.getSkillStrength()));
  effect.setSkillAgility(change(target.getCardCurrentAgility(), skill.getSkillAgility()));
  effect.setSkillIntelligence(change(target.getCardCurrentIntelligence(), skill.getSkillIntelligence()));
  effect.setSkillDiploidProbability(
      change(target.getCardCurrentDiploidProbability(), skill.getSkillDiploidProbability()));
  effect.setSkillDuckingProbability(
      change(target.getCardCurrentDuckingProbability(), skill.getSkillDuckingProbability()));
  effect.setSkillSpeed(change(target.getCardCurrentSpeed(), skill.getSkillSpeed()));
  effect.setSkillDiabolismAntibody(change(target.getCardCurrentDiabolismAntibody(), skill.getSkillDiabolismAntibody()));
  effect.setIsShoes(skill.getIsShoes());
  effect.setSkillSilence(skill.getSkillSilence());
  effect.setSkillVertigo(skill.getSkillVertigo());
  effect.setSKillChangeSheep(skill.getSkillChangeSheep());
  effect.setSkillChangeCard(skill.getSkillChangeCard());
}

// Skills that are used

YInitiativeEffect::YInitiativeEffect(YCardSystem& card, Ref<YSkillNode> skill)
    : YTimeProcessNode(card.battle().getTimeProcessManager()), card_(&card), skill_(std::move(skill)) {}

// Serial number 0 means that nothing follows, and an unknown one leaves it so. The effect made
// here gets no follower of its own, so the chain ends after one step.
void YInitiativeEffect::setTouchOffSkill() {
  const int serial = skill_->getSkillBeTouchOffSkillSerialNum();
  auto* next = serial ? card_->battle().getGameInitData().getSkillNodeBySkillNum(serial) : nullptr;
  if (next) touchOffEffect_ = make<YInitiativeEffect>(*card_, next);
}

// The waiting call has to go first, or it would come in the middle of the next cooldown and end
// that too early.
void YInitiativeEffect::refreshCd() {
  removeSchedule(&YInitiativeEffect::openCd);
  openCd();
}

// Enemies pay the skill's cost times their index, so 30 with an index of 2 makes 60. Others pay a
// fixed part and a share: 20 + 2 * 15 = 50, or nothing when the ratio is 0.
float YInitiativeEffect::getSkillManaCost() const {
  if (!skill_->costsMana()) return 0;
  const auto& node = card_->getCardNode();
  if (node.getCardIsEnemy()) return skill_->getSkillManaCost() * node.getCardManaCostIndex2();
  if (skill_->getSkillManaCostRatio() == 0) return 0;
  return node.getCardManaCostIndex1() + node.getCardManaCostIndex2() * skill_->getSkillManaCostRatio();
}

// Tells whether a change written as text adds something: "30" and "*1.2" do, "-30" and "*0.5" do
// not.
static bool raises(std::string_view change) {
  return change.starts_with('*') ? toReal(change.substr(1)) >= 1 : toReal(change) > 0;
}

// A skill that raises neither blood nor mana is always needed. One that raises blood needs a
// living target below 95 percent of it, likewise for mana, and one that raises both needs both.
// Under a rule of random targets each question draws again.
bool YInitiativeEffect::isNeeded() const {
  const auto someLacks = [this](float (YCardSystem::*share)() const) {
    return std::ranges::any_of(livingOf(targetsOf(*card_, *skill_)),
                               [=](auto* target) { return (target->*share)() < .95f; });
  };
  return (!raises(skill_->getSkillBlood()) || someLacks(&YCardSystem::bloodShare)) &&
         (!raises(skill_->getSkillMana()) || someLacks(&YCardSystem::manaShare));
}

void YInitiativeEffect::startEffect(Targets targets) {
  if (inUse_) return; // two that answer each other would never end
  // Holds on to this object until inUse_ is reset, even if the strike makes its owner let go of
  // it.
  const Ref<YInitiativeEffect> self = this;
  // Targets that the caller names are taken as they are, without a look at the rule.
  if (ready_ && targets.empty()) targets = livingOf(targetsOf(*card_, *skill_));
  if (!ready_ || targets.empty()) {
    // An attack that cannot be used becomes a normal one. Common skills are left out, or a normal
    // attack without targets could call itself without end.
    if (skill_->getSkillType() == YSkillNode::Attack && !skill_->isCommon()) card_->normalAttack();
    return;
  }
  if (!skill_->isCommon()) card_->getCardNode().record.skills++;
  card_->reduceEn(getSkillManaCost());
  // The cooldown starts before the strike, so whatever the strike sets off already finds the skill
  // not ready. A skill without cooldown stays ready.
  if (skill_->getSkillCD() > 0) {
    ready_ = false;
    addScheduleOnce(&YInitiativeEffect::openCd, skill_->getSkillCD());
  }
  inUse_ = true;
  logicEffect(targets);
  inUse_ = false;
}

// Sends damage back as a loss of blood: 35 becomes the change "-35.000000", which takes the place
// of the skill's own. The attacker is named outright, so the rule for targets is not asked.
void YInitiativeEffect::strikeBack(YCardSystem& attacker, float damage) {
  skill_ = make<YSkillNode>(*skill_); // others may share it
  skill_->setSkillBlood(fmt("%f", -damage));
  startEffect({&attacker});
}

void YInitiativeEffect::startConverge() {
  const Ref<YSkillNode> own = skill_;
  // The chance of 100 lives in a copy for this one use. The node from before is put back even when
  // startEffect returned early, otherwise each later use would converge too.
  skill_ = make<YSkillNode>(*own);
  skill_->setSkillFocusAttackProbability(100);
  startEffect();
  skill_ = own;
}

// Whether this use joins in must be known before the first strike, because that strike may itself
// begin a converge. Only the use that began it may end it; one that joined in leaves it to the
// other.
void YInitiativeEffect::logicEffect(const Targets& targets) {
  auto* witness = card_->battle().witness();
  auto* enemies = card_->law().getCurrentEnemyArray(card_->side());
  const bool joinsIn = enemies && enemies->convergedCard;
  if (witness) witness->useBegins(*this, joinsIn ? enemies->convergedCard : nullptr);
  auto& record = card_->getCardNode().record;
  int count = 0;
  for (auto* target : targets) {
    // Somebody may have died since the targets were chosen. He is passed over before the count
    // goes up, so the first one still alive is the one who can begin a converge.
    if (target->isDead()) continue;
    auto effect = getEffectObject(*target);
    if (count++ > 0) effect->setSkillFocusAttackProbability(0);
    apply(*target, *effect);
    attackJudge(*effect, count);
    if (effect->getSkillVertigo() != 1) continue;
    // One use counts as one stun however many it reaches, while the longest and shortest times
    // look at each target. A shortest time of 0 means that none has been noted yet.
    if (count == 1) record.stuns++;
    const float stun = effect->getSkillContinuance();
    record.longestStun = std::max(record.longestStun, stun);
    if (record.shortestStun == 0 || record.shortestStun > stun) record.shortestStun = stun;
  }
  // Those who have joined in have struck by now.
  if (enemies && enemies->convergedCard && !joinsIn) enemies->convergedCard->convergedEnd();
  // Runs after the converge has ended and before the witness hears of the end, so what follows
  // still belongs to this use.
  if (touchOffEffect_) touchOffEffect_->logicEffectWithNoConverge();
  if (witness) witness->useEnds();
}

// Finds its own targets anew, so they may differ from those of the first skill. It pays no mana,
// starts no cooldown and writes nothing to the caster's record.
void YInitiativeEffect::logicEffectWithNoConverge() {
  for (auto* target : livingOf(targetsOf(*card_, *skill_))) {
    auto effect = getEffectObject(*target);
    effect->setSkillFocusAttackProbability(0);
    apply(*target, *effect);
  }
}

void YInitiativeEffect::apply(YCardSystem& target, YSkillEffectObject& effect) {
  // When the target does not take the effect as a new one, it goes through onlyStartEffect
  // instead. The witness hears of the effect before it starts and settles afterwards, so hurts and
  // dodges fall between the two.
  const bool isNew = target.addSkillEffectObject(effect);
  auto* witness = target.battle().witness();
  if (witness) witness->reaches(target, effect, !isNew);
  isNew ? effect.startEffect() : effect.onlyStartEffect();
  if (witness) witness->settles(target);
}

Ref<YSkillEffectObject> YInitiativeEffect::getEffectObject(YCardSystem& target) const {
  const auto& skill = *skill_;
  auto& battle = card_->battle();
  auto effect = make<YSkillEffectObject>(clock(), *card_, target);
  fill(*effect, skill, target, target.getCardBloodLimit(), target.getCardManaLimit(), target.getCardDamageBase());
  effect->setSkillContinuance(skill.getSkillContinuance());
  float damage = 0;
  // The text "0" means no damage at all, not even the caster's own. Otherwise his own is the
  // start: 100 with a change of 20 makes 120, a cost of 50 mana at a coefficient of 10 adds 5, and
  // a critical hit makes 187.5 of it. Common skills and monsters get nothing for mana.
  if (skill.getSkillDamage() != "0") {
    const float own = card_->getCardCurrentDamage();
    damage = own + YSkillNode::getProcessValue(own, skill.getSkillDamage());
    if (damage > 0 && !skill.isCommon() && !card_->getCardNode().getIsMonster())
      damage += getSkillManaCost() / battle.manaCoefficient;
  }
  const float critical = card_->getCardCurrentDiploidProbability();
  // Drawn for each target by itself, even when the skill does no damage. The chance loses its
  // fraction, and without a chance above 0 nothing is drawn, which changes the draws that follow.
  if (critical > 0 && battle.getBattleReportManager().chance(int(critical), YBattleReportManager::Critical)) {
    damage *= 1.5f;
    effect->setIsDiploidProbability(true);
  }
  effect->setSkillDamage(damage);
  effect->setSkillFocusAttackProbability(int(skill.getSkillFocusAttackProbability()));
  effect->setHitNum(std::max(skill.getHitNum(), 1));
  effect->setBlinkSpace(skill.getBlinkSpace());
  return effect;
}

// What the caster's own record tells of one target.
void YInitiativeEffect::attackJudge(const YSkillEffectObject& effect, int count) {
  auto& record = card_->getCardNode().record;
  const auto raise = [](auto& most, auto value) { most = std::max(most, value); };
  // Since count rises with each target, the highest value noted is the number of targets reached
  // by one use.
  const float healed = effect.getSkillBlood();
  if (healed > 0) {
    raise(record.mostCuredTargets, count);
    raise(record.mostCured, healed);
    record.cured += healed;
  }
  const bool critical = effect.getIsDiploidProbability();
  int damage = int(effect.getSkillDamage());
  if (skill_->isCommon()) {
    record.attackDamage += float(damage);
    raise(critical ? record.mostCriticalDamage : record.mostDamage, float(damage));
    record.criticalAttacks += critical;
    raise(record.mostTargets, count);
  } else {
    // A skill that harms only by taking blood is noted by that loss: a change of -35 counts as 35
    // damage. A skill struck back with is noted this way too.
    if (damage == 0 && healed < 0) damage = int(-healed);
    record.skillDamage += float(damage);
    raise(critical ? record.mostCriticalSkillDamage : record.mostSkillDamage, float(damage));
    record.criticalSkills += critical;
    raise(record.mostSkillTargets, count);
  }
  if (effect.getSkillVertigo() == 1) raise(record.mostStunned, count);
}

// Skills that always work

void YPassiveEffect::startEffect() {
  // Each target stands as the caster of his own effect, so it does not hang on the card that has
  // the skill.
  for (auto* target : targetsOf(card_, *skill_)) {
    auto effect = make<YSkillEffectObject>(target->battle().getTimeProcessManager(), *target, *target);
    // Blood and mana start from the base here, not from the limit as in used skills, so limits
    // that other effects have raised do not enter the sum. Damage starts from the current value.
    fill(*effect, *skill_, *target, target->getCardBloodBase(), target->getCardManaBase(),
         target->getCardCurrentDamage());
    effect->setIsPassive(true);
    // Effects that may overlap are kept and started in any case. Another that the target refuses
    // has to leave the clock, which it was given when it was made, and never starts.
    if (skill_->getCanOverlap() == 1) target->keepPassive(*effect);
    else if (!target->addSkillEffectObject(*effect)) {
      effect->removeFromTimeManager();
      continue;
    }
    effect->startEffect();
  }
}
