// However a payment ends, the player can go on, and no purchase counts twice.
#include "engine/core/text.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "platform/pay_service.h"
#include "platform/platform_service.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "shell/java_machine.h"
#include "shop/rebate_card.h"
#include "soon.h"
#include "ui/alerts.h"
#include "ui/busy.h"

using namespace eng;

struct Buying : MainScene {
  Buying() {
    static JavaMachine machine;
    // Stands in for the server at request 91, which settles a purchase. With no fields set the
    // request stays open, and the text "lost" makes it fail.
    YNetManager::hooks.line = [this](int id, const Fields&, const Call<void(bool, const Fields&)>& answered) {
      if (id != 91) return;
      settled++;
      if (answer.has(0)) answered(answer.text(0) == "lost", answer);
    };
  }
  // The line hook holds this fixture's pointer, so it must be emptied before the fixture is gone.
  ~Buying() override {
    YNetManager::cleanAllSystem();
    YNetManager::hooks = {};
    VJPlatformService::purgeVJPlatformService();
  }
  static void tell(int status, int flag = 0) {
    PurchaseRet result;
    result.flag = flag;
    result.transactionStatus = status;
    VJPayService::sharedVJPayService()->tell(result);
  }
  Fields answer;
  int settled = 0;
};

TEST_F(Buying, EndsHoweverItGoes) {
  auto* platform = VJPlatformService::sharedVJPlatformService();
  platform->login(PublisherPlatform);
  ASSERT_TRUE(soon([=] { return platform->logged(); }));
  // Only status 6004 makes the game ask the server, so settled is 1 for those cases and 0 for the
  // others. The server confirms with a 1 in the third field, and 99 also ends without a complaint.
  // Of the two cases with 6006, flag 7001 is told to the player and 7003, a cancelled purchase, is
  // not.
  const struct {
    const char* name;
    int status, flag;
    Fields answer; // of the server, if it comes
    const char* told;
    int settled;
  } cases[] = {
      {"paid", 6004, 0, {0, 0, 1}, "", 1},
      {"not there yet", 6004, 0, {0, 0, 0}, "could not be confirmed", 1},
      {"known", 6004, 0, {99}, "", 1},
      {"refused by the server", 6004, 0, {5}, "could not be confirmed", 1},
      {"connection lost", 6004, 0, {"lost"}, "could not be confirmed", 1},
      {"no answer", 6004, 0, {}, "could not be confirmed", 1},
      {"card refused", 6006, 7001, {}, "did not work", 0},
      {"cancelled", 6006, 7003, {}, "", 0},
      {"anything else", 1, 0, {}, "", 0},
  };
  for (auto& c : cases) {
    // A fresh scene for each case, so that no alert or layer of the last one is counted.
    main = open(LTabBarController::goBackScene());
    blocked();
    answer = c.answer;
    settled = 0;
    overlayScreen(screen("WRechargeLayerAll"));
    EXPECT_TRUE(KLoadingLayer::isLoading());
    // Told before the 1.1 seconds have passed, it must neither end this purchase nor be settled.
    tell(6004); // of another purchase
    rig.step(1.1);
    tell(c.status, c.flag);
    tell(c.status, c.flag); // told twice
    // Fifteen seconds, long enough for the case without an answer to give up waiting.
    for (int i = 0; i < 150; i++) rig.step(.1);
    EXPECT_FALSE(KLoadingLayer::isLoading()) << c.name;
    EXPECT_EQ(main->getShowLayer(0), nullptr) << c.name;
    EXPECT_EQ(GAlertView::open(), *c.told ? 1 : 0) << c.name;
    EXPECT_TRUE(!*c.told || rig.shown(c.told)) << c.name;
    EXPECT_EQ(settled, c.settled) << c.name;
  }
}

TEST_F(Buying, TellsWhoHasNoAccount) {
  VJPlatformService::sharedVJPlatformService()->logout();
  blocked();
  overlayScreen(screen("WRechargeLayerAll"));
  rig.step(1.1);
  EXPECT_TRUE(rig.shown("did not work"));
  EXPECT_FALSE(KLoadingLayer::isLoading());
}

TEST_F(Buying, RebateCardBringsDiamonds) {
  auto* card = WPropsConnectServer::shareWPropsConnectServer();
  auto* diamonds = KPrepaidSystem::shareKPrepaidSystem();
  KUserInformationModel::shareKUserInformationModel()->setIsLogin(true);
  diamonds->setPrepaid(10);
  // This answer sets the time left to 86400 seconds, a day; the next one must add its diamonds and
  // leave that time as it is.
  card->protocolCallback174(false, {0, 0, 0, 86400, 0});
  card->protocolCallback174(false, {0, 1, 300}); // of the diamonds alone
  EXPECT_EQ(diamonds->getPrepaid(), 310);
  EXPECT_EQ(GAlertView::open(), 1);
  EXPECT_EQ(card->getRemainTime(), 86400);
  // A refusal, though it names 300, and an answer that breaks off before the amount both leave the
  // 310 (10 + 300) alone.
  card->protocolCallback174(false, {5, 1, 300});
  card->protocolCallback174(false, {0, 1});
  EXPECT_EQ(diamonds->getPrepaid(), 310);
}
