/*
 * Buys gift packs and pets and checks the purse, the news and the alerts that follow. The first
 * test sends real requests and waits with soon() until the answer shows in the shared systems; the
 * others call the callbacks by hand, so they can look at once.
 */
#include "shop/gift_packs.h"

#include "navigation/main_scene.h"
#include "navigation/news.h"
#include "navigation/screens.h"
#include "player/card_requests.h"
#include "player/coins.h"
#include "player/hooks.h"
#include "player/play.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "ui/alerts.h"
#include "ui/table_view.h"

// Null while the pack is not in the list. The tests look it up again for each check instead of
// keeping the pointer.
static const LPeckGiftsUserInfo* find(int serial) {
  for (auto& pack : GiftPacks::shareGiftPacks()->getPacks())
    if (pack->getPeckSerialNum() == serial) return pack.get();
  return nullptr;
}

TEST_F(Play, GiftPacksAreBoughtAndOpened) {
  rig.scene(); // for what pops up
  auto* packs = GiftPacks::shareGiftPacks();
  ASSERT_TRUE(soon([] { return find(1) && KPrepaidSystem::shareKPrepaidSystem()->getPrepaid() > 0; }));
  const auto coins = KCoinSystem::shareKCoinSystem()->getCoin();
  const int left = find(1)->getTodayResBuyTimes();
  packs->askPeckBuy(1);
  ASSERT_TRUE(soon([=] { return find(1)->getTodayResBuyTimes() < left; }));
  // The pack costs 8000 coins and brings 5000, so 3000 are gone in the end.
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), coins - 8000 + 5000);

  auto* user = KUserInformationModel::shareKUserInformationModel();
  EXPECT_EQ(user->getBuffTime(KUserInformationModel::ExpBuff), 0);
  packs->askPeckBuy(4);
  EXPECT_TRUE(soon([=] { return user->getBuffTime(KUserInformationModel::ExpBuff) > 3500; }));
  EXPECT_EQ(user->getBuffTime(KUserInformationModel::CoinBuff), 0);

  // One of today's purchases is already made, so this asks for one too many: with 3 left at first,
  // two more succeed and the third is refused.
  for (int i = 0; i < left; i++) packs->askPeckBuy(1);
  EXPECT_TRUE(soon([] { return GAlertView::open() == 1; })) << "no more today";
}

TEST_F(MainScene, TheMallIsNotNewToWhoLooksAtIt) {
  const Fields offers{"0", "1", "3", "0", "-1", "1", "80", "-1", "0", "1"};
  auto* packs = GiftPacks::shareGiftPacks();
  packs->protocolCallback28(false, offers);
  EXPECT_EQ(newsOf("LPeckGiftsLayer"), -1);
  // Kept in a local until the end, because the same answer counts as seen only while a mall is
  // there.
  const auto mall = screen("LPeckGiftsLayer", 0);
  packs->protocolCallback28(false, offers);
  EXPECT_EQ(newsOf("LPeckGiftsLayer"), 0);
}

TEST_F(MainScene, APetIsBoughtInOneOfTheMalls) {
  constexpr int pets = 3, forDiamonds = 1;
  main->setLayerNoVisible(screen("LPeckGiftsLayer", pets));
  const auto mall = screen("LPeckGiftsLayer", pets);
  // Two malls are there now, and one answer comes for both, but only the one whose cell was
  // touched may tell of it.
  main->pushLayerNoVisible(mall);
  std::string shortage;
  playerHooks.recharge = [&](const char* reason) { shortage = reason; };
  const auto buy = [&] {
    dynamic_cast<LTableViewDelegate&>(*mall).tableCellTouched(nullptr, nullptr, forDiamonds);
    rig.step(.1, 5);
    rig.tap("OK");
    rig.step(.1, 5);
  };
  KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(99);
  buy();
  EXPECT_EQ(shortage, "Buy_Pet_Prepaid_Shortage");

  KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(100);
  buy();
  KCardConnectionServer::shareKCardConnectionServer()->protocolCallback195(false, {"0", "3002322", "2", "100"});
  EXPECT_EQ(GAlertView::open(), 1) << "only the mall that sold it tells";
  // The hook refers to the local shortage, so it must not outlive this test.
  playerHooks.recharge = {};
}
