/*
 * Runs the tower's floors one after another on a single field, with step_ telling how far the end
 * of a floor has come. A finished floor goes from showBanner to settle, which reports it to the
 * tower; the tower's notices then lead through counted and choose to the menu, whose buttons call
 * the tower's hooks. The tower answers with initNewEnemyArray or initNewSelfArray, and goOn sets
 * step_ back to Fights. A defeat stops at its own menu first and is reported only after the player
 * gives up.
 */
#include "battle/replay/tower.h"

#include "battle/field/battlefield.h"
#include "battle/field/formation.h"
#include "battle/replay/controller.h"
#include "battle/replay/scene.h"
#include "battle/view/tower_ui.h"
#include "engine/io/notices.h"

using namespace eng;

static const BattleMode::Row<TowerMode> row(TowerBattle);

TowerMode* TowerMode::running() {
  auto* battle = BattleLawController::getInstance();
  return battle ? as<TowerMode>(battle->getMode()) : nullptr;
}

YPushTowerBattleUI* TowerMode::hud() const { return static_cast<YPushTowerBattleUI*>(battle->getBattleUI()); }

YPushTowerBattleInfo& TowerMode::floor() const {
  // A battle that brings no floor info, or one of another type, gets a fresh one, so callers can
  // use the reference without a check.
  if (!as<YPushTowerBattleInfo>(about().getPushTowerBattleInfo()))
    about().setPushTowerBattleInfo(make<YPushTowerBattleInfo>());
  return *as<YPushTowerBattleInfo>(about().getPushTowerBattleInfo());
}
bool TowerMode::isBossFloor() const { return floor().getStageIndex() % 10 == 0; }

void TowerMode::showField(BattleFieldShow& field, const battle::InitEvent& opening, Node*, Node*) {
  field.showPushTowerBattleScene(isBossFloor(), opening.map_id() == 2 ? 2 : 1);
}

Ref<YBattleUI> TowerMode::createHud() {
  auto hud = YPushTowerBattleUI::create();
  hud->hideScore = true;
  hud->setStageGoal(&floor());
  return hud;
}

void TowerMode::enter() {
  auto* side = battle->getSelfArrayNode();
  side->cardStopAction();
  battle->getBattleFieldShow()->stopPtBattle(false);
  gone_ = false;
  // Reading revived_ also clears it: the heroes are rebuilt here once, and from then on bringsBlue
  // answers true again.
  if (!std::exchange(revived_, false)) return BattleMode::enter();
  side->createArray();
  side->reviveShowAnimation();
}

// The field moves on until the next enemy stands there.
void TowerMode::nextWave() {
  if (auto* side = battle->getSelfArrayNode()) {
    side->cardMoveAction();
    side->unboundAllaction();
  }
  battle->getBattleFieldShow()->movePtBattle();
  battle->parseNextMessage();
}

// The end of a floor

void TowerMode::showBanner(bool) {
  step_ = Over;
  battle->after(2, {battle, &BattleLawController::sendBalanceData});
}

void TowerMode::settle() {
  const auto& tower = battleHooks.tower;
  if (!tower.battleFinished) return BattleScene::leave();
  // Over with a defeat opens the menu; after givenUp the same defeat passes this line and is
  // reported.
  if (step_ == Over && !battle->getIsWin()) return openMenu(LostTower);
  if (step_ == Counted) {
    // Listening starts before the hook is called, so a tower that answers at once is still heard.
    notices::once(this, "PTBatlleFinishedToNextStep", &TowerMode::choose);
    return tower.battleFinishedToNextStep();
  }
  notices::once(this, "PTBattleBalanceFinished", &TowerMode::counted);
  tower.battleFinished(battle->getIsWin(), told({now()}));
}

void TowerMode::counted(const Value& result) { // the code, and the stars
  auto* list = result.list();
  // On a failed answer step_ stays as it is, so another settle reports the floor again.
  if (!list || list->number(0) != 0) return;
  step_ = Counted;
  battle->settleFurther();
  hud()->balanceAnimation(battle->getIsWin(), list->number(1));
}

void TowerMode::choose(const Value& reward) {
  // With an offer set, no menu opens and the way on is taken as if its button were pressed.
  if (offer_ >= 0) return eixtBalanceMenu(PassedFloor, ContinueButton);
  openMenu(isBossFloor() ? PassedTenthFloor : PassedFloor);
  menu->towerFloor = floor().getStageIndex();
  if (auto* shown = reward.as<Node>()) menu->add(shown, 0, KBalanceMenu::RewardsTag); // where the tower has placed it
}

void TowerMode::givenUp() {
  step_ = GivenUp;
  if (menu) menu->remove();
  battle->settleFurther();
  battle->sendBalanceData();
}

void TowerMode::eixtBalanceMenu(int, int button) {
  const auto& tower = battleHooks.tower;
  switch (button) {
  case ContinueButton: return tower.battleToNext();
  case ReliveButton: return tower.reviveAllHero();
  case ExitButton: notices::once(this, "PTResurgenceHeroCancel", &TowerMode::givenUp); return tower.cancelResurgence();
  case EmbattleButton:
    // A second press does nothing until walkedBack clears leaves_.
    if (std::exchange(leaves_, true)) return;
    battle->resetBattleSpeed();
    battle->getBattleFieldShow()->stopPtBattle(false);
    auto* side = battle->getSelfArrayNode();
    if (!side) return walkedBack();
    side->cardStopAction();
    side->after(.8f, {side, &BattleArrayNode::gotoEmbattle});
  }
}

void TowerMode::walkedBack() {
  leaves_ = false;
  // Makes bringsRed answer true for the next battle, until enter clears it.
  gone_ = true;
  battleHooks.tower.battleToFormationInterface();
}

// The next battle

void TowerMode::goOn(Ref<BattleInitInfo> floor) {
  step_ = Fights;
  if (menu) menu->remove();
  hud()->exitAlertOpen = false;
  hud()->cleanBanlance();
  battle->initBattleSpeed(); // the way to the line-up has set it back
  battle->goOnWith(std::move(floor));
}

void TowerMode::initNewEnemyArray(Ref<BattleInitInfo> floor) {
  goOn(std::move(floor));
  // Must follow goOn, since floor() reads the battle in hand; the parameter of that name hides the
  // method.
  hud()->setStageGoal(&this->floor());
  hud()->starMovePross(1, 1.2f);
  auto* field = battle->getBattleFieldShow();
  isBossFloor() ? field->moveToBossPtBattle() : field->stopPtBattle(true);
}

void TowerMode::initNewSelfArray(Ref<BattleInitInfo> floor) {
  // Set before goOn, as bringsRed, bringsBlue and enter go by it.
  revived_ = true;
  goOn(std::move(floor));
  battle->parseNextMessage();
}

// By itself

void TowerMode::setAutoPower(int offer) {
  offer_ = offer;
  hud()->setAutoPushTower(offer >= 0);
}

void TowerMode::openAuto() {
  if (step_ != Fights) return;
  notices::post("PTBattlePushTowerCloseAuto");
  battleHooks.tower.openBuffShopInterface();
}
