/*
 * Goes through the shops for fragments with a server that really answers: a free exchange, a paid
 * one, a refused one and new offers. The three callbacks write into one list, and answered() waits
 * for an entry, checks the code and empties the list. Each answer therefore has to be read before
 * the next request is sent.
 */
#include "navigation/at_home.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/fragments.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "ui/alerts.h"

using namespace eng;

struct Exchange : AtHome, KFragmentSystemNotification {
  KFragmentSystem* fragments = KFragmentSystem::shareKFragmentSystem();
  std::vector<std::pair<int, Fields>> answers;
  void exchangeListNotification(int code, const Fields& offers) override { answers.emplace_back(code, offers); }
  void fragmentExchangeNotification(int code, const Fields& done) override { answers.emplace_back(code, done); }
  void refreshExchangeListNotification(int code, const Fields& offers) override { answers.emplace_back(code, offers); }
  Fields answered(int code) { // to the request that was just sent
    EXPECT_TRUE(soon([this] { return !answers.empty(); }));
    // Without an answer the check of the code fails on -1000, and nothing is read from the empty
    // list.
    const auto [told, fields] = answers.empty() ? std::pair(-1000, Fields()) : answers[0];
    EXPECT_EQ(told, code);
    answers.clear();
    return fields;
  }
  int owned(int fragment) { return fragments->getFragmentInfoModelByFragmentSerialNum(fragment)->getFragmentNum(); }
};

TEST_F(Exchange, OneFragmentADayIsFreeAndOthersCostMoreEachTime) {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  auto* diamonds = KPrepaidSystem::shareKPrepaidSystem();
  fragments->registerNotificationList(this);
  auto shop = screen("WCardSoulExchange");
  main->pushLayerNoVisible(shop);
  const Fields offers = answered(0);
  EXPECT_EQ(offers.num(1), 1) << "one is free";
  EXPECT_GT(offers.num(2), 0);
  const int fragment = offers.num(3), price = offers.num(4), before = owned(fragment);

  const auto tapFirst = [&] { rig.tap(main->getOffPoint() + DP(54, 133)); };
  tapFirst();
  EXPECT_EQ(answered(0).num(1), 0);
  EXPECT_EQ(user->getCardCore(), 500);
  // The free one is used up. With false as the last argument the answer is code 2 and nothing is
  // bought, with true the same exchange is paid.
  fragments->protocol_133_exchange(SoulShop, fragment, false);
  answered(2);
  EXPECT_EQ(GAlertView::open(), 2);
  fragments->protocol_133_exchange(SoulShop, fragment, true);
  // The offer now costs double, but what was taken is the first price.
  EXPECT_EQ(answered(0).num(2), 2 * price);
  EXPECT_EQ(user->getCardCore(), 500 - price);
  EXPECT_TRUE(soon([&] { return owned(fragment) == before + 2; }));
  fragments->protocol_133_exchange(SoulShop, 10461261, true);
  answered(4);
  answered(0); // the screen looks at the offers again

  fragments->protocol_136_refreshExchangeList(DiamondShop);
  // The code and four offers of two fields each, nine in all.
  EXPECT_EQ(answered(0).count(), 1 + 4 * 2);
  // New offers cost 20 diamonds and bring 10 souls, which the cut answers below must not bring
  // once more.
  EXPECT_EQ(diamonds->getPrepaid(), 5000 - 20);
  EXPECT_EQ(user->getCardCore(), 500 - price + 10);
  EXPECT_TRUE(shop->onStage());
  fragments->protocolCallback136(false, {0}); // cut short, as the next one
  fragments->protocolCallback134(false, {0});
  EXPECT_EQ(user->getCardCore(), 500 - price + 10);
  fragments->protocolCallback136(false, {1});
  rig.settle();
  EXPECT_FALSE(shop->onStage()) << "the shop has closed";
  fragments->removeFromNotificationList(this);
}
