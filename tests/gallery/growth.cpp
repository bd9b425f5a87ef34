#include "growth/evolution_screen.h"
#include "growth/upgrade_screen.h"
#include "heroes/card_list.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "page.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/levels.h"
#include "player/user.h"

using namespace eng;

static KCardInfoModel* add(const std::string& id, int hero, int experience, int breakthroughs = 0) {
  auto card = make<KCardInfoModel>(id, hero, experience, 0, 0, KCardInfoModel::Texts{"100321", "100033", "0", "0"});
  card->setCardStrengthLev(breakthroughs);
  KCardSystem::shareKCardSystem()->addCardInfoModelToList(card);
  return card.get();
}

static LTabBarController* play(Scene* scene) {
  auto* cards = KCardSystem::shareKCardSystem();
  for (auto& card : CardList(cards->getCardInfoModelList()))
    cards->removeCardInfoModelFromListByCardId(card->getCardId());
  KUserInformationModel::shareKUserInformationModel()->setCardCore(1234567);
  KCoinSystem::shareKCoinSystem()->setCoin(9000000);
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(60);
  for (int i = 0; i < 9; i++) add(fmt("food-%d", i), 1006113, i * 900);
  LHeroCardListController::cleanController();
  return put(scene, make<LTabBarController>());
}

// A screen, and what the player has chosen in the list that it opens.
template <class Choose> static void open(Scene* scene, const char* name, Choose choose) {
  auto* controller = play(scene);
  controller->setLayerNoVisible(screen(name));
  choose();
}

static Page none("growth, nobody", [](Scene* scene) { open(scene, "LHearUpgrade", [] {}); });
