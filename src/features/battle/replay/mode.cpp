/*
 * Finds the mode for a kind of battle and gives the default course that the kinds override in
 * part. A wave passes through enter(), selfShown() and enemyShown(), skipping the entrance of a
 * side that already has cards, and then the record is read on. At the end finished() hands the
 * result to the controller, which calls back for the banner and later for settle(). A mode that
 * asks the server there uses request(), and hear() sorts the answer into settled, to be asked
 * again, or refused.
 */
#include "battle/replay/mode.h"

#include "battle/field/battlefield.h"
#include "battle/field/formation.h"
#include "battle/replay/controller.h"
#include "battle/replay/scene.h"
#include "engine/core/clock.h"
#include "engine/scene/stage.h"
#include "network/manager.h"
#include "ui/alerts.h"
#include "ui/over_scene.h"

using namespace eng;

std::map<int, std::function<Ref<BattleMode>()>>& BattleMode::rows() {
  // Local to the function, so that it exists before the first Row uses it, in whatever order the
  // files set up their globals.
  static std::map<int, std::function<Ref<BattleMode>()>> all;
  return all;
}

Ref<BattleMode> BattleMode::of(int type, BattleLawController* battle) {
  const auto row = rows().find(type);
  if (row == rows().end()) return nullptr;
  auto mode = row->second();
  // Set only after construction, so the constructor of a mode must not use battle or about().
  mode->battle = battle;
  return mode;
}

BattleInitInfo& BattleMode::about() const { return *battle->getBattleInitInfo(); }

void BattleMode::showField(BattleFieldShow& field, const battle::InitEvent&, Node* below, Node* above) {
  field.showBattleScene(301, below, above, 3);
}

Ref<YBattleUI> BattleMode::createHud() {
  auto hud = YBattleUI::create();
  hud->hideCounters = hud->hideScore = true;
  return hud;
}

// Waves

static void comeIn(BattleArrayNode* side) {
  side->createArray();
  side->after(1, [side] { side->cardAppearAction(); });
}

// Those who have cards stand there since an earlier wave.
void BattleMode::enter() {
  auto *red = battle->getSelfArrayNode(), *blue = battle->getEnemyArrayNode();
  // Red is not always the player's side: in a mirrored war it carries isEnemy, and then blue is
  // the own one.
  auto* own = red->getArrayInfo().isEnemy ? blue : red;
  own->count() ? selfShown() : comeIn(own);
}
void BattleMode::selfShown() {
  auto *red = battle->getSelfArrayNode(), *blue = battle->getEnemyArrayNode();
  auto* enemy = red->getArrayInfo().isEnemy ? red : blue;
  enemy->count() ? enemyShown() : comeIn(enemy);
}
void BattleMode::enemyShown() { battle->parseNextMessage(); }
void BattleMode::damaged(int damage) { battle->addBattleScore(damage); }
void BattleMode::nextWave() { battle->parseNextMessage(); }

// The end

void BattleMode::finished(const battle::FinishedEvent& event) { battle->balanceAction(event.result()); }
void BattleMode::cutShort() { battle->balanceAction(false); }

void BattleMode::finishWithSurvivors(const battle::FinishedEvent& event) {
  // Both ways reach balanceAction() once. With survivors it comes after the last card: for three
  // of them, 1 + 3 * 0.6 + 0.6 = 3.4 seconds later.
  if (event.result() && !about().isExercise()) battle->addSurplustCardScore(event.record());
  else battle->balanceAction(event.result() != about().getIsFriendReplay());
}

void BattleMode::showBanner(bool win) { showBanner(win, YBattleUI::NoStars); }
void BattleMode::showBanner(bool win, int mode, int kills) {
  auto* hud = battle->getBattleUI();
  hud->addLayer();
  hud->balanceAnimation(win, mode, kills);
}

void BattleMode::openMenu(tBalanceMenuType type, int level) {
  if (menu) menu->remove();
  battle->getBattleUI()->exitAlertOpen = true; // the menu leads out, and no longer the back key
  auto opened = KBalanceMenu::create(battle->getBattleScore(), level, type);
  opened->setDelegate(this);
  opened->hiddenShade = battle->getBattleUI()->getDimLayer();
  menu = put(stage().running(), opened, {.z = over::battleMenu.z});
}

void BattleMode::settle() { BattleScene::leave(); }
void BattleMode::jump() { BattleScene::replaceToReplay(); }

int BattleMode::now() { return int(nowMs()); }

Fields BattleMode::told(const Fields& usual) const {
  return about().getLive() ? about().getLive()->settlement() : usual;
}

void BattleMode::request(int command, const Fields& fields) {
  unanswered_ = false;
  auto* net = YNetManager::shareYNetManager();
  // The listener is set before sending, so that the answer finds it.
  net->setCallBackTargetAndProtocolList(this, {{command, &BattleMode::hear}});
  net->sendDataAndTestTimeout(command, fields);
}

void BattleMode::hear(bool failed, const Fields& answer) {
  battle->getBattleUI()->stopAsking();
  const int code = answer.result(failed);
  // The order matters: a failed answer never reaches settled(), whose false then means different
  // things. With code 0 the answer was too short and can be asked for again; with any other code
  // the server has refused.
  if (code != Fields::failed && settled(code, answer)) {
    if (about().getLive()) about().getLive()->settled();
  } else if (code == 0 || code == Fields::failed) { // it was lost, or cut short: the server tells it again
    unanswered_ = true;
    unanswered();
  } else {
    alert(refusal(), [] { BattleScene::leave(); });
  }
}

void BattleMode::unanswered() {
  auto* battle = BattleLawController::getInstance();
  // settleOnTouch() clears balanceSent_, without which the next touch would no longer reach
  // settle().
  if (battle && battle->getMode() && !battle->getMode()->menu) battle->settleOnTouch("X-054");
}

// A touch can still ask, in case this stays unanswered, too.
void BattleMode::lineIsBack() {
  // Calls settle() directly and not through sendBalanceData(), so balanceSent_ stays as it is.
  if (unanswered_) settle();
}

// A battle that was fought before, as its loser sees it.

namespace {

// No banner and no request here: the end waits for a tap, which comes through the controller to
// settle() and from there back to the replays.
class ReplayMode : public BattleMode {
  void hudReady() override {
    battle->getBattleUI()->addJumpMenu();
    battle->getBattleUI()->addRecMenu();
  }
  void finished(const battle::FinishedEvent& event) override {
    battle->getBattleUI()->addLayer();
    // The result is turned round for the defender: a record that was won passes false.
    battle->getBattleUI()->defenseAnimation(!event.result());
    battle->settleOnTouch("B-371");
  }
  void settle() override { jump(); }
};
const BattleMode::Row<ReplayMode> replay(ReplayBattle);

} // namespace
