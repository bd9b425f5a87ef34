/*
 * Reads rewards out of a server's answer, books them on the player's balances and describes them
 * in pop-ups. read() makes one object for each group of fields. The caller then picks
 * getAwardLogic(), which changes a balance, or addAwardDetail(), which only shows something; both
 * choose by the drop type.
 */
#include "player/rewards.h"

#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "player/vigor.h"

std::vector<eng::Ref<YDropNode>> YDropNode::read(const Fields& answer, int from, Width width) {
  std::vector<eng::Ref<YDropNode>> rewards;
  // The fifth field is there only in groups read WithLuck, and only a 1 in it counts as luck.
  for (auto& fields : answer.groups(from, width))
    rewards.push_back(eng::make<YDropNode>(fields.num(0), fields.num(1), fields.num(2), fields.num(3), fields.num(4)));
  return rewards;
}

// Adds the count again at each call, so a reward has to be booked just once.
void YDropNode::getAwardLogic() const {
  const int count = DropThingCount_;
  auto* user = KUserInformationModel::shareKUserInformationModel();
  switch (DropType_) {
  case DropCoin: return KCoinSystem::shareKCoinSystem()->rectifyCoin(count);
  case DropPrepaid: return KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(count);
  case DropVigor: return KVigorSystem::shareKVigorSystem()->rectifyVigor(count);
  case DropEnergy: return KVigorSystem::shareKVigorSystem()->rectifyEnergy(count);
  case DropCardCore: return user->setCardCore(user->getCardCore() + count);
  case DropSmelt: return user->rectifyFusionPoints(count);
  case DropRareSmelt: return user->rectifyFusionRarePoints(count);
  case DropSingularity: return user->setCardCoreSingularity(user->getCardCoreSingularity() + count);
  case DropMarking: return user->setMarking(user->getMarking() + count);
  case DropGoddessTear: return user->setGoddessTear(user->getGoddessTear() + count);
  case DropBurningFruit: return user->setBurningFruit(user->getBurningFruit() + count);
  case DropBurningVolume: return user->setBurningVolume(user->getBurningVolume() + count);
  case DropGuildContribution: return playerHooks.guildContribution(count);
  default: return;
  }
}

void YDropNode::addAwardDetail() const {
  if (DropType_ == DropCard) return playerHooks.cardDetail(DropThingNumber_);
  if (DropType_ == DropEquip || DropType_ == DropEquipToo) return playerHooks.equipDetail(DropThingNumber_);

  // Balances have rows of their own in the table of props.
  static constexpr int balances = 31000000;
  int serial = 0;
  // A prop names its own row, while a balance gets one from its type: DropVigor is 3 and gives
  // 31000003. The enum has no 17, and types above DropMarking leave the serial at 0.
  if (DropType_ == DropProp) serial = DropThingNumber_;
  else if (DropType_ > 0 && DropType_ <= DropMarking && DropType_ != 17) serial = balances + DropType_;
  auto* row = KEquipSystem::shareKEquipSystem()->getRewardItemList()->getRewardItemInfoBySerialNum(serial);
  if (!row) return;

  // Works on a copy, since changing the use type in the table's own row would show wherever that
  // row is used.
  auto info = eng::make<KRewardItemInfo>(*row);
  info->setUseType(0); // the player does not have it yet, or has used it already
  auto preview = eng::make<KRewardItemInfoModel>();
  preview->setRewardItemId("0");
  preview->setRewardItemInfo(info);
  preview->setRewardItemNum(DropThingCount_);
  preview->setRewardItemTimeType(1);
  // Whole division: a life of 150 gives 2, and one of 0 or less gives -1.
  preview->setRewardItemDeadLine(info->getLife() > 0 ? info->getLife() / 60 : -1);
  playerHooks.propDetail(*preview);
}
