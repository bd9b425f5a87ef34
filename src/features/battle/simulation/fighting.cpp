// How cards fight: what they choose to do, what a hit does to them, and how they fall.
#include "battle/simulation/card.h"
#include "battle/simulation/manager.h"
#include "battle/simulation/witness.h"

#include <algorithm>

using namespace eng;
using Report = YBattleReportManager;

// What to do

bool YCardSystem::canUse(const YInitiativeEffect& skill) const {
  // Mana that just equals the cost is enough.
  return skill.worksAt(bloodShare()) && CardCurrentMana_ >= skill.getSkillManaCost();
}

// Those that are ready and needed, as weights of a draw.
std::vector<YCardSystem::Chance> YCardSystem::chances(const Skills& skills) const {
  // Mana and share of blood are not looked at here but by canUse() after the draw, so a skill that
  // cannot be paid for still takes its part of the numbers.
  std::vector<Chance> result;
  for (auto& skill : skills)
    if (skill->getCdSwitch() && skill->isNeeded())
      result.push_back({skill, skill->getSkillNode().getSkillBeTouchOffProbability()});
  return result;
}
static float sumOf(const auto& chances) {
  float sum = 0;
  for (auto& chance : chances) sum += chance.weight;
  return sum;
}
static Ref<YInitiativeEffect> drawn(const auto& chances, float from, int number) {
  for (auto& chance : chances) {
    // Each skill owns the numbers above from, up to and including from plus its weight. A number
    // outside all of these ranges gives null.
    if (float(number) > from && float(number) <= from + chance.weight) return chance.skill;
    from += chance.weight;
  }
  return nullptr;
}

// At the half of its round. Of a hundred points and the weights of its skills, the hundred stand for nothing.
void YCardSystem::startAuxiliaryInitiativeEffect() {
  if (IsCardSilence_ > 0) return;
  constexpr int nothing = 100;
  const auto possible = chances(auxiliaryEffectList_);
  // With weights of 30 and 20 the total is 150: numbers up to 100 do nothing, 101 to 130 give the
  // first skill and 131 to 150 the second. If the drawn one cannot be used, no other takes its
  // place.
  const int total = nothing + int(sumOf(possible));
  if (total <= nothing) return;
  const int number = battle().getBattleReportManager().draw(total, Report::AuxiliarySkill) + 1;
  if (auto skill = drawn(possible, nothing, number); skill && canUse(*skill)) skill->startEffect();
}

// At its end.
void YCardSystem::startAttackInitiativeEffect() {
  if (IsCardSilence_ > 0) return normalAttack();
  if (battle().isWorldBoss()) {
    if (isEnemy() && !attackEffectList_.empty()) { // one after another, and then always the last one
      // The boss's side makes no draw and needs no mana. With three skills the numbers 0, 1 and 2
      // choose them in turn, and from 3 on it stays with the last.
      const int number = std::min(law().nextEnemyAttack(), int(attackEffectList_.size()) - 1);
      return Ref(attackEffectList_[size_t(number)])->startEffect();
    }
    if (!isEnemy() && battle().getGameInitData().getIsKiller() && side().getCardPostionSystemList().size() <= 2)
      return normalAttack();
  }
  // A converge that is due goes before the draw and always takes the first attack skill, whatever
  // its weight or cost.
  if (law().convergeDue && !attackEffectList_.empty()) return Ref(attackEffectList_[0])->startConverge();
  const auto possible = chances(attackEffectList_);
  const float normal = normalAttackEffect_ ? normalAttackEffect_->getSkillNode().getSkillBeTouchOffProbability() : 0;
  const int sum = int(sumOf(possible) + normal);
  if (sum <= 0) return normalAttack();
  // With skills of 30 and 20 and a normal attack of 50, numbers 1 to 30 and 31 to 50 give the
  // skills. The others, 0 included, find none and lead to the normal attack, as does a skill that
  // cannot be used.
  auto skill = drawn(possible, 0, battle().getBattleReportManager().draw(sum, Report::AttackSkill));
  if (skill && canUse(*skill)) skill->startEffect();
  else normalAttack();
}

void YCardSystem::normalAttack() {
  if (!normalAttackEffect_) return;
  node_->record.attacks++;
  Ref(normalAttackEffect_)->startEffect();
}

void YCardSystem::convergeAction(const YCardSystem& target) {
  // Makes canJoin() false, so the card cannot be counted in again before it reaches another half.
  isHalfRound_ = false;
  if (!target.isDead() && !isDead_) startAttackInitiativeEffect();
}

// Hits

void YCardSystem::beAttack(const YDamageObject& hit) {
  if (isDead_) return;
  auto& report = battle().getBattleReportManager();
  auto* attackers = law().getCurrentEnemyArray(side());
  // The chance is asked last, so nothing is drawn when nobody could join. As convergedCard is set
  // during a converge, the blows of those who join cannot start another one on this side.
  if (hit.FocusAttackProbability > 0 && !side().convergedCard && attackers &&
      attackers->getCardCountInConvergeArea() > 0 && report.chance(hit.FocusAttackProbability, Report::Converge))
    beConverged(*hit.CardSystem, *attackers);
  // Comes after the converge on purpose of the order above: a hit without damage can still call
  // the others in.
  if (hit.Damage <= 0) return;

  const float ducking = CardCurrentDuckingProbability_;
  const bool ducks = report.chance(int(ducking), Report::Dodge);
  auto &own = node_->record, &others = hit.CardSystem->node_->record;
  CardRecord::raise(own.mostDucking, ducking);
  CardRecord::lower(own.leastDucking, ducking);
  auto* witness = battle().witness();
  if (ducks) {
    if (witness) witness->dodges(*this);
    return;
  }

  // Immunity may be negative and then adds to the damage. At exactly 0 it enters the records of
  // both cards.
  const float spared = CardCurrentImmunity_ / 100;
  if (spared >= 0) {
    CardRecord::raise(own.mostImmunity, spared * 100);
    CardRecord::lower(own.leastImmunity, spared * 100);
  }
  if (spared <= 0) {
    CardRecord::raise(others.mostArmorBroken, -spared * 100);
    CardRecord::lower(others.leastArmorBroken, -spared * 100);
  }
  const float factor = battle().getValueOfAttackDefense(hit.AttackType, node_->getCardTypeOfArmor());
  // 100 damage against an immunity of 25 and a factor of 1 makes 75 a blow, and 225 for 3 blows.
  // Each blow does at least 1, even at full immunity.
  const int damage = std::max(int(float(hit.Damage) * (1 - spared) * factor), 1), total = damage * hit.AttackCount;
  if (witness) witness->isHurt(*this, total, hit.IsDiploidProbability);
  loseBlood(float(total));
  // The answer is measured by one blow, not by the total.
  if (!isDead_) startBeAttackEffect(damage, *hit.CardSystem);
}

// Its own answers.
void YCardSystem::startBeAttackEffect(int damage, YCardSystem& attacker) {
  // Goes over a copy, so a skill that changes the list while it runs does not disturb the loop.
  for (auto& skill : Skills(beAttackEffectList_))
    if (skill->getCdSwitch() && skill->worksAt(bloodShare())) skill->startEffect();

  // Only the greatest share strikes back; while that skill is not ready, no weaker one steps in.
  // 200 damage at 15 percent returns 30.
  const auto share = [](auto& skill) { return skill->getSkillNode().getAttackBackPercent(); };
  const auto best = std::ranges::max_element(reboundEffectList_, {}, share);
  if (best == reboundEffectList_.end() || share(*best) <= 0 || !(*best)->getCdSwitch()) return;
  const float back = float(damage) * share(*best) / 100;
  auto& record = node_->record;
  CardRecord::raise(record.mostRebound, back);
  CardRecord::lower(record.leastRebound, back);
  record.rebound += back;
  Ref(*best)->strikeBack(attacker, back);
}

void YCardSystem::loseBlood(float amount) {
  if (isBeConverge_) convergeDamage_ = int(float(convergeDamage_) + amount);
  else reduceBlood(amount);
}

void YCardSystem::reduceBlood(float amount) {
  if (isDead_) return;
  auto& law = this->law();
  const bool isBoss = battle().isWorldBoss() && isEnemy();
  if (isEnemy() && !battle().isPushTower()) law.addCommonDamage(int(amount));
  if (isBoss) law.addHurtValue(int(amount));
  node_->record.damageTaken += amount;
  float left = CardCurrentBlood_ - amount;
  // A world boss keeps its blood whatever it suffers; the damage is only added up in law. It falls
  // to 0 at once when the battle has the killer flag and law judges it dead.
  if (isBoss) left = battle().getGameInitData().getIsKiller() && law.judgeWorldBossIsDead() ? 0 : CardCurrentBlood_;
  CardCurrentBlood_ = std::max(left, 0.f);
  if (CardCurrentBlood_ <= 0) cardDeadAction();
}

// All who can strike one card together. What it suffers meanwhile comes at the end, at once.

void YCardSystem::beConverged(YCardSystem& attacker, YArraySystem& attackers) {
  // Cleared before the others strike: they choose through startAttackInitiativeEffect(), which
  // would otherwise begin a converge again for each of them.
  law().convergeDue = false;
  attacker.node_->record.converges++;
  isBeConverge_ = true;
  side().convergedCard = this;
  attackers.convergeAttack(*this);
}

void YCardSystem::convergedEnd() {
  side().convergedCard = nullptr;
  // The flag goes first, so that later losses count at once again. Gathered hits of 75 and 120
  // then arrive as one loss of 195, and the card cannot fall to them before this point.
  isBeConverge_ = false;
  reduceBlood(float(std::exchange(convergeDamage_, 0)));
}

// Death

void YCardSystem::cardDeadAction() {
  // Set before anything else, as beAttack() and reduceBlood() return for a dead card and so cannot
  // bring its death about twice.
  isDead_ = true;
  node_->record.hasDied = true;
  node_->record.deaths++;
  // Each fallen card of the player's side costs a star, but the last one stays: 3, 2, 1, 1.
  if (!isEnemy()) law().starLevel = std::max(law().starLevel - 1, 1);
  if (auto* witness = battle().witness()) witness->dies(*this);
  leave();
  place_.notifyCardDead(*this);
  law().refreshPassiveEffect();
}

void YCardSystem::leave() {
  // The effects end while the card is still on the clock. Its skills are nodes of their own there
  // and must be taken off one by one, though the lists go on holding them.
  removeAllPassiveEffect();
  removeBuff();
  removeFromTimeManager();
  for (auto* skills : {&auxiliaryEffectList_, &attackEffectList_, &reboundEffectList_, &beAttackEffectList_})
    for (auto& skill : *skills) skill->removeFromTimeManager();
  if (normalAttackEffect_) normalAttackEffect_->removeFromTimeManager();
}
