#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "player/vigor.h"
#include "ui/alerts.h"

using namespace eng;

TEST_F(MainScene, OffersVigourOnlyToWhomItHelps) {
  auto* vigour = KVigorSystem::shareKVigorSystem();
  vigour->setVigorMaxLimit(50);
  const struct {
    int vigour, left, vip;
    const char* told;
  } cases[] = {{50, 3, 0, "Your vigour is full"},
               {49, 1, 0, "Fill up your vigour"},
               {49, 0, 6, "Recharge now?"},
               {49, 0, 7, "cannot buy any more"}};
  for (auto& c : cases) {
    main = open(LTabBarController::goBackScene());
    vigour->setVigor(c.vigour);
    vigour->setCanBuyVigorCount(c.left);
    KUserInformationModel::shareKUserInformationModel()->setRechargeLevel(c.vip);
    overlayScreen(screen("LBuyVig"));
    EXPECT_EQ(GAlertView::open(), 1);
    EXPECT_TRUE(rig.shown(c.told)) << c.told;
  }
}
