// What the player's models ask of the screens.
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/coins.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/rewards.h"
#include "player/user.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/awards.h"
#include "ui/prompt.h"

using namespace eng;

namespace {

struct PlayerHooksTest : MainScene {
  PlayerHooksTest() { systems::Hook<systems::Launch>::run(systems::Launch::Player, systems::Launch::Player); }
  ~PlayerHooksTest() override { playerHooks = {}; }
  template <class T> T* shown() {
    for (int i = rig.scene()->count(); i-- > 0;)
      if (auto* found = as<T>(rig.scene()->childAt(i))) return found;
    return nullptr;
  }
};

TEST_F(PlayerHooksTest, AServersGiftIsThePlayersWhenHeConfirmsIt) {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  user->setIsAllServerReward(1);
  user->protocolCallback449(false, {1});
  EXPECT_EQ(GAlertView::open(), 0);
  user->protocolCallback449(false, {0, "Champion", 2, 1, 0, 0, 500, 2, 0, 0, 50});
  EXPECT_EQ(GAlertView::open(), 1);
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 0);
  rig.step(.1);
  rig.tap({160, 140});
  EXPECT_EQ(GAlertView::open(), 0);
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 500);
  EXPECT_EQ(KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), 50);
  EXPECT_EQ(user->getIsAllServerReward(), 0);
  EXPECT_TRUE(shown<LAwardAlertView>());
  LAwardAlertView::cleanAll();
}

TEST_F(PlayerHooksTest, RewardsAreDescribedOnceTheirScreenIsThere) {
  const auto hero = make<YDropNode>(DropCard, 1028124, 1, 1);
  hero->addAwardDetail();
  EXPECT_TRUE(shown<LPromptBox>()) << "not open yet";
  int asked = 0;
  const screens::Row row("GCardInforUI", [&](const Value& about) {
    asked = about.number();
    return make<Layer>();
  });
  hero->addAwardDetail();
  EXPECT_EQ(asked, 1028124);
  EXPECT_TRUE(main->getShowLayer(0));
}

TEST_F(PlayerHooksTest, MissingDiamondsLeadToTheShop) {
  bool opened = false;
  const screens::Row row("WRechargeLayerAll", [&] {
    opened = true;
    return make<Layer>();
  });
  playerHooks.recharge("Buy_Vigour");
  auto* question = shown<GAlertView>();
  ASSERT_TRUE(question);
  rig.step(.1, 5);
  rig.tap(question->childAt(0)->child(104)->child(0));
  EXPECT_TRUE(opened);
}

} // namespace
