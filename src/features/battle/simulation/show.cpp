/*
 * Writes a battle down as frames while it is being computed, for a viewer who fetches them bit by
 * bit with goOn. Except in a sweep, the constructor hands the show to the battle as its witness,
 * and the battle then reports waves, uses of skills and what these do to their targets. Uses can
 * nest, so uses_ is a stack, and their turns wait in turns_ until the outermost use ends and
 * turnsOver writes them. latest_ and converges_ refer to these waiting turns and have to be
 * emptied with them.
 */
#include "battle/simulation/show.h"

#include "battle/record/frames.h"
#include "battle/simulation/settlement.h"
#include "player/card_system.h"
#include "player/levels.h"

#include <algorithm>
#include <set>

using namespace eng;

enum { Plain, ConvergeTurn };
// States and attributes as the record numbers them.
enum { Stunned = 1, Frozen = 2, Silenced = 6, Sheep = 7 };
enum { Health = 1, Cure, Energy, MoreEnergy, Strength, Agility, Intelligence, Damage, Defence = 24, Speed = 28 };

static float shown(float share) { return share <= 0 ? 0 : std::clamp(share, .01f, 1.f); } // a bit counts, too

// The Ref made here ends with the statement; from then on the show lives through the info, which
// got it by setLive.
Ref<BattleInitInfo> BattleShow::of(Ref<YGameManager> battle) { return make<BattleShow>(std::move(battle))->info(); }

Ref<BattleInitInfo> BattleShow::info() {
  auto info = make<BattleInitInfo>();
  const auto& setUp = battle_->getGameInitData();
  info->setStageId(setUp.getStageId());
  info->setFriendCardInfoModel(setUp.getFriendCardInfoModel());
  info->setEmployHeroInfoModel(setUp.getEmployHeroInfoModel());
  info->setPushTowerBattleInfo(setUp.getPushTowerBattleInfo());
  info->setbossHp(setUp.getBossBloodRate());
  info->setBossSeq(setUp.getBossCurrWave());
  info->setBossCount(setUp.getBossMaxWave());
  info->setAttackBossTimes(float(std::max(setUp.getBattleNum(), 1)));
  info->setLive(this);
  return info;
}

BattleShow::BattleShow(Ref<YGameManager> battle) : battle_(std::move(battle)) {
  // The opening has to be the first frame. A sweep is then computed at once without this witness,
  // so its record goes from the opening straight to the ending.
  opening();
  if (battle_->getGameInitData().battleType == YGameInitDataNode::Sweep) battle_->calculateBattleResult();
  else battle_->playBattleResult(this);
}

Ref<BattleInitInfo> BattleShow::next(const std::function<void(YGameLawController&)>& change) {
  // With waves_ at 0 the coming wave adds no NextRoundEvent, which ending has already written
  // after a win in the tower. events_ counts on, so no frame number comes twice.
  ended_ = false;
  waves_ = 0;
  change(battle_->law());
  return info();
}

// The battle is shared and may outlive the show, and would then call a witness that is gone.
BattleShow::~BattleShow() { battle_->setWitness(nullptr); }

// The constructor leaves the opening in record_, so the first call returns it without moving the
// battle. ended_ lets the ending be written only once, though later calls still find the battle
// over.
std::string BattleShow::goOn() {
  while (record_.empty() && battle_->goOn()) {}
  if (battle_->law().isOver() && !std::exchange(ended_, true)) ending();
  return std::exchange(record_, {});
}

// Lessons

enum { Fighting = 21, AllOnOne = 27, Faster = 1048 }; // steps of the guide

// Steps only rise: a new player may get 21 and later 27, but after 27 no 21 comes any more. The
// step and `then` are stored before the guide hears of them, because guideEndNotification compares
// and uses them.
bool BattleShow::teaches(Moment moment, Call<void()> then) {
  if (battle_->getGameInitData().battleType != YGameInitDataNode::Stage) return false;
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  const float levels = guide->getGuideFinishState(GuideLevels);
  const bool isNew = battle_->getGameInitData().teachesConverge;
  const int step = moment == AllStrikeOne ? (isNew ? AllOnOne : 0)
                   : isNew                ? Fighting
                   : KExpLevelSystem::shareKExpLevelSystem()->getLevel() == 5 && levels > 4 && levels < 5.5f ? Faster
                                                                                                             : 0;
  if (step <= lesson_) return false; // there is none, or he has had it
  lesson_ = step;
  afterLesson_ = std::move(then);
  guide->setDelegate(this);
  guide->setGuideState(step);
  return guide->covers(); // unless its table has no such step
}

// A lesson's end is known by its negative number, -21 for step 21. The callback is taken out
// before it runs, so it runs once and can itself begin another lesson.
void BattleShow::guideEndNotification(int next) {
  if (next == -lesson_ && afterLesson_) std::exchange(afterLesson_, {})();
}

// A battle that is already over keeps its full settlement; otherwise it is closed as lost, and
// settlement picks the short form.
bool BattleShow::giveUp() {
  if (battle_->law().isOver()) return false;
  battle_->law().balanceAction(false);
  return givenUp_ = true;
}

Fields BattleShow::settlement() {
  KCardSystem::shareKCardSystem()->removeBattleArray();
  return givenUp_ ? concessionOf(*battle_) : settlementOf(*battle_);
}

void BattleShow::settled() {
  if (battle_->law().getIsWin() || battle_->getGameInitData().battleType != YGameInitDataNode::Stage) return;
  if (const int kind = judgeFailGuideInsert(battle_->getGameInitData()))
    KPlayerGuideSystem::shareKPlayerGuideSystem()->setInsertFail(kind);
}

std::vector<std::string> BattleShow::getEffects() const {
  std::set<std::string> effects;
  for (auto& [key, skill] : battle_->getGameInitData().skillNodeDic)
    if (skill->getSkillTypeOfTouchOff() == YSkillNode::Active) effects.insert(skill->getSkillEffName());
  return {effects.begin(), effects.end()};
}

template <class Event> void BattleShow::add(Event event) {
  event.set_id(++events_);
  battle::addFrame(record_, event);
}

void BattleShow::opening() {
  const auto& setUp = battle_->getGameInitData();
  battle::InitEvent event;
  event.set_kind(setUp.isGuideBattle                                ? HeroDemoBattle
                 : setUp.battleType == YGameInitDataNode::WorldBoss ? BossBattle
                 : setUp.battleType == YGameInitDataNode::PushTower ? TowerBattle
                 : setUp.battleType == YGameInitDataNode::Sweep     ? SweepBattle
                                                                    : CampaignBattle);
  event.set_stage_id(setUp.getStageId());
  if (setUp.getStageInfo()) event.set_map_id(setUp.getStageInfo()->getMapId());
  add(event);
}

void BattleShow::ending() {
  if (battle_->witness()) passTime(); // which may have run out
  const auto& law = battle_->law();
  const auto& setUp = battle_->getGameInitData();
  // In the tower the heroes walk on; where the game is only shown, this leads out of it.
  if (setUp.isGuideBattle || (battle_->isPushTower() && law.getIsWin())) add(battle::NextRoundEvent());
  battle::FinishedEvent event;
  event.set_result(law.getIsWin());
  event.set_star(law.starLevel);
  event.set_star_score(law.getStarScore());
  event.set_total_score(law.getScore());
  for (auto* card : law.getSelfArray().cards()) {
    auto& record = *event.add_record();
    record.set_id(idOf(*card));
    record.set_score(law.getSurplusScore(*card));
  }
  add(event);
}

// Who stands where

const std::string& BattleShow::idOf(const YCardSystem& card) {
  // The lookup has already made the entry when the size is read, so the first card gets "1".
  auto& id = ids_[&card];
  if (id.empty()) id = std::to_string(ids_.size());
  return id;
}

// The places of the screen follow from the number of cards: where gaps do not fit, the others close their ranks.
BattleShow::Ranks BattleShow::ranksOf(const YArraySystem& side) {
  Ranks ranks;
  const auto cards = side.cards();
  ranks.count = std::max(int(cards.size()), 3);
  for (auto* card : cards) ranks.places.emplace_back(card, side.getPostionSystemPosition(card->place()) + 1);
  // Places count from 1, and the count is at least three. Two cards on 1 and 3 keep their gap; on
  // 1 and 5 the 5 does not fit, so they become 1 and 2.
  if (std::ranges::any_of(ranks.places, [&](auto& one) { return one.second > ranks.count; }))
    for (int place = 0; auto& one : ranks.places) one.second = ++place;
  return ranks;
}

void BattleShow::write(const YCardSystem& card, int place, battle::Soldier& soldier) {
  const auto& node = card.getCardNode();
  soldier.set_id(idOf(card));
  soldier.set_no(node.getCardSerialNum());
  soldier.set_hp_rate(shown(card.bloodShare()));
  soldier.set_mp_rate(shown(card.manaShare()));
  soldier.set_position(place);
  soldier.set_distance(int(10 + 300 * card.progress()));
  if (!card.isEnemy()) return;
  const int drop = node.getCardDropType();
  if (drop > 0) soldier.set_award(drop == 10 || drop == 11 ? 12 : drop); // coins, which a record can't tell exactly
  if (battle_->isWorldBoss() || card.place().PositionIsBoss) soldier.set_boss(battle_->isWorldBoss() ? 2 : 1);
}

void BattleShow::waveBegins() {
  if (waves_++ > 0) add(battle::NextRoundEvent());
  const auto& law = battle_->law();
  battle::RoundEvent event;
  for (auto [card, place] : (ranks_[0] = ranksOf(law.getSelfArray())).places)
    write(*card, place, *event.add_red_soldier());
  for (auto [card, place] : (ranks_[1] = ranksOf(*law.getCurrentEnemyArray())).places)
    write(*card, place, *event.add_blue_soldier());
  for (auto& place : law.getSelfArray().getPetPostionSystemList())
    if (auto* pet = place->getCardSystem()) {
      auto& told = *event.add_red_pet();
      told.set_id(idOf(*pet));
      told.set_no(pet->getCardNode().getCardSerialNum());
      for (auto* card : law.getSelfArray().getCardSystemByType(pet->getCardNode().getCardType()))
        told.add_target(idOf(*card));
    }
  add(event);
  // passTime measures from this mark, so the first move of a wave doesn't tell time from before
  // it.
  told_ = battle_->getTimeProcessManager().getGameProcess();
  battle_->getTimeProcessManager().stopTime();
}

// Writes a side only when its picture has changed. If the middle one of three falls, the count
// stays 3 and the others keep 1 and 3, so there is no frame. If the second of four falls, place 4
// no longer fits and the rest become 1, 2 and 3. ranks_ is renewed either way, since passTime
// reads it.
void BattleShow::closeRanks() {
  const auto& law = battle_->law();
  const YArraySystem* sides[] = {&law.getSelfArray(), law.getCurrentEnemyArray()};
  if (!sides[1] || !sides[0]->haveCardSystem() || !sides[1]->haveCardSystem()) return; // it is over
  battle::CampChangedEvent event;
  for (int side : {0, 1}) {
    auto now = ranksOf(*sides[side]);
    auto& before = ranks_[side];
    const bool same = now.count == before.count && std::ranges::all_of(now.places, [&](auto& one) {
                        return std::ranges::count(before.places, one) > 0;
                      });
    before = std::move(now);
    if (same) continue;
    for (auto [card, place] : before.places)
      write(*card, place, side == 0 ? *event.add_red_soldier() : *event.add_blue_soldier());
  }
  if (event.red_soldier_size() + event.blue_soldier_size() > 0) add(event);
}

// Turns

// The time bar has the heads of the own side.
void BattleShow::passTime() {
  const float now = battle_->getTimeProcessManager().getGameProcess();
  if (now <= told_) return;
  battle::MoveEvent event;
  // The exchange yields the old mark while it sets the new one, so no stretch of time is told
  // twice; 0.25 becomes 250.
  event.set_dt((now - std::exchange(told_, now)) * 1000);
  for (auto [card, place] : ranks_[0].places)
    if (!card->isDead()) write(*card, place, *event.add_soldier());
  add(event);
}

void BattleShow::useBegins(const YInitiativeEffect& skill, const YCardSystem* convergedTarget) {
  if (uses_.empty()) passTime();
  auto& card = skill.getCardSystem();
  // A joining strike goes into the turn of the use on top of the stack; any other gets a turn of
  // its own, even inside another use. turns_ holds pointers, so those in uses_ stay valid while it
  // grows.
  const bool joins = convergedTarget && !uses_.empty();
  auto* turn = joins ? uses_.back().turn : turns_.emplace_back(std::make_unique<battle::TurnEvent>()).get();
  turn->set_kind(joins ? ConvergeTurn : Plain);
  if (joins && !converges_.contains(turn)) {
    // Taken once, when the first one joins. settleConverge subtracts every blow of the turn from
    // this health, so none of them may have come off the card yet.
    converges_[turn] = {convergedTarget, convergedTarget->getCardCurrentBlood()};
    turn->set_gank_target(idOf(*convergedTarget));
    turn->set_gank_target_color(convergedTarget->isEnemy());
  }
  auto* attack = turn->add_attack();
  attack->mutable_skill()->set_no(skill.getSkillNode().getSkillSerialNum());
  if (const int equip = skill.getSkillNode().getEquipSerialNum(); equip > 0)
    attack->mutable_skill()->set_item_no(equip);
  auto& attacker = *attack->mutable_attacker();
  attacker.set_id(idOf(card));
  attacker.set_color(card.isEnemy());
  attacker.set_hp_rate(shown(card.bloodShare()));
  attacker.set_mp_rate(shown(card.manaShare()));
  uses_.push_back({turn, attack});
}

static void tell(battle::Target& target, int kind, float value) {
  const int whole = int(value);
  if (whole == 0) return;
  auto& attribute = *target.add_attr();
  attribute.set_kind(kind);
  attribute.set_value(whole);
  attribute.set_hit(true);
}
static void tell(battle::Target& target, int state) {
  auto& bound = *target.add_bound();
  bound.set_kind(state);
  bound.set_hit(true);
}

// A card that one use reaches twice keeps a single target. latest_ remembers it, because dodges,
// isHurt and dies are given the card but not the use.
void BattleShow::reaches(YCardSystem& card, const YSkillEffectObject& effect, bool alreadyLasts) {
  auto& targets = *uses_.back().attack->mutable_target();
  const auto found = std::ranges::find(targets, idOf(card), &battle::Target::id);
  auto& target = found == targets.end() ? *targets.Add() : *found;
  latest_[&card] = &target;
  target.set_id(idOf(card));
  target.set_color(card.isEnemy());

  tell(target, Health, effect.getSkillBlood());
  // A gain is told under both kinds, a loss under Health alone: 120.7 gives Health 120 and Cure
  // 120, while -50 gives Health -50 and a Cure of 0, which tell drops.
  tell(target, Cure, std::max(effect.getSkillBlood(), 0.f));
  tell(target, effect.getSkillMana() > 0 ? MoreEnergy : Energy, effect.getSkillMana());
  const auto changes = [&](int kind, float value) {
    // Rounds away from zero, as tell would cut a small change to nothing: 0.3 becomes 1 and -0.3
    // becomes -1.
    tell(target, kind, value > 0 ? std::ceil(value) : std::floor(value));
  };
  changes(Strength, effect.getSkillStrength());
  changes(Agility, effect.getSkillAgility());
  changes(Intelligence, effect.getSkillIntelligence());
  changes(Damage, effect.getSkillDamageEffect());
  changes(Defence, effect.getSkillImmunity());
  changes(Speed, effect.getSkillSpeed());
  if (alreadyLasts) return;
  if (effect.getSkillVertigo() > 0) tell(target, effect.getSkillVertigo());
  if (effect.getSkillSilence() == 1) tell(target, Silenced);
  if (effect.getSKillChangeSheep() != 0) tell(target, Sheep);
  if (effect.getSkillChangeCard() > 0) target.mutable_transform()->set_hero_no(effect.getSkillChangeCard());
}

void BattleShow::dodges(YCardSystem& card) {
  if (auto* target = latest_[&card]) target->mutable_dodge()->set_result(true);
}
void BattleShow::isHurt(YCardSystem& card, int damage, bool critical) {
  auto* target = latest_[&card];
  if (!target) return;
  // Blows add up, 30 and 20 to 50, and one critical blow marks the whole.
  target->mutable_hurt()->set_value(target->hurt().value() + damage);
  if (critical) target->mutable_crit()->set_result(true);
}

void BattleShow::settles(YCardSystem& card) {
  auto& targets = *uses_.back().attack->mutable_target();
  // reaches must have named this card in the same use, as the result is not checked. latest_ would
  // not do, since a nested use may have moved it to a target of its own.
  const auto found = std::ranges::find(targets, idOf(card), &battle::Target::id);
  found->set_hp_rate(shown(card.bloodShare()));
  found->set_mp_rate(shown(card.manaShare()));
}

void BattleShow::dies(YCardSystem& card) {
  if (auto* target = latest_[&card]) target->mutable_die()->set_result(true);
}

void BattleShow::useEnds() {
  const auto& attack = *uses_.back().attack;
  // Whoever reaches himself stands in the attack twice. His shares as attacker date from
  // useBegins, so they are brought up to those of the target.
  for (auto& target : attack.target())
    if (target.id() == attack.attacker().id()) {
      uses_.back().attack->mutable_attacker()->set_hp_rate(target.hp_rate());
      uses_.back().attack->mutable_attacker()->set_mp_rate(target.mp_rate());
    }
  uses_.pop_back();
  if (uses_.empty()) turnsOver();
}

// What all have dealt to one card comes off it blow by blow, and it falls with the last one.
void BattleShow::settleConverge(battle::TurnEvent& turn) {
  const auto [card, before] = converges_.at(&turn);
  float blood = before;
  battle::Target* last = nullptr;
  bool dies = false;
  // With 100 left of a limit of 200, blows of 30 and 50 leave 70 and 20, told as 0.35 and 0.1.
  // Death marks are taken off on the way, and if there was one, the last blow gets it with a share
  // of 0.
  for (auto& attack : *turn.mutable_attack())
    for (auto& target : *attack.mutable_target()) {
      if (target.id() != idOf(*card)) continue;
      blood -= float(target.hurt().value());
      target.set_hp_rate(shown(blood / card->getCardBloodLimit()));
      dies |= target.has_die();
      target.clear_die();
      last = &target;
    }
  if (last && dies) {
    last->set_hp_rate(0);
    last->mutable_die()->set_result(true);
  }
}

void BattleShow::turnsOver() {
  for (auto& turn : turns_) {
    if (converges_.contains(turn.get())) settleConverge(*turn);
    add(*turn);
  }
  turns_.clear();
  latest_.clear();
  converges_.clear();
  // Only after the turns are written do states end and places change; otherwise the viewer would
  // see someone freed or moved before the blows that led to it.
  for (auto& tell : std::exchange(afterwards_, {})) tell();
  closeRanks();
  battle_->getTimeProcessManager().stopTime();
}

// The marks of states go all at once, so they wait for the last one.
void BattleShow::effectEnds(YCardSystem& card, const YSkillEffectObject& effect) {
  if (card.isDead()) return;
  const auto unbind = [&](int state) {
    battle::UnboundEvent event;
    event.set_target_id(idOf(card));
    event.set_color(card.isEnemy());
    event.set_kind(state);
    afterwards_.push_back([this, event] { add(event); });
  };
  const int stun = effect.getSkillVertigo();
  const bool marked = (stun > 0 && stun != Frozen) || effect.getSkillSilence() == 1;
  if (stun == Frozen) unbind(Frozen);
  if (effect.getSKillChangeSheep() != 0) unbind(Sheep);
  // This one mark serves stun and silence alike, so it goes when neither is left. Both counts must
  // already be without the effect that ends. Frozen and Sheep have marks of their own.
  if (marked && card.getIsCardVertigo() < 1 && card.getIsCardSilence() < 1) unbind(Stunned);
  if (effect.getSkillChangeCard() > 0) {
    battle::RetransformBody event;
    event.set_target_id(idOf(card));
    event.set_color(card.isEnemy());
    event.set_hero_no(card.getCardNode().getCardSerialNum());
    afterwards_.push_back([this, event] { add(event); });
  }
  // During a turn the list waits for turnsOver. Outside one it is told now, with the time first,
  // so that the end falls at its right moment.
  if (!uses_.empty() || afterwards_.empty()) return;
  passTime();
  for (auto& tell : std::exchange(afterwards_, {})) tell();
}
