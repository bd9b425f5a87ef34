#include "tower/controller.h"

#include "battle/replay/hooks.h"
#include "battle/replay/scene.h"
#include "battle/replay/tower.h"
#include "battle/view/tower_ui.h"
#include "data/config.h"
#include "data/texts.h"
#include "engine/core/clock.h"
#include "engine/io/notices.h"
#include "engine/scene/stage.h"
#include "navigation/screens.h"
#include "navigation/way_back.h"
#include "support/layout.h"
#include "support/systems.h"
#include "tower/blessings.h"
#include "tower/floors.h"
#include "tower/line_up.h"
#include "tower/rewards.h"
#include "tower/shop.h"
#include "ui/alerts.h"
#include "ui/over_scene.h"

using namespace eng;

using Model = ZPushTowerDataModel;

// A way through the tower: what the server is asked, one after the other, and what follows once it has agreed to all.
struct ZPushTowerManager::Way {
  std::vector<Model::Question> questions;
  void (ZPushTowerManager::*end)() = nullptr;       // none where the screen that asks goes on by itself
  void (ZPushTowerManager::*otherwise)() = nullptr; // when the first question is refused with 1: it is not needed
};

struct ZPushTowerManager::Ways {
  using M = ZPushTowerManager;
  // Between battles. A run begins with the blessing of the day, and each tenth floor with a look at the next ones. Who
  // has left a battle sees it first: that is all the server shows without a line-up.
  static inline const Way around{{Model::Records, Model::Run}};
  static inline const Way blessing{{Model::Blessing, Model::Run, Model::FloorsAhead}, &M::showFloors, &M::goUp};
  static inline const Way unsettled{{Model::Battle, Model::Run}, &M::enterBattle, &M::goUp};
  static inline const Way unseen{{Model::Battle, Model::Run}, &M::enterBattle, &M::stay};
  static inline const Way floors{{Model::Run, Model::FloorsAhead}, &M::showFloors};
  static inline const Way heroes{{Model::LineUp}, &M::showHeroes};
  static inline const Way battle{{Model::Battle, Model::Run}, &M::enterBattle};
  static inline const Way ranking{{Model::Ranking}};
  // A jump: its rewards, the floors there, and one of the offers.
  static inline const Way jump{{Model::Rewards}};
  static inline const Way ahead{{Model::Records, Model::Run, Model::FloorsAhead}};
  // After a floor was won or lost.
  static inline const Way result{{Model::Result, Model::Run}, &M::count};
  static inline const Way offers{{Model::Offers}, &M::openShop};
  static inline const Way purchase{{Model::Purchase, Model::Run}, &M::leaveShop};
  static inline const Way reward{{Model::Rewards}, &M::takeRewards};
  static inline const Way nextFloor{{Model::LineUp, Model::Battle, Model::Run}, &M::bringEnemies};
  static inline const Way priceOfRevival{{Model::RevivalPrice}, &M::askRevival};
  static inline const Way revival{{Model::Revival}, &M::standUp};
  static inline const Way revived{{Model::LineUp, Model::Battle, Model::Run}, &M::bringHeroes};
};

// What waits after a floor that was won, in this order. Each of them leads back here when it is done, so that nothing
// is left out; the battle then shows its menu, or goes on by itself.
//
//   waits      the player decides      by itself
//   shop       chooses an offer        buys the chosen one; without the money it stops, and he chooses
//   rewards    lie beside the menu     are taken
//   nothing    the menu: go on, or     goes on, also past the tenth floors, until the heroes have fallen or the top is
//              arrange the heroes      reached
void ZPushTowerManager::battleFinishedToNextStep() {
  if (shop_) return; // it leads back here
  if (busy_) return BattleMode::unanswered();
  if (model_->getLevsToShop() == 0 && !shopped_)
    return isAutomatic() ? buyNewBuff(TowerMode::running()->getAutoPower() + 1) : go(Ways::offers);
  if (model_->getLevsToReward() == 0 && !rewarded_) return go(Ways::reward);
  notices::post("PTBattlePushTowerCloseAuto");
  Ref<Node> rewards;
  if (rewarded_ && !model_->rewards.empty() && !isAutomatic()) {
    rewards = make<TPushTowerAwardView>(model_->rewards);
    rewards->setAnchor({.5f, 1});
    rewards->setAt({CCPDefine::getWindowSize().w / 2, CCPDefine::getWindowSize().h - D(45)});
  }
  notices::post("PTBatlleFinishedToNextStep", rewards);
}

void ZPushTowerManager::leaveShop() {
  if (auto* shop = shop_.get()) {
    shop_ = nullptr; // it may live on while its button is pressed
    shop->remove();
  }
  shopped_ = true;
  battleFinishedToNextStep();
}

void ZPushTowerManager::takeRewards() {
  rewarded_ = true;
  battleFinishedToNextStep();
}

// What the server may refuse. A run that is over, as one of yesterday, leads back to the start; so does everything in a
// battle, which has no other way on.
struct Refusal {
  Model::Question question;
  int code;
  const char* reason;
  bool isOver;
};
static constexpr Refusal refusals[] = {
    {Model::Battle, 1, "B-509", false},  {Model::Battle, 2, "Z-340", true},       {Model::Battle, 3, "Z-350", true},
    {Model::Result, 1, "Z-360", true},   {Model::Result, 2, "Z-340", true},       {Model::Rewards, 3, "Z-340", true},
    {Model::Rewards, 4, "B-509", false}, {Model::RevivalPrice, 2, "Z-340", true}, {Model::Revival, 2, "Z-340", true},
};

void ZPushTowerManager::refuse(Model::Question question, int code) {
  constexpr int tooPoor = 1;
  if (code == tooPoor && (question == Model::Purchase || question == Model::Revival)) return cannotPay();
  for (auto& refusal : refusals) {
    if (refusal.question != question || refusal.code != code) continue;
    const bool leaves = refusal.isOver || TowerMode::running();
    return void(alert(refusal.reason, leaves ? Then{this, &ZPushTowerManager::openBeginInterface} : Then{}));
  }
  if (!shop_) BattleMode::unanswered();
}

void ZPushTowerManager::cannotPay() {
  const bool coins = model_->price.currency == 1;
  if (!isAutomatic()) return void(alert(coins ? "B-015" : "B-129"));
  TowerMode::running()->setAutoPower(-1);
  alert(coins ? "A-231" : "A-232", {this, [this] { go(Ways::offers); }});
}

// Ways.

bool ZPushTowerManager::init() {
  model_ = make<Model>();
  return true;
}

void ZPushTowerManager::go(const Way& way, const Fields& first, Then then) {
  if (!std::exchange(busy_, true)) ask(way, 0, first, then);
}

// While the tower goes on by itself, nobody waits: a lost line only delays it.
void ZPushTowerManager::ask(const Way& way, size_t next, const Fields& fields, const Then& then) {
  if (next == way.questions.size()) {
    busy_ = false;
    return then ? then() : way.end ? (this->*way.end)() : void();
  }
  const auto question = way.questions[next];
  Fields request = fields;
  if (question == Model::Battle) {
    if (next > 0) request = model_->lineUp(); // as it stands
    request.add(nowMs());
  }
  const bool alone = isAutomatic();
  model_->ask(question, request, alone,
              {this, [=, this, &way](int code) {
                 if (code == 0) return ask(way, next + 1, {}, then);
                 if (code == Fields::failed && alone) {
                   later_ = Ticker(3, {this, [=, this, &way] { ask(way, next, fields, then); }}, -1, 1);
                   return;
                 }
                 busy_ = false;
                 if (next == 0 && code == 1 && way.otherwise) return (this->*way.otherwise)();
                 refuse(question, code);
               }});
}

// A battle asks at its end. All others hear of it even while a way waits for an answer that is lost.
void ZPushTowerManager::renew() {
  if (revived_) return go(Ways::revived);
  if (TowerMode::running()) return;
  for (auto question : Ways::ahead.questions)
    model_->ask(question, {}, false, {this, [=](int code) {
                                        if (code == 0 && question == Ways::ahead.questions.back())
                                          notices::post(towerRenewed);
                                      }});
}

void ZPushTowerManager::lookAround(Then then) { go(Ways::around, {}, then); }
void ZPushTowerManager::bringUnseen() { go(Ways::unseen); }
void ZPushTowerManager::selectedBasicBuff(zPTBuffType blessing) { go(Ways::blessing, {int(blessing)}); }
void ZPushTowerManager::openFormationInterface() { go(Ways::heroes); }
void ZPushTowerManager::beginToBattle(const Fields& lineUp) { go(Ways::battle, lineUp); }
void ZPushTowerManager::jumpStageInterface(int floor, Then then) { go(Ways::jump, {floor}, then); }
void ZPushTowerManager::lookAhead(Then then) { go(Ways::ahead, {}, then); }
void ZPushTowerManager::requestOffers(Then then) { go(Ways::offers, {}, then); }
void ZPushTowerManager::buyNewBuff(int offer, Then then) { go(Ways::purchase, {offer}, then); }
void ZPushTowerManager::requestRankInfo(Then then) { go(Ways::ranking, {}, then); }

void ZPushTowerManager::beginInterfaceToNewInterface() {
  if (!model_->gethadSelectedBasicBuff()) openBasicBuffInterface();
  else if (!isAtTop()) go(Ways::unsettled);
}
void ZPushTowerManager::goUp() { go(model_->isTenthLev() ? Ways::floors : Ways::heroes); }

// Screens. After a battle the main scene begins anew with them.

static void show(const Call<Ref<Node>()>& make, void (*open)(Ref<Node>) = pushScreen) {
  if (LTabBarController::shareLTabBarController()) return open(make());
  backTo(trialsTab, make);
}

void ZPushTowerManager::openBeginInterface() {
  revived_ = false;
  show([] { return screen("RPushTowerStartLayer"); }, [](Ref<Node> start) { openScreen(start); });
}
void ZPushTowerManager::openBasicBuffInterface() {
  show([] { return make<YPushTowerTodayAdditionView>(); });
}
void ZPushTowerManager::showFloors() {
  show([] { return make<YPushTowerStageInfoView>(); });
}
void ZPushTowerManager::showHeroes() {
  show([] { return make<WStartGamePTLayer>(); });
}

static Node* openOffers(const Model& run, bool sells) {
  notices::post("PTBattlePushTowerCloseAuto"); // the other one
  return put(stage().running(), make<RPushTowerShopPop>(run.offers, sells), {.z = over::battleShop.z});
}
void ZPushTowerManager::openShop() {
  if (model_->offers.empty()) return leaveShop();
  shop_ = openOffers(*model_, true);
}
// During a battle: what is bought at each shop while the tower goes on by itself. The battle may end meanwhile, and
// then has its own way.
void ZPushTowerManager::openBuffShopInterface() {
  model_->ask(Model::Offers, {}, false, {this, [this](int code) {
                                           auto* floors = TowerMode::running();
                                           if (code == 0 && floors && floors->isFighting()) openOffers(*model_, false);
                                         }});
}

// Battles.

void ZPushTowerManager::showFloor(BattleInitInfo& battle) const {
  auto floor = make<YPushTowerBattleInfo>();
  floor->setStageIndex(model_->getCurrentLevId());
  floor->setStarNum(model_->getTodayStar());
  floor->setStore1(model_->getLevsToShop() - 1);
  floor->setStore2(model_->getSecondShop() - 1);
  floor->setBanlance(model_->getLevsToReward() - 1);
  battle.setPushTowerBattleInfo(floor);
}

void ZPushTowerManager::enterBattle() {
  if (!model_->battle) return;
  showFloor(*model_->battle);
  BattleScene::replaceToBattleScene(model_->battle);
}
void ZPushTowerManager::bringEnemies() {
  auto* floors = TowerMode::running();
  if (!floors || !model_->battle) return enterBattle();
  showFloor(*model_->battle);
  floors->initNewEnemyArray(model_->battle);
}
void ZPushTowerManager::bringHeroes() {
  revived_ = false;
  auto* floors = TowerMode::running();
  if (!floors || !model_->battle) return enterBattle();
  showFloor(*model_->battle);
  floors->initNewSelfArray(model_->battle);
}

bool ZPushTowerManager::isAutomatic() const {
  auto* floors = TowerMode::running();
  return floors && floors->goesOnByItself();
}

void ZPushTowerManager::count() {
  shopped_ = rewarded_ = false;
  if (model_->stars == 0) return openBeginInterface();
  notices::post("PTBattleBalanceFinished", list({0, model_->stars}));
}

bool ZPushTowerManager::isAtTop() {
  if (model_->getCurrentLev() < config::num("Tower_MaxStage", {}, 1 << 30)) return false;
  alert("Z-400", {this, &ZPushTowerManager::openBeginInterface});
  return true;
}

void ZPushTowerManager::battleToNext() {
  if (!isAtTop()) go(model_->isTenthLev() && !isAutomatic() ? Ways::floors : Ways::nextFloor);
}
void ZPushTowerManager::battleToFormationInterface() {
  if (!isAtTop()) goUp();
}

// After a defeat. Heroes who have been paid for fight on, whatever he taps, until he has seen it.

void ZPushTowerManager::standUp() {
  revived_ = true;
  go(Ways::revived);
}
void ZPushTowerManager::askRevival() {
  const auto [currency, amount] = model_->price;
  if (amount == 0) return go(Ways::revival); // he has paid, and the answer was lost
  ::ask(words("Z-380", amount, words(currency == 1 ? "T-004" : "T-005")), {this, [this] { go(Ways::revival); }});
}
void ZPushTowerManager::cancelResurgence() {
  if (revived_) return go(Ways::revived);
  ::ask("Z-390", [] { notices::post("PTResurgenceHeroCancel"); });
}

static const systems::Hook clean(systems::Clean::Tower, ZPushTowerManager::destroy);
static const systems::Hook battles(systems::Launch::Entrance, ZPushTowerManager::serveBattles);
void ZPushTowerManager::serveBattles() {
  auto& tower = battleHooks.tower;
  tower.battleFinished = [](bool, const Fields& told) { getInstance()->go(Ways::result, told); };
  tower.battleFinishedToNextStep = [] { getInstance()->battleFinishedToNextStep(); };
  tower.battleToNext = [] { getInstance()->battleToNext(); };
  tower.reviveAllHero = [] { getInstance()->go(getInstance()->revived_ ? Ways::revived : Ways::priceOfRevival); };
  tower.cancelResurgence = [] { getInstance()->cancelResurgence(); };
  tower.battleToFormationInterface = [] { getInstance()->battleToFormationInterface(); };
  tower.openBuffShopInterface = [] { getInstance()->openBuffShopInterface(); };
}
