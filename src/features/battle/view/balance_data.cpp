/*
 * Turns an answer, a flat row of numbered fields, into the summary of a battle. Stage and
 * fairyland answers differ in layout but share the helpers for coin factor, player and drops; a
 * sweep is read as a stage and then has its drops merged. Reading also takes the player's old
 * values from the shared models and may raise his friend limit there.
 */
#include "battle/view/balance_data.h"

#include "data/config.h"
#include "player/levels.h"
#include "player/user.h"

#include <algorithm>
#include <tuple>

using namespace eng;

Ref<YBalanceDataNode> YBalanceDataNode::readStage(const Fields& answer) {
  constexpr int stages = 20;
  const int unlocked = std::max(answer.num(stages - 1), 0);
  // Field 19 tells how many serials follow from field 20 on, so whatever comes after them shifts
  // by that count. With 2 unlocked, the serials are 20 and 21, LuckyValueAdded_ is 23, CritValue_
  // 24, and the drops start at 25.
  if (answer.count() - 3 < stages || unlocked > answer.count() - 3 - stages) return nullptr;

  auto result = create();
  result->IsRevive_ = answer.num(1);
  result->ConsumeVigour_ = answer.num(3);
  result->Coin_ = answer.num(4);
  result->readCoinFactor(answer.real(5));
  result->Exp_ = answer.num(6);
  result->ExpTime_ = answer.real(7);
  result->CurrentCoin_ = answer.num(8);
  result->readPlayer(answer, 9);
  result->SurplusAttackTime_ = answer.num(18);
  for (int i = 0; i < unlocked; i++) result->UnlockStageNumber_.push_back(answer.num(stages + i));
  const int after = stages + unlocked;
  result->LuckyValueAdded_ = answer.num(after + 1);
  result->CritValue_ = answer.num(after + 2);
  result->readDrops(answer, after + 3);
  return result;
}

Ref<YBalanceDataNode> YBalanceDataNode::readSweep(const Fields& answer) {
  auto result = readStage(answer);
  if (!result) return nullptr;
  const auto kind = [](auto& drop) {
    return std::tuple(drop->getDropType(), drop->getDropThingNumber(), drop->getDropThingLevel(),
                      drop->getLuckyObject());
  };
  // Drops alike in type, number, level and luck become one: counts of 2 and 3 leave the first drop
  // with 5. Types ordered after DropFragment are left out.
  std::vector<Ref<YDropNode>> kinds;
  for (auto& drop : result->dropArr_) {
    if (drop->getDropType() > DropFragment) continue;
    const auto same = std::ranges::find(kinds, kind(drop), kind);
    if (same == kinds.end()) kinds.push_back(drop);
    else (*same)->setDropThingCount((*same)->getDropThingCount() + drop->getDropThingCount());
  }
  result->setdropArr(std::move(kinds));
  result->setIsWin(true);
  return result;
}

Ref<YBalanceDataNode> YBalanceDataNode::readFairyland(const Fields& answer) {
  constexpr int drops = 17;
  if (answer.count() < drops) return nullptr;
  auto result = create();
  result->Coin_ = answer.num(2);
  result->readCoinFactor(answer.real(3));
  result->Exp_ = answer.num(4);
  result->ExpTime_ = answer.real(5);
  result->CurrentCoin_ = answer.num(6);
  result->readPlayer(answer, 7);
  result->AdventureState_ = answer.num(16);
  result->readDrops(answer, drops);
  return result;
}

void YBalanceDataNode::readCoinFactor(float factor) {
  const bool vip = KUserInformationModel::shareKUserInformationModel()->getMyIsXK_VIP();
  // The factor received includes the VIP share, so it is split in two: 1.5 with a share of 0.2
  // leaves 1.3 for CoinTime_.
  CoinXKVipTime_ = vip ? config::real("XKVip_for_SettleCoin") : 0;
  CoinTime_ = factor - CoinXKVipTime_;
}

// What the player was, and what he has become.
void YBalanceDataNode::readPlayer(const Fields& answer, int from) {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  auto* levels = KExpLevelSystem::shareKExpLevelSystem();
  OldLevel_ = levels->getLevel();
  OldCurrentExp_ = levels->getCurrTotalExp();
  OldThisLevelExp_ = levels->getCurrLevelTotalExp();
  OldNextLevelExp_ = levels->getNextLevelTotalExp();
  OldLeadership_ = user->getImperium();
  OldFriendCountLimit_ = user->getFriendLimit();

  // Nine fields in exactly this order, so callers go on at from + 9: field 18 for a stage, 16 for
  // the fairyland.
  for (int* value : {&NewLevel_, &CurrentExp_, &ThisLevelExp_, &NextLevelExp_, &RestoreVigour_, &AddLeadership_,
                     &addFriendCountLimit_, &addHeroCountLimit_, &addEquipCountLimit_})
    *value = answer.num(from++);
  // Adds to the limit taken above, so an answer should be read only once.
  if (addFriendCountLimit_ > 0) user->setFriendLimit(OldFriendCountLimit_ + addFriendCountLimit_);
}

void YBalanceDataNode::readDrops(const Fields& answer, int from) {
  dropArr_ = YDropNode::read(answer, from, YDropNode::WithLuck);
  std::erase_if(dropArr_, [](auto& drop) {
    switch (drop->getDropType()) {
    case DropCard:
    case DropEquip:
    case DropFragment:
    case DropProp:
    case DropSmelt: return false;
    default: return true;
    }
  });
}
