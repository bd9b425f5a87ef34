// What a card is: its attributes, its time bar, and the effects that it carries.
#include "battle/simulation/card.h"

#include "battle/simulation/manager.h"
#include "battle/simulation/witness.h"
#include "player/card_system.h"

#include <algorithm>

using namespace eng;

YCardSystem::YCardSystem(YCardPositionSystem& place, Ref<YCardNode> node, int orderId)
    : YTimeProcessNode(place.side().battle().getTimeProcessManager()), OrderId(orderId), place_(place),
      node_(std::move(node)) {
  initCardSystem();
}
YCardSystem::~YCardSystem() = default;

YArraySystem& YCardSystem::side() const { return place_.side(); }
YGameManager& YCardSystem::battle() const { return side().battle(); }
YGameLawController& YCardSystem::law() const { return battle().law(); }
bool YCardSystem::isEnemy() const { return side().getIsEnemy(); }

void YCardSystem::initCardSystem() {
  const auto& node = *node_;
  CardCurrentDiploidProbability_ = node.getCardDiploidProbability();
  CardCurrentDuckingProbability_ = node.getCardDuckingProbability();
  CardCurrentSpeed_ = node.getCardSpeed();
  CardCurrentDiabolismAntibody_ = node.getCardDiabolismAntibody();
  CardCurrentDamage_ = node.getCardDamage();
  CardCurrentBlood_ = node.getCurrCardBlood();
  CardCurrentMana_ = node.getCurrCardMana();
  CardCurrentImmunity_ = node.getCardImmunity();
  CardBloodLimit_ = node.getCardBlood();
  CardManaLimit_ = node.getCardMana();
  // Current blood and mana must already be set, since raising a limit scales them: 500 of 1000
  // with strength 20 becomes 600 of 1200.
  addCardStrength(node.getCardStrength());
  addCardAgility(node.getCardAgility());
  addCardIntelligence(node.getCardIntelligence());
  // The base has the attributes but not the rates below; startPetAdditionEffect takes its
  // percentages from it.
  CardBloodBase_ = CardBloodLimit_;
  CardManaBase_ = CardManaLimit_;
  CardDamageBase_ = CardCurrentDamage_;
  CardBloodLimit_ *= node.getCardBloodAddRate();
  CardManaLimit_ *= node.getCardManaAddRate();
  CardCurrentDamage_ *= node.getCardDamageAddRate();
  if (battle().isPushTower()) { // wounds of earlier floors
    constexpr float unhurt = -1;
    const float kept = node.getCurrCardBlood();
    // -1 means full; another number is taken as it is, without the scaling that the strength above
    // has caused.
    CardCurrentBlood_ = kept == unhurt ? CardBloodLimit_ : kept;
  }
  // A speed of 80 gives a round of 4; 0 gives no round, and updateAction then does nothing.
  RoundTime_ = node.getCardSpeed() > 0 ? 320 / node.getCardSpeed() : 0;

  for (int i = 0; i < 4; i++) initSkill(node.cardSkillSerialNums[i]);
  // Equipment follows the four slots, so when both bring the same active skill, initSkill keeps
  // the slot's entry.
  for (auto piece = node.equipNodes.rbegin(); piece != node.equipNodes.rend(); ++piece)
    for (int skill : piece->equipSkillSerialNums) initSkill(skill);
  initSkill(node.cardSkillSerialNums[4]);
  if (auto* normal = battle().getGameInitData().getSkillNodeBySkillNum(node.getCardModeOfAttack()))
    normalAttackEffect_ = make<YInitiativeEffect>(*this, normal);
}

void YCardSystem::initSkill(int key) {
  auto* skill = battle().getGameInitData().getSkillNodeBySkillNum(key);
  if (!skill) return;
  if (skill->getSkillTypeOfTouchOff() == YSkillNode::Passive)
    passiveEffectList_.push_back(make<YPassiveEffect>(*this, skill));
  if (skill->getSkillTypeOfTouchOff() != YSkillNode::Active) return;
  // The skill's type is the index here, so the order of the lists must match its values; other
  // types are dropped.
  Skills* const lists[] = {&attackEffectList_, &auxiliaryEffectList_, &reboundEffectList_, &beAttackEffectList_};
  const int kind = skill->getSkillType();
  if (kind < 0 || kind >= int(std::size(lists))) return;
  // Compared by serial, not key: the same skill may come from a slot under 12034 and from
  // equipment under 1203.
  const auto isSame = [=](auto& other) {
    return other->getSkillNode().getSkillSerialNum() == skill->getSkillSerialNum();
  };
  if (std::ranges::any_of(*lists[kind], isSame)) return;
  lists[kind]->push_back(make<YInitiativeEffect>(*this, skill));
  lists[kind]->back()->setTouchOffSkill();
}

// Time

void YCardSystem::updateAction(float dt) {
  if (IsCardVertigo_ > 0 || RoundTime_ <= 0) return; // without speed it never acts
  const float speed = CardCurrentSpeed_ + float(maxSpeedBuff_) + speedAddition_;
  // The bar runs at the ratio to the card's first speed: 120 against 80 moves it 1.5 for a dt of
  // 1. Slowed below 0 it stands still.
  RoundNowTime_ += std::max(speed, 0.f) / node_->getCardSpeed() * dt;
  if (!isHalfRound_ && RoundNowTime_ >= RoundTime_ / 2) {
    isHalfRound_ = true;
    startAuxiliaryInitiativeEffect();
  }
  if (isDead_ || RoundNowTime_ < RoundTime_) return;
  // What ran over the end counts for the next round: 4.2 of 4 leaves 0.2.
  RoundNowTime_ -= RoundTime_;
  isHalfRound_ = false;
  // The time is already set back, so this keeps progress() at 1 while the card acts.
  actsInFull_ = true;
  roundFinishAction();
  actsInFull_ = false;
}

float YCardSystem::progress() const {
  return actsInFull_ ? 1 : RoundTime_ > 0 ? std::clamp(RoundNowTime_ / RoundTime_, 0.f, 1.f) : 0;
}

void YCardSystem::addRoundCall(Call<void()> call, int count) { roundCallList_.push_back({std::move(call), count}); }

void YCardSystem::roundFinishAction() {
  // Backwards, so erasing an entry does not shift those still to come, and a call added meanwhile
  // at the end waits for the next round.
  for (size_t i = roundCallList_.size(); i-- > 0;) {
    // A copy, as the entry may be erased before the call runs.
    const auto call = roundCallList_[i].call;
    int& left = roundCallList_[i].count;
    // A count of 2 runs in this round and the next; below 0 the call stays for good.
    if (left >= 0 && --left <= 0) roundCallList_.erase(roundCallList_.begin() + ptrdiff_t(i));
    call();
  }
  startAttackInitiativeEffect();
}

void YCardSystem::addProgressBar(float percent) {
  RoundNowTime_ = std::min(RoundNowTime_ + RoundTime_ * percent / 100, RoundTime_);
}

int YCardSystem::addSpeed(float speed) {
  // A 0 marks a free slot. The answer is the slot, which removeSpeed needs, or -1 when none is
  // free.
  const auto free = std::ranges::find(speedBuffList_, 0.f);
  if (free == speedBuffList_.end()) return -1;
  *free = speed;
  // Only the strongest counts: with 20 and 35 it is 35, and 20 again once that slot is freed.
  maxSpeedBuff_ = int(*std::ranges::max_element(speedBuffList_));
  return int(free - speedBuffList_.begin());
}
void YCardSystem::removeSpeed(int index) {
  speedBuffList_[index] = 0;
  maxSpeedBuff_ = int(*std::ranges::max_element(speedBuffList_));
}

// Attributes

void YCardSystem::addCardStrength(float amount) {
  CardCurrentStrength_ += amount;
  // One point of strength is worth 10 blood, and a negative amount takes it back.
  changeBloodLimit(amount / .1f);
  // Each of these card types draws damage from one attribute: 1 from strength, 2 from agility, 3
  // from intelligence.
  if (node_->getCardType() == 1) CardCurrentDamage_ += amount;
}
void YCardSystem::addCardAgility(float amount) {
  CardCurrentAgility_ += amount;
  CardCurrentSpeed_ += amount / 1000;
  if (node_->getCardType() == 2) CardCurrentDamage_ += amount;
}
void YCardSystem::addCardIntelligence(float amount) {
  CardCurrentIntelligence_ += amount;
  changeEnLimit(amount / .1f);
  if (node_->getCardType() == 3) CardCurrentDamage_ += amount;
}

// No limit falls below 0; what it lacks there comes back first. Answers the limit before.
static float changeLimit(float& limit, float& lacking, float by) {
  // 100 with -150 gives a limit of 0 and 50 lacking; +150 then leads back to 100, so an effect can
  // be undone.
  const float before = limit, sum = limit - lacking + by;
  limit = std::max(sum, 0.f);
  lacking = limit - sum;
  return before;
}

// The share that it has stays the same.
void YCardSystem::changeBloodLimit(float by) {
  const float before = changeLimit(CardBloodLimit_, lackingBlood_, by);
  // From a limit of 0 there is no share to keep: blood comes back full, mana in changeEnLimit
  // empty.
  CardCurrentBlood_ = before > 0 ? CardCurrentBlood_ * CardBloodLimit_ / before : CardBloodLimit_;
}
void YCardSystem::changeEnLimit(float by) {
  const float before = changeLimit(CardManaLimit_, lackingMana_, by);
  CardCurrentMana_ = before > 0 ? CardCurrentMana_ * CardManaLimit_ / before : 0;
}

void YCardSystem::addBlood(float amount, bool cured) {
  const float before = CardCurrentBlood_;
  CardCurrentBlood_ = std::min(before + amount, CardBloodLimit_);
  node_->record.recovered += CardCurrentBlood_ - before;
  if (cured) node_->record.wasCured += CardCurrentBlood_ - before;
}
void YCardSystem::addEn(float amount) { CardCurrentMana_ = std::min(CardCurrentMana_ + amount, CardManaLimit_); }
void YCardSystem::reduceEn(float amount) { CardCurrentMana_ = std::max(CardCurrentMana_ - amount, 0.f); }

// Effects

void YCardSystem::takeChanges(const YSkillEffectObject& effect, int sign) {
  // A sign of 1 applies the effect and -1 takes it back, so its numbers must be the same both
  // times.
  const auto times = float(sign);
  changeBloodLimit(times * effect.getSkillBloodLimit());
  changeEnLimit(times * effect.getSkillManaLimit());
  CardCurrentImmunity_ += times * effect.getSkillImmunity();
  CardCurrentDamage_ += times * effect.getSkillDamageEffect();
  addCardStrength(times * effect.getSkillStrength());
  addCardAgility(times * effect.getSkillAgility());
  addCardIntelligence(times * effect.getSkillIntelligence());
  CardCurrentDiploidProbability_ += times * effect.getSkillDiploidProbability();
  CardCurrentDuckingProbability_ += times * effect.getSkillDuckingProbability();
  if (!effect.isExclusiveSpeed()) speedAddition_ += times * effect.getSkillSpeed();
  CardCurrentDiabolismAntibody_ += times * effect.getSkillDiabolismAntibody();
  // Counted rather than flagged: when one of two overlapping effects that stop the card ends, the
  // other still stops it.
  if (effect.getSkillVertigo() > 0) IsCardVertigo_ += sign;
  if (effect.getSKillChangeSheep() != 0) IsCardVertigo_ += sign;
  if (effect.getSkillSilence() == 1) IsCardSilence_ += sign;
  if (effect.getSkillChangeCard() > 0) sign > 0 ? cardChange(effect.getSkillChangeCard()) : cardRestore();
}

bool YCardSystem::addSkillEffectObject(YSkillEffectObject& effect) {
  auto& kept = effect.getIsPassive() ? PassiveEffectObject_hc_ : SkillEffectObject_;
  // One effect per type id is kept in each store. A second one only renews the first's time, and
  // the answer false says that it was not taken in.
  const auto [same, isNew] = kept.emplace(effect.getSkillTypeId(), &effect);
  if (!isNew) same->second->refreshSkillContinuace();
  return isNew;
}

void YCardSystem::forget(YSkillEffectObject& effect) {
  // Goes by the object, not the type id, so an effect that was refused cannot throw out the one
  // that was kept.
  const auto isSame = [&](auto& entry) { return entry.second == &effect; };
  if (!std::erase_if(SkillEffectObject_, isSame)) std::erase_if(PassiveEffectObject_hc_, isSame);
}

// What is stopped may take others with it.
static void stopAll(auto& effects) {
  // The end is looked up anew each time, since stopping one effect may remove others.
  while (!effects.empty()) {
    const auto last = std::prev(effects.end());
    Ref<YSkillEffectObject> effect;
    if constexpr (requires { last->second; }) effect = last->second;
    else effect = *last;
    // Erased before it is stopped, so the stop cannot meet it in the list; the reference keeps it
    // alive meanwhile.
    effects.erase(last);
    effect->stopEffect();
  }
}

void YCardSystem::startPassiveEffect() {
  for (auto& effect : passiveEffectList_) effect->startEffect();
}
void YCardSystem::keepPassive(YSkillEffectObject& effect) { PassiveEffectObject_.emplace_back(&effect); }
void YCardSystem::removeAllPassiveEffect() {
  stopAll(PassiveEffectObject_);
  stopAll(PassiveEffectObject_hc_);
}

// Pets add an amount, or below 0 a percentage.
void YCardSystem::startPetAdditionEffect() {
  // -15 on a base of 1000 gives 150, while 40 gives 40.
  const auto share = [](float addition, float base) { return addition < 0 ? base * -addition / 100 : addition; };
  for (auto* card : side().getCardSystemByType(node_->getCardType())) {
    auto effect = make<YSkillEffectObject>(clock(), *card, *card);
    effect->setIsPassive(true);
    effect->setSkillBloodLimit(share(node_->getCardBlood(), card->CardBloodBase_));
    effect->setSkillManaLimit(share(node_->getCardMana(), card->CardManaBase_));
    effect->setSkillDamageEffect(share(node_->getCardDamage(), card->CardDamageBase_));
    // The receiving card keeps the effect, so removePetAdditionEffect has to be called on that
    // card, not on the pet.
    card->PetEffectObject_.push_back(effect);
    effect->startEffect();
  }
}
void YCardSystem::removePetAdditionEffect() { stopAll(PetEffectObject_); }

// Between waves

void YCardSystem::refreshHeroState() {
  // The bar starts past its half, at 2.52 or 2.04 of a round of 4, so the auxiliary skills wait
  // for the next round.
  isHalfRound_ = true;
  RoundNowTime_ = RoundTime_ * (side().getCardPositionType(place_) == 0 ? .63f : .51f);
  if (!battle().isPushTower()) {
    addBlood(CardBloodLimit_, false);
    // A change that removeBuff ends below would otherwise bring back the old share of blood and
    // undo the healing.
    if (changeCard_) changeCard_->bloodShare = 1;
  }
  addEn(CardManaLimit_);
  if (changeCard_) changeCard_->manaShare = 1;
  refreshHeroBuffState();
}

void YCardSystem::refreshHeroBuffState() {
  removeBuff();
  for (auto* skills : {&auxiliaryEffectList_, &attackEffectList_})
    for (auto& skill : *skills) skill->refreshCd();
}

void YCardSystem::removeBuff() { stopAll(SkillEffectObject_); }

void YCardSystem::recordInitialBlood() {
  node_->record.initialBlood = battle().isPushTower() ? CardCurrentBlood_ : CardBloodLimit_;
}
void YCardSystem::recordSurplusBloodAndMana() {
  node_->record.surplusBlood = CardCurrentBlood_;
  node_->record.surplusMana = CardCurrentMana_;
}

// For a while it is another hero, with the attacks of that one. Then it has the share of blood and mana again with
// which that began.

void YCardSystem::cardChange(int hero) {
  if (changeCard_) return;
  changeCard_ = Form{.skills = std::move(attackEffectList_),
                     .normalAttack = std::move(normalAttackEffect_),
                     .bloodShare = bloodShare(),
                     .manaShare = manaShare()};
  // A list that was moved from need not be empty.
  attackEffectList_.clear();
  const auto& setUp = battle().getGameInitData();
  const auto& row = *KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero);
  for (int serial : row.cardSkillSerialNums)
    if (auto* skill = setUp.getSkillNodeBySkillNum(serial);
        skill && skill->getSkillType() == YSkillNode::Attack && skill->getSkillTypeOfTouchOff() == YSkillNode::Active)
      initSkill(serial);
  auto* normal = setUp.getSkillNodeBySkillNum(row.getCardModeOfAttack());
  // A hero without a normal attack leaves the card its own.
  normalAttackEffect_ = normal ? make<YInitiativeEffect>(*this, normal) : changeCard_->normalAttack;
}

void YCardSystem::cardRestore() {
  if (!changeCard_) return;
  for (auto& skill : attackEffectList_) skill->removeFromTimeManager();
  // When both are the same, the card's own attack must stay on the clock.
  if (normalAttackEffect_ != changeCard_->normalAttack) normalAttackEffect_->removeFromTimeManager();
  // A dead card gets no blood back. One that changed at a share of 0.4 and now has a limit of 1200
  // gets 480.
  if (!isDead_) CardCurrentBlood_ = CardBloodLimit_ * changeCard_->bloodShare;
  CardCurrentMana_ = CardManaLimit_ * changeCard_->manaShare;
  attackEffectList_ = std::move(changeCard_->skills);
  normalAttackEffect_ = std::move(changeCard_->normalAttack);
  changeCard_.reset();
}
