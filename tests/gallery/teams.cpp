/*
 * Registers gallery pages that show the team, pet and tavern screens with made-up data. Apart from
 * the full tavern and the pets for sale, the pages start with play(), which feeds the shared card
 * system and team manager as if the server had answered, then puts a tab bar controller on the
 * scene. The page hands its own screen to that controller, often through beforeStage(). The data
 * must be in place first, since it lives in shared objects that outlast a page.
 */
#include "player/teams.h"
#include "engine/scene/stage.h"
#include "navigation/controller.h"
#include "navigation/home_menu.h"
#include "navigation/screens.h"
#include "page.h"
#include "player/card_system.h"
#include "player/combinations.h"
#include "player/user.h"
#include "shop/pet_goods.h"
#include "team/pre_battle.h"
#include "team/room_for_drops.h"
#include "team/special_starts.h"
#include "ui/table_view.h"

using namespace eng;

static Ref<KCardInfoModel> card(const std::string& id, int hero) { return make<KCardInfoModel>(id, hero, 5000); }

// Teams 1 to 4 of these heroes; each pet is its serial number, "0" or "-1".
static LTabBarController* play(Scene* scene, const std::vector<int>& heroes, const char* pet, const char* otherPet) {
  auto* cards = KCardSystem::shareKCardSystem();
  KUserInformationModel::shareKUserInformationModel()->setImperium(60);
  cards->setPetInfoModelList({cards->createPetInfoModel("3002322"), cards->createPetInfoModel("3005325")});
  // Both lists open with a head and then take one block per team. With heroes `three` and pets
  // "3002322" and "-1", team 1 adds 1, 0, 0, 3, the three heroes and the two pets to `teams`, but
  // 1, the three heroes and 0, 0, 0 to `places`.
  Fields teams{0, 1, 2, 3}, places{0};
  for (int team = 1; team <= 4; team++) {
    for (auto* fields : {&teams, &places}) fields->add(team);
    for (int told : {0, 0, int(heroes.size())}) teams.add(told);
    // `places` needs six entries per team, so empty ones are filled with 0, while `teams` carries
    // a count and only that many heroes.
    for (size_t i = 0; i < 6; i++) {
      if (i < heroes.size()) cards->addCardInfoModelToList(card(std::to_string(heroes[i]), heroes[i]));
      if (i < heroes.size()) teams.add(heroes[i]);
      places.add(i < heroes.size() ? heroes[i] : 0);
    }
    for (auto* one : {pet, otherPet}) teams.add(one);
  }
  WHeroTeamManager::shareWHeroTeamManager()->protocolCallback18(false, teams);
  WHeroTeamManager::shareWHeroTeamManager()->protocolCallback216(false, places);
  auto* controller = put(scene, make<LTabBarController>());
  // Emptied after the controller is made and before the caller shows a screen, so the screens of
  // these pages meet an empty table.
  KUserInformationModel::shareKUserInformationModel()->getLevelOpenDic().clear();
  return controller;
}

// `about` is a bare stage number, or a list of the number and a hired hero's card.
static WStarGameLayer* beforeStage(LTabBarController* controller, const Value& about = 100101) {
  auto before = screen("WStarGameLayer", about);
  controller->setLayerNoVisible(before);
  return as<WStarGameLayer>(before.get());
}

static const std::vector<int> three{2001331, 2005331, 2009331}, five{1006114, 1048113, 1002114, 1028124, 1019134};
static Page few("before a stage, three heroes", [](Scene* scene) { beforeStage(play(scene, three, "3002322", "-1")); });
static Page many("before a stage, with a hired hero", [](Scene* scene) {
  // The flag sits in the shared user model, so it is set only while this screen is built and does
  // not colour the pages after it.
  KUserInformationModel::shareKUserInformationModel()->setIsOwnGuildBuff(true);
  beforeStage(play(scene, five, "3002322", "3005325"), list({100101, card("1000077", 1050136)}));
  KUserInformationModel::shareKUserInformationModel()->setIsOwnGuildBuff(false);
});
static Page full("before a stage, a full tavern", [] {
  showHeroFullAlert();
  // The alert puts itself on the stage; the empty layer is there because this form of page has to
  // return a node.
  return make<Layer>();
});
static Page dragged("before a stage, a hero on his way", [](Scene* scene) {
  auto* controller = play(scene, five, "3002322", "-1");
  beforeStage(controller);
  const Vec corner = controller->getOffPoint() + Vec{0, controller->getWindowSize().h / 2 - D(178)};
  // The finger goes down and moves twice but is not lifted, so the page stays in the middle of the
  // drag.
  stage().touch(Stage::Phase::Down, 0, corner + DP(123, 257));
  stage().touch(Stage::Phase::Move, 0, corner + DP(150, 200));
  stage().touch(Stage::Phase::Move, 0, corner + DP(75, 225));
});
static Page nobody("before a stage, without heroes", [](Scene* scene) { beforeStage(play(scene, {}, "0", "0")); });
static Page revenge("before a boss, burning", [](Scene* scene) {
  auto* controller = play(scene, {three[0], five[0], five[1], five[2]}, "0", "-1");
  auto before = make<WStarGameLayer>(make<BattleStart>(BossMode, 164, Fields{400101}));
  before->heroEffect();
  controller->setLayerNoVisible(before);
});
static Page guild("before a guild battle that is over", [](Scene* scene) {
  play(scene, five, "0", "-1")->setLayerNoVisible(make<WStarGameLayer>(make<GuildStart>(GuildStart::Joined)));
});
static Page fairyland("before a stage of the fairyland", [](Scene* scene) {
  const auto stages = make<KStageInfoList>();
  play(scene, five, "0", "-1")
      ->setLayerNoVisible(make<WStarGameLayer>(make<FairylandStart>(stages->getStageInfoByStageSerialNum(500105))));
});
static Page selection("choice of a team", [](Scene* scene) {
  play(scene, five, "3002322", "-1")->setLayerNoVisible(screen("WSelectTeamLayer", PvpMode));
});
static Page home("home with pets", [](Scene* scene) {
  auto* controller = play(scene, three, "3002322", "-1");
  auto menu = make<LHomeMenu>();
  controller->setLayerNoVisible(menu);
  // Switched only once the menu is the controller's root screen.
  menu->setTeamView(true);
});

static Page tavern("tavern",
                   [](Scene* scene) { play(scene, three, "0", "0")->setLayerNoVisible(screen("YMyTavern")); });
static Page pets("pets", [](Scene* scene) { play(scene, three, "0", "0")->setLayerNoVisible(screen("KPetListShow")); });
static Page petsOfTeam("pets to choose", [](Scene* scene) {
  play(scene, three, "3002322", "-1")->setLayerNoVisible(screen("KPetListShow", 1));
});
static Page petInfo("pet in detail",
                    [](Scene* scene) { play(scene, three, "0", "0")->addLayer(screen("JCCPetInfo", 3002322)); });
static Page petsForSale("pets for sale", [](Scene* scene) {
  keepSheets();
  // Static because the table calls the two functions below after this one has returned. They
  // capture nothing, and the second relies on an index below the count given by the first.
  static const auto offers = make<YPetInfoList>();
  auto* list = put(scene, LTableView::create(D(400)), {.at = DP(20, 20)});
  list->setRows([] { return int(offers->rows().size()); },
                [](int index) { return make<YPetStoreCell>(*offers->rows()[index]); });
  list->readData(true);
});
