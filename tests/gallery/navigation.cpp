/*
 * Builds the main scene in several states and registers each as a page. The static Page objects
 * enter themselves in Page::all() while the program starts; their functions run later, with a
 * scene to fill. The set-up is in show, which writes the player's values into shared singletons
 * and only then makes the controller. The pages use the controller it returns to push, cover or
 * switch layers. As the singletons are shared, a value set for one page stays until something
 * writes it again.
 */
#include "navigation/controller.h"
#include "navigation/framed_screen.h"
#include "navigation/home_menu.h"
#include "navigation/info_bar.h"
#include "navigation/info_box.h"
#include "navigation/news.h"
#include "navigation/notice_board.h"
#include "navigation/screens.h"
#include "navigation/tab_bar.h"
#include "page.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/levels.h"
#include "player/prepaid.h"
#include "player/teams.h"
#include "player/user.h"
#include "player/vigor.h"
#include "ui/buttons.h"
#include "ui/number_slot.h"

using namespace eng;

static void gatherTeam() {
  const std::vector<int> heroes{1006114, 1002114, 1020134, 1019134};
  // The last of these eight leading fields is the number of heroes, taken from the list so that it
  // stays in step with the ids added below.
  Fields team{0, 1, 1, 1, 1, 0, 0, heroes.size()};
  for (int hero : heroes) {
    const auto id = std::to_string(hero);
    // The hero's number also serves as the card's id, 1006114 becoming "1006114". The card joins
    // the list before the team message names it.
    KCardSystem::shareKCardSystem()->addCardInfoModelToList(make<KCardInfoModel>(id, hero, 5000));
    team.add(id);
  }
  team.add("0"), team.add("-1"); // places for pets
  WHeroTeamManager::shareWHeroTeamManager()->protocolCallback18(false, team);
}

static LTabBarController* show(Scene* scene, int level = 14) {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  user->setNickName("Ada of the Hills");
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(level);
  user->getLevelOpenDic().clear(); // filled again by the main scene
  KExpLevelSystem::shareKExpLevelSystem()->setExp(460, 100, 600);
  KCoinSystem::shareKCoinSystem()->setCoin(1234567890);
  KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(98765);
  KVigorSystem::shareKVigorSystem()->setVigorMaxLimit(120);
  KVigorSystem::shareKVigorSystem()->setVigor(87);
  user->setImperium(60);
  gatherTeam();
  // The counts cover one digit, three digits and a negative number.
  setNews("GFriendView", "applications", 3);
  setNews("LPeckGiftsLayer", "packs", -1);
  setNews("KMailBoxLayer", "guild", 150);
  setNews("KWelfareLayer", "presents", 4);
  auto* controller = put(scene, make<LTabBarController>());
  // This layer is the one that getLayer(0) gives back to the page of pets, which casts it to
  // LHomeMenu.
  controller->setLayerNoVisible(make<LHomeMenu>());
  LNoticeBoard::shareLNoticeBoard()->freshNotice({Notice::HeroDrawn, "Grace", {"Dragon Knight"}});
  return controller;
}
static Page home("home", [](Scene* scene) { show(scene); });
static Page held("home, upper bar held", [](Scene* scene) {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  // Both times are set before show makes the bar and before the box is made.
  user->setBuffLimitTime(5400, KUserInformationModel::CoinBuff);
  user->setBuffLimitTime(1800, KUserInformationModel::ExpBuff);
  show(scene)->getInfoBtn()->add(make<LUseInfoBombBox>(10.f), 30);
});
static Page beginner("home of a beginner", [](Scene* scene) { show(scene, 1); });
static Page framed("a framed screen", [](Scene* scene) {
  struct Framed : FramedScreen {
    Framed() : FramedScreen("title_toll_gate.png") {
      addTabs({"s2_normal", "s2_pick", "s2_activity"});
      auto* frame = addFrame(24, 242);
      put(frame, make<NumberSlot>("jinbi.png", 60, "12500"), {.at = DP(80, 200)});
      put(frame, make<NumberSlot>("mozuan.png", 60, "3"), {.at = DP(200, 200)});
      put(frame, make<NumberSlot>("box_title_card_cost.png", 45, "1234567890"), {.at = DP(80, 170)});
      auto* box = put(frame, slice("alertView_box.png", DS(220, 130)), {.at = DP(142, 80)});
      addCross(box, {}, Cross::Box);
    }
  };
  // show runs before the screen is made, since the object of a call is evaluated before its
  // arguments; so the controller exists when the constructor of Framed runs.
  show(scene)->pushLayerNoVisible(make<Framed>());
});
static Page overlay("an overlay with its cross", [](Scene* scene) {
  auto overlay = make<Modal>(-129);
  // put returns the picture, so the cross is added to the picture and not to the modal around it.
  addCross(put(overlay.get(), picture("other/card_detail_background_lottery.jpg"), {.at = overlay->middle()}), {});
  show(scene)->addLayer(overlay);
});
static Page pets("home, pets", [](Scene* scene) { as<LHomeMenu>(show(scene)->getLayer(0))->setTeamView(true); });
static Page tabs("home, second tabs", [](Scene* scene) { show(scene)->getTabBar()->setTabPage(1); });
static Page pageOfTheWeb("a pushed web page",
                         [](Scene* scene) { show(scene)->pushLayerNoVisible(screen("LBindInfoLayer")); });
static Page options("options", [](Scene* scene) { show(scene)->setLayerNoVisible(screen("LOptionMenu")); });
static Page soundSwitches("sound", [](Scene* scene) { show(scene)->pushLayerNoVisible(screen("GSetting")); });
