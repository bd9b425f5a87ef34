/*
 * Builds pages of the hero growth screens with extreme numbers and long names. play() empties the
 * card list, sets coins, level and core to high values and puts a fresh tab bar controller in the
 * scene; open() pushes a named screen onto that controller. Pages that need heroes make them with
 * hero() and add them to the shared card system. They do so after play(), which would otherwise
 * remove them again. The values live in shared systems, so they outlast the page that set them.
 */
#include "growth/hero_panel.h"
#include "heroes/detail.h"
#include "heroes/hub.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "page.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/levels.h"
#include "player/user.h"

using namespace eng;

// The highest numbers, and the longest names that tables may bring.
static Ref<KCardInfoModel> hero(const char* id, int serial, const char* name = "") {
  Ref<KCardInfo> row = KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(serial);
  // A new name goes into a copy of the row, so the row that the card system handed out keeps its
  // own name for other pages. With an empty name the row is used as it is.
  if (*name) {
    row = make<KCardInfo>(*row);
    row->setCardName(name);
  }
  auto card = make<KCardInfoModel>(id, row);
  card->setCardTotalExp(90000000);
  card->setCardStrengthLev(9);
  return card;
}

static LTabBarController* play(Scene* scene) {
  auto* cards = KCardSystem::shareKCardSystem();
  // The loop runs over a copy of the list, because removing cards from the list while walking
  // through it would spoil the iteration.
  for (auto& card : CardList(cards->getCardInfoModelList()))
    cards->removeCardInfoModelFromListByCardId(card->getCardId());
  KCoinSystem::shareKCoinSystem()->setCoin(999999999);
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(99);
  auto* user = KUserInformationModel::shareKUserInformationModel();
  user->getLevelOpenDic().clear();
  user->setCardCore(9999999);
  LHeroCardListController::cleanController();
  auto* controller = put(scene, make<LTabBarController>());
  controller->setLayerNoVisible(make<Layer>());
  return controller;
}

// The object before the arrow is evaluated before the arguments, so play() has set up the player
// by the time screen() builds the screen.
static void open(Scene* scene, const char* name, const Value& about = {}) {
  play(scene)->pushLayerNoVisible(screen(name, about));
}
static Page ways("growth, ways", [](Scene* scene) { open(scene, "YCardIntensifyMenu"); });
static Page evolution("growth, evolution", [](Scene* scene) { open(scene, "WEvoleHeroLayer"); });
static Page breakthrough("growth, breakthrough", [](Scene* scene) { open(scene, "YCardBreakthrough"); });
static Page sacrifice("growth, sacrifice", [](Scene* scene) { open(scene, "ZHeroImmolationView"); });
// Same screen as the page before; the value 1 handed to it makes the difference.
static Page fragments("growth, sacrifice of fragments", [](Scene* scene) { open(scene, "ZHeroImmolationView", 1); });

// The screen opens first, since open() goes through play(), which empties the card list and cleans
// the shared list controller. Cards and choices made earlier would be lost.
static void upgrade(Scene* scene, int serial, int experience) {
  open(scene, "LHearUpgrade");
  auto* hub = LHeroCardListController::shareHeroCardListController();
  auto grown = hero("grown", serial);
  grown->setCardTotalExp(experience);
  CardList all{grown};
  // Thirty more cards of one serial, told apart by the ids "0" to "29".
  for (int i = 0; i < 30; i++) all.push_back(hero(fmt("%d", i).c_str(), 1050136));
  for (auto& card : all) KCardSystem::shareKCardSystem()->addCardInfoModelToList(card);
  hub->goUpHeroCard({grown});
  // The grown hero stood first so that the loop above added him to the card system too. He leaves
  // the list here, so the thirty others alone are chosen to be devoured.
  all.erase(all.begin());
  hub->choose(LHeroCardListController::Devour, all);
  KCardConnectionServer::shareKCardConnectionServer()->protocolCallback7(false, {2, 0}); // the screen looks again
}
static Page upgrades("growth, upgrade", [](Scene* scene) { upgrade(scene, 1050136, 900000); });
static Page highest("growth, highest level", [](Scene* scene) { upgrade(scene, 1050136, 90000000); });

static Page panels("growth, panels", [](Scene* scene) {
  play(scene);
  const auto now = hero("now", 1050136), before = hero("before", 1002114);
  put(scene, make<HeroPanel>(HeroPanel::Now, Call<void()>{}), {.at = DP(80, 240), .z = 99})->show(*before);
  // The second panel also gets the earlier hero, to set the two against each other; the first
  // panel shows that hero by himself.
  put(scene, make<HeroPanel>(HeroPanel::Then, Call<void()>{}), {.at = DP(230, 240), .z = 99})->show(*now, before.get());
});

static void inDetail(Scene* scene, const char* name, tShowStyle style) {
  play(scene);
  auto card = hero("own", 1035236, name);
  card->setAdscriptionCardId("own");
  KCardSystem::shareKCardSystem()->addCardInfoModelToList(card);
  overlayScreen(screen("GCardInforUI", list({card, style})));
}
static Page thai("growth, detail", [](Scene* scene) { inDetail(scene, "ผู้พิทักษ์แห่งป่าโบราณทางเหนือ", kShowStyleOwnCard); });
static Page chinese("growth, detail with links",
                    [](Scene* scene) { inDetail(scene, "古老森林的守護者·北方的英雄", kShowStyleSkillLink); });
