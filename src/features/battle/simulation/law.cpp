/*
 * Runs a battle from its first wave to its result and counts the score. init() builds the sides
 * and has to come before startGame(), which begins the first wave; goOn() then lets the clock run.
 * A side that falls stops the clock, and either the battle ends in balanceAction() or waveFell_
 * makes goOn() bring the next wave. For the tower one side is replaced and the same law begins
 * again, its score carried on.
 */
#include "battle/simulation/law.h"

#include "battle/simulation/manager.h"
#include "battle/simulation/witness.h"
#include "data/config.h"
#include "player/user.h"

#include <algorithm>

using namespace eng;

static float scoreFactor(const char* name, float usual) { return config::real("Config_for_Score", name, usual); }

YGameLawController::YGameLawController(YGameManager& battle)
    : YTimeProcessNode(battle.getTimeProcessManager()), battle_(battle),
      surplusBloodRatio_(scoreFactor("surplusBloodRatio", 1)), manaRatio_(scoreFactor("ManaRatio", 1)),
      starRatio_(scoreFactor("StarRatio", .05f)), balanceRatio_(scoreFactor("BalanceRatio", 1)) {
  setUpdate(true);
}

bool YGameLawController::init() {
  const auto& setUp = battle_.getGameInitData();
  convergeDue = setUp.teachesConverge;
  selfArray_ = make<YArraySystem>(battle_, setUp.selfArrayNode, false, selfArrayCount_++);
  for (auto& wave : setUp.enemyArrayNodes) {
    auto side = make<YArraySystem>(battle_, wave, true, enemyArrayCount_++);
    // A wave without cards is left out but still uses up a number: if the second of three is
    // empty, the third stands second in the list and keeps number 2, counted from 0.
    if (side->haveCardSystem()) enemyArrayList_.push_back(side);
  }
  return true;
}

YArraySystem* YGameLawController::getCurrentEnemyArray(const YArraySystem& of) const {
  return &of == selfArray_.get() ? getCurrentEnemyArray() : selfArray_.get();
}

// Waves

void YGameLawController::begin() {
  auto* enemies = getCurrentEnemyArray();
  // The own side is tested first, so a battle with nobody on either side is lost.
  if (!selfArray_->haveCardSystem()) return balanceAction(false);
  if (!enemies || !enemies->haveCardSystem()) return balanceAction(true);
  selfArray_->setInBattle();
  beginWave();
}

void YGameLawController::startGame() {
  begin();
  if (over_ || !battle_.isPushTower()) return;
  // What the tower has given the heroes on their way.
  constexpr int healing = 600099;
  const auto& setUp = battle_.getGameInitData();
  const auto& skills = *KSkillSystem::shareKSkillSystem();
  if (setUp.getRushSkillId() > 0) useFirst(*skills.getSkillInfoBySkillSerialNum(setUp.getRushSkillId()));
  if (setUp.getRushReHP() > 0) {
    // A copy, so that the new amount does not reach the shared skill table. A getRushReHP() of 20
    // becomes *1.20.
    KSkillInfo heals = *skills.getSkillInfoBySkillSerialNum(healing);
    heals.setSkillBlood(fmt("*%.2f", float(setUp.getRushReHP()) / 100 + 1));
    useFirst(heals);
  }
}

// The hero in front uses it before anything else happens.
void YGameLawController::useFirst(const KSkillInfo& skill) {
  if (auto* card = selfArray_->getShortAttackPosition(true))
    make<YInitiativeEffect>(*card, make<YSkillNode>(skill))->startEffect();
}

// Both sides have to be in place before the passive effects start, and the witness is told last,
// when the wave is ready to be shown.
void YGameLawController::beginWave() {
  enemyArrayList_.front()->setInBattle();
  resetSelfArray();
  refreshPassiveEffect();
  // Each wave gets the full time: with a limit of 180, one that begins at 50 is lost at 230.
  waveStart_ = clock().getGameProcess();
  if (auto* witness = battle_.witness()) witness->waveBegins();
}

void YGameLawController::resetSelfArray() {
  clock().refreshCallTargetPoint();
  for (auto* card : selfArray_->cards()) card->refreshHeroState();
}

void YGameLawController::goOn() {
  while (!over_ && std::exchange(waveFell_, false)) gotoNextArraySystem(); // which may fall as it begins
  if (!over_) clock().startTime();
}

void YGameLawController::gotoNextArraySystem() {
  // gone_ takes its reference before the erase, so the fallen side lives on as long as the law
  // does.
  gone_.push_back(enemyArrayList_.front());
  enemyArrayList_.erase(enemyArrayList_.begin());
  beginWave();
}

void YGameLawController::updateAction(float) {
  if (clock().getGameProcess() - waveStart_ >= battle_.timeLimit) balanceAction(false);
}

// The front wave is still in the list here, so a size above 1 means that another waits. It is only
// noted, and goOn() makes the change once the clock has returned.
void YGameLawController::notifyArraySystemTotalDead(YArraySystem& side) {
  clock().stopTime(); // what is under way still takes its course
  if (!side.getIsEnemy()) balanceAction(false);
  else if (enemyArrayList_.size() > 1) waveFell_ = true;
  else balanceAction(true);
}

// Both sides are cleared before either starts, so that no removal can undo an effect that has just
// begun.
void YGameLawController::refreshPassiveEffect() {
  auto* enemies = getCurrentEnemyArray();
  selfArray_->removeAllCardPassiveEffect();
  if (enemies) enemies->removeAllCardPassiveEffect();
  selfArray_->startAllCardPassiveEffect();
  if (enemies) enemies->startAllCardPassiveEffect();
}

// The tower

void YGameLawController::beginAgain() {
  over_ = isWin_ = waveFell_ = false;
  starLevel = 3;
  selfArray_->recordsInitialBlood = true;
  if (auto* enemies = getCurrentEnemyArray()) enemies->recordsInitialBlood = true;
  begin();
}

// Who comes new brings his own skills, also under keys that others had before him.
static void takeSkills(YGameInitDataNode& setUp, const YGameInitDataNode& from) {
  for (auto& [key, skill] : from.skillNodeDic) setUp.skillNodeDic[key] = skill;
}

void YGameLawController::initNewEnemyArray(const YGameInitDataNode& floor) {
  auto& setUp = battle_.getGameInitData();
  takeSkills(setUp, floor);
  setUp.enemyArrayNodes = floor.enemyArrayNodes;
  for (auto& wave : enemyArrayList_) wave->leave();
  gone_.insert(gone_.end(), enemyArrayList_.begin(), enemyArrayList_.end());
  // Of the floor's waves only the last takes the field.
  enemyArrayList_ = {make<YArraySystem>(battle_, setUp.enemyArrayNodes.back(), true, enemyArrayCount_++)};
  beginAgain();
}

void YGameLawController::initNewSelfArray(const YGameInitDataNode& heroes) {
  auto& setUp = battle_.getGameInitData();
  takeSkills(setUp, heroes);
  // The pets are taken out before the assignment would overwrite them, and then join those the new
  // heroes bring.
  auto pets = std::move(setUp.selfArrayNode.ArrPet);
  setUp.selfArrayNode = heroes.selfArrayNode;
  setUp.selfArrayNode.ArrPet.insert(setUp.selfArrayNode.ArrPet.end(), pets.begin(), pets.end());
  selfArray_->leave();
  gone_.push_back(selfArray_);
  selfArray_ = make<YArraySystem>(battle_, setUp.selfArrayNode, false, selfArrayCount_++);
  beginAgain();
}

// The end

void YGameLawController::balanceAction(bool win) {
  // The clock stops even if the result already stands; exchange() then keeps a second call from
  // scoring again.
  clock().stopTime();
  if (std::exchange(over_, true)) return;
  const auto type = battle_.getGameInitData().battleType;
  // A sweep counts as won whatever happened in the fight.
  isWin_ = win || type == YGameInitDataNode::Sweep;
  selfArray_->removeBuff();
  for (auto* card : selfArray_->getSurplusCard()) card->recordSurplusBloodAndMana();
  for (auto* card : selfArray_->getDeadCard()) card->recordSurplusBloodAndMana();
  if (battle_.getGameInitData().isExercise()) score_ = 0;
  else if (isWin_ && type == YGameInitDataNode::Stage) scoreSurvivors();
}

bool YGameLawController::judgeWorldBossIsDead() { return true; } // whoever is to finish him off does

// The score

void YGameLawController::addCommonDamage(int damage) { score_ += std::max(damage, 0); }

// Blood and mana are cut to whole numbers before and after the factors, and neither counts below
// 0. With a ratio of 0.5 and a balance of 1, 250.9 blood gives 125.
int YGameLawController::getSurplusScore(const YCardSystem& survivor) const {
  const auto points = [this](float left, float ratio) {
    return std::max(int(float(int(left)) * ratio * balanceRatio_), 0);
  };
  const auto& record = survivor.getCardNode().record;
  return points(record.surplusBlood, surplusBloodRatio_) + points(record.surplusMana, manaRatio_);
}

// Each star brings a share of what the fight alone has brought.
void YGameLawController::scoreSurvivors() {
  // Taken before the survivors add their points. With 1000 from the fight, the usual ratios and
  // two stars, a star is worth 50; survivors worth 300 then make it 1400. starScore_ keeps that,
  // while a bonus of 0.1 lifts score_ to 1540.
  const int star = int(float(score_) * starRatio_ * balanceRatio_);
  for (auto* card : selfArray_->getSurplusCard()) score_ += getSurplusScore(*card);
  starScore_ = score_ += star * starLevel;
  score_ += int(float(score_) * KUserInformationModel::shareKUserInformationModel()->battleScoreBonus);
}

std::string YGameLawController::Action::text() const {
  return fmt("%d,%f,%d,%d,%d,%d,%d,%f", skill, time, byMonster, by, code, onMonster, on, value);
}
