/*
 * Shows the screens about heroes over a made-up collection. play empties the shared card list,
 * fills it again, gathers a team and returns a new controller; open lays a list of heroes for a
 * given purpose on top of that. Pages that need more cards, linked skills or answers from the
 * server add them after play, which would otherwise remove the cards or clear the opened features.
 * The card ids "1" to "30" that play gives out are used by the team and by several pages.
 */
#include "data/hero_book.h"
#include "heroes/card_list.h"
#include "heroes/header_panel.h"
#include "heroes/hire.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "page.h"
#include "player/coins.h"
#include "player/combinations.h"
#include "player/equipment_system.h"
#include "player/levels.h"
#include "player/skill_requests.h"
#include "player/user.h"

using namespace eng;

// Thirty heroes of all kinds and levels, some with equipment, protection and linked skills, and a team of three.
static LTabBarController* play(Scene* scene) {
  auto* cards = KCardSystem::shareKCardSystem();
  // Walks over a copy, since each removal changes the list itself.
  for (auto& card : CardList(cards->getCardInfoModelList()))
    cards->removeCardInfoModelFromListByCardId(card->getCardId());
  KUserInformationModel::shareKUserInformationModel()->setImperium(45);
  KCoinSystem::shareKCoinSystem()->setCoin(900);
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(60);
  // Leaves room beyond the thirty cards for those that a page adds, such as the four of the header
  // panel.
  cards->setCardPackLimit(50);
  int count = 0;
  for (auto& hero : cards->getCardList()->rows()) {
    const int serial = hero->getCardSerialNum();
    // Serials from 3000000 up are passed over; the pet 3002322 used below is in that range. After
    // thirty cards the loop runs on without adding more.
    if (serial >= 3000000 || count == 30) continue;
    count++;
    // The id is the running number, and experience grows with its square, from 900 for card 1 to
    // 810000 for card 30.
    auto card = make<KCardInfoModel>(std::to_string(count), serial, count * count * 900, count % 7 == 3, 0,
                                     KCardInfoModel::Texts{"100321", "100033", "0", "0"});
    // Cards 1, 5, 9 and so on up to 29 get equipment, among them all three of the team.
    if (count % 4 == 1) card->installEquipByIndex(make<KEquipInfoModel>("e", 130003), 1);
    // Cards 2, 8, 14, 20 and 26 are linked to "x", an id that no card made here has.
    if (count % 6 == 2) card->setAdscriptionCardId("x");
    // Cards 5, 16 and 27 are linked to themselves. The two conditions never meet in one card up to
    // 30, so neither link overwrites the other.
    if (count % 11 == 5) card->setAdscriptionCardId(card->getCardId());
    // Strength runs from 0 to 9 and starts again, so cards 10, 20 and 30 have 0.
    card->setCardStrengthLev(count % 10);
    cards->addCardInfoModelToList(card);
  }
  auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  // Eight leading fields, the last of them the number of heroes, then their three ids and the two
  // places for pets. The ids name cards from the loop above, so the message has to come after it.
  teams->protocolCallback18(false, {0, 1, 1, 1, 1, 0, 0, 3, "1", "5", "9", "0", "-1"});
  LHeroCardListController::cleanController();
  auto* controller = put(scene, make<LTabBarController>());
  // Cleared once the main scene is in place, as that scene fills it. A page that needs a feature
  // opened inserts it after play.
  KUserInformationModel::shareKUserInformationModel()->getLevelOpenDic().clear();
  return controller;
}

// Each call adds one more piece to the bag, under the same id.
static Ref<KEquipInfoModel> piece() {
  auto piece = make<KEquipInfoModel>("piece", 130032);
  piece->setHPVal(50);
  piece->setAPVal(12);
  KEquipSystem::shareKEquipSystem()->addEquipInfoModelToList(piece); // what is worn comes from the bag
  return piece;
}

static void open(Scene* scene, HeroChoice about) {
  auto* controller = play(scene);
  // An empty layer goes underneath, so that the list is pushed over something, with no home menu
  // behind it.
  controller->setLayerNoVisible(make<Layer>());
  controller->pushLayerNoVisible(make<LCardListShow>(std::move(about)));
}
static Page tavern("heroes, tavern", [](Scene* scene) { open(scene, {}); });
static Page sale("heroes, sale", [](Scene* scene) { open(scene, {.kind = HeroChoice::Sell, .limit = 30}); });
static Page captain("heroes, captain", [](Scene* scene) { open(scene, {.kind = HeroChoice::Captain, .team = 1}); });
static Page members("heroes, members",
                    [](Scene* scene) { open(scene, {.kind = HeroChoice::Member, .limit = 4, .team = 1, .place = 3}); });
static Page devour("heroes, devoured", [](Scene* scene) { open(scene, {.kind = HeroChoice::Devour, .limit = 6}); });
static Page evolve("heroes, evolution", [](Scene* scene) { open(scene, {.kind = HeroChoice::Evolve}); });
static Page sacrifice("heroes, sacrifice",
                      [](Scene* scene) { open(scene, {.kind = HeroChoice::Immolation, .limit = 30}); });
static Page breakthrough("heroes, breakthrough", [](Scene* scene) { open(scene, {.kind = HeroChoice::Breakthrough}); });
// piece() runs before open, and so before play. That is harmless, because play leaves the bag of
// equipment alone.
static Page equip("heroes, equipment",
                  [](Scene* scene) { open(scene, {.kind = HeroChoice::Equip, .equip = piece()}); });
static Page contribution("heroes, contribution", [](Scene* scene) {
  open(scene, {.kind = HeroChoice::Contribute, .limit = 30, .rate = .5f, .allowance = [] { return 5000; }});
});
static Page masters("heroes, linked skills", [](Scene* scene) {
  open(scene, {.kind = HeroChoice::LinkMaster});
  // Card "9" is linked to itself only after the list is open, and the answer follows, so the open
  // list has to take in the change.
  KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId("9")->setAdscriptionCardId("9");
  // After the leading 0 come the id of the master and four pairs of a card's id and a skill; "0"
  // with 0 stands for an empty pair.
  KSkillConnectionServer::shareKSkillConnectionServer()->protocolCallback248(
      false, {0, "9", "2", 100321, "8", 100033, "0", 0, "0", 0});
});
static Page none("heroes, none",
                 [](Scene* scene) { open(scene, {.kind = HeroChoice::LinkSub, .master = "1", .serial = 5}); });

static Page hero("header panel, a hero", [](Scene* scene) {
  // Must come first: play removes every card, and would take the four added below with it.
  open(scene, {});
  auto* cards = KCardSystem::shareKCardSystem();
  auto formation = list();
  for (int hero : {1002114, 1028124, 1006114, 1048113}) {
    // The hero's number is the id here, so it cannot clash with "1" to "30" from play.
    auto card = make<KCardInfoModel>(std::to_string(hero), hero, 9000);
    cards->addCardInfoModelToList(card);
    formation->add(card);
  }
  // The first card is handed over twice, as the hero to show and as a member of the formation.
  overlayScreen(screen("WHeaderDetailInfo", list({formation->at(0), list({"3002322"}), formation})));
});
static Page pet("header panel, a pet", [](Scene* scene) {
  open(scene, {});
  overlayScreen(screen("WHeaderDetailInfo", KCardSystem::shareKCardSystem()->createPetInfoModel("3002322")));
});
static Page dressed("header panel, equipment for a hero", [](Scene* scene) {
  open(scene, {});
  auto card = KCardSystem::shareKCardSystem()->getCardInfoModelList()[3];
  auto panel = make<WHeaderCardRecommd>(card);
  overlayScreen(panel);
  // The panel gets a copy that wears the piece, so the card in the collection keeps its own
  // equipment.
  panel->resetInfo(*KCardSystem::copyCardInfoModel(*card, {piece()}));
});

static Page hire("heroes for hire", [](Scene* scene) {
  auto* controller = play(scene);
  Fields answer{0, 0};
  // Adds one offer of 40 fields: 11 named here, 12 and 16 from the loops, and the fee. The fields
  // are known by position alone, so one too many or too few would shift all the offers after it.
  const auto offer = [&](int friends, int owner, const char* name, int hero, int experience, int fee) {
    // The list needs its type written out, as numbers and text together do not tell the compiler a
    // common one.
    for (Fields::Field field :
         std::initializer_list<Fields::Field>{friends, owner, name, 20, hero, 3, experience, 100111, 100381, 0, 0})
      answer.add(field);
    for (int i = 0; i < 12; i++) answer.add(i == 0 ? 130005 : 0);
    for (int i = 0; i < 16; i++) answer.add(KCardInfoModel::notTold);
    answer.add(fee);
  };
  offer(0, 7, "Ada of the Hills", 1006114, 90000, 400);
  offer(1, 8, "ผู้พิทักษ์ขุนเขา", 1048113, 2000, 120);
  offer(0, 9, "龙骑士之王", 1002114, 1000000, 99999);
  // The offers arrive before the screen is made, so it can be built with them.
  HeroesForHire::shareHeroesForHire()->protocolCallback23(false, answer);
  controller->setLayerNoVisible(make<Layer>());
  auto heroes = screen("LEmployLayer", 100101);
  controller->pushLayerNoVisible(heroes);
});

static Page book("the book of heroes", [](Scene* scene) {
  auto* controller = play(scene);
  // The book learns the heroes before its screen is made. play has to run first, as it provides
  // the cards.
  for (auto& card : KCardSystem::shareKCardSystem()->getCardInfoModelList())
    YHeroillustrationSystem::shareYHeroillustrationSystem()->getHeroCard(card->getCardInfo()->getCardSerialNum());
  controller->setLayerNoVisible(make<Layer>());
  controller->pushLayerNoVisible(screen("WHeroIllustrationsLayer"));
});
static Page types("types of heroes", [](Scene* scene) {
  play(scene)->setLayerNoVisible(make<Layer>());
  overlayScreen(screen("LAttributeLayer"));
});
static Page blows("types of attack and armour", [](Scene* scene) {
  play(scene)->setLayerNoVisible(make<Layer>());
  // Index 0 relies on play having filled the list just before.
  overlayScreen(screen("KAtkDetailLayer", KCardSystem::shareKCardSystem()->getCardInfoModelList()[0]));
});

static Page skillMenu("skills, menu", [](Scene* scene) {
  play(scene)->setLayerNoVisible(make<Layer>());
  // Has to follow play, which clears these entries.
  KUserInformationModel::shareKUserInformationModel()->getLevelOpenDic().insert("Config_of_Skill_Chain");
  pushScreen(screen("KSkillMenuLayer"));
});
static Page skills("skills, no hero", [](Scene* scene) {
  play(scene)->setLayerNoVisible(make<Layer>());
  pushScreen(screen("GTechUpgradeUI"));
});
static Page heroSkills("skills, of a hero", [](Scene* scene) {
  play(scene)->setLayerNoVisible(make<Layer>());
  // This card is made for the screen alone and is not added to the collection.
  auto hero = make<KCardInfoModel>("hero", 1019134, 30000, 0, 0, KCardInfoModel::Texts{"100043", "100302", "0", "0"});
  pushScreen(screen("GTechUpgradeUI", hero));
});
