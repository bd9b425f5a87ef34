/*
 * Applies the notice that follows a purchase of diamonds. It first hands the new balances and
 * limits to the systems that hold them, whether or not the player is logged in. Only then does it
 * decide if the player sees an alert, and which.
 */
#include "tasks/recharge.h"

#include "engine/core/value.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "player/vigor.h"
#include "support/systems.h"
#include "ui/alerts.h"

void recharged(const Fields& notice) {
  enum {
    Diamonds,
    Shown,
    OldLevel,
    NewLevel,
    BattleSpeed,
    VigourToBuy,
    VigourLimit,
    EquipmentRoom,
    CardRoom,
    ScoreBonus,
    MoreAttempts,
    Coins,
    Total = 14,
  };
  // Coins is the last field that must be there, so a shorter notice changes nothing at all. Total
  // lies behind it and is checked on its own.
  if (!notice.has(Coins)) return;
  auto* user = KUserInformationModel::shareKUserInformationModel();
  auto* vigour = KVigorSystem::shareKVigorSystem();
  KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(notice.num(Diamonds));
  user->setBattleSpeedTime(notice.num(BattleSpeed));
  // The notice counts all purchases allowed, the system those still open: 10 allowed with 3 made
  // leaves 7.
  vigour->setCanBuyVigorCount(notice.num(VigourToBuy) - vigour->getBuyVigorCount());
  user->requestUserInformation(false);
  vigour->setVigorMaxLimit(notice.num(VigourLimit));
  KEquipSystem::shareKEquipSystem()->setEquipPackLimit(notice.num(EquipmentRoom));
  KCardSystem::shareKCardSystem()->setCardPackLimit(notice.num(CardRoom));
  user->battleScoreBonus = notice.real(ScoreBonus);
  if (notice.num(MoreAttempts) > 0) systems::Hook<systems::Load>::run(systems::Load::Stages, systems::Load::Stages);
  KCoinSystem::shareKCoinSystem()->setCoin(notice.num64(Coins));

  if (!user->getIsLogin() || notice.num(Shown) != 1) return;
  YNetManager::shareYNetManager()->sendDataToGameConnectServer(100, {1}); // the player hears of it
  if (notice.has(Total)) user->setRechargeNum(notice.num(Total));
  constexpr int mostLevels = 100, rechargeAlert = 2;
  // From level 3 to 5 the loop opens screens for 4 and 5. The cap bounds the number of screens,
  // while the level stored below is the one from the notice.
  const int before = notice.num(OldLevel), now = std::min(notice.num(NewLevel), before + mostLevels);
  if (now <= before) return LAlertViewController::shareAlertViewController()->createAlertView("B-110", rechargeAlert);
  user->setRechargeLevel(notice.num(NewLevel));
  for (int level = before + 1; level <= now; level++) overlayScreen(tryScreen("WRechargeAlertView", level));
}
