/*
 * Runs sweeps of one stage, from the first question to the result screen. mopUp asks for a single
 * sweep and repeateSweep for as many as the means allow; both pass maySweep and meet again in
 * skipBattle, which checks the diamonds and the start conditions before send. The number of sweeps
 * waits in count_ while the player answers, and ready_ keeps a second request from going out
 * before the first is answered. A good answer updates the progress and replaces the scene, and a
 * refusal makes the object ready again.
 */
#include "stages/mop_up.h"

#include "battle/view/balance_data.h"
#include "battle/view/sweep_animation.h"
#include "data/config.h"
#include "data/texts.h"
#include "engine/scene/stage.h"
#include "heroes/stage_progress.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/hooks.h"
#include "player/levels.h"
#include "player/teams.h"
#include "player/user.h"
#include "player/vigor.h"
#include "stages/boss_info.h"
#include "stages/purchases.h"
#include "stages/result.h"
#include "stages/stage_screen.h"
#include "team/refusals.h"
#include "team/room_for_drops.h"
#include "ui/alerts.h"
#include "ui/guide_hooks.h"
#include "ui/price.h"
#include "ui/prompt.h"

#include <algorithm>

using namespace eng;

static constexpr auto rules = "Config_of_QuickFighting";

// Without a configured level the limit is -1, which isOpen takes as closed to everyone.
LMopUpBattleObject::LMopUpBattleObject(Ref<KStageInfo> stage)
    : stage_(std::move(stage)), level_(config::num(rules, "limit_grade", -1)),
      stars_(config::num(rules, "limit_stars", 3)), fee_(config::num(rules, "money")) {}

bool LMopUpBattleObject::isOpen() const {
  return level_ >= 0 && KExpLevelSystem::shareKExpLevelSystem()->getLevel() >= level_;
}
void LMopUpBattleObject::promptLevel() const { LPromptBox::shareLPromptBox(level_); }

bool LMopUpBattleObject::hasStars() const {
  return StageProgress::shareStageProgress()->getStars(stage_->getStageSerialNum()) >= stars_;
}

// The alert about stars comes only when the level is high enough; a level that is too low gives a
// silent false.
bool LMopUpBattleObject::maySweep() const {
  if (isOpen() && !hasStars()) alert(words("B-088", stars_));
  return isOpen() && hasStars();
}

void LMopUpBattleObject::mopUp(LBossInfoLayer& screen) {
  if (maySweep()) screen.adjustStageInfo({this, [this] { joinBattle(); }});
}

void LMopUpBattleObject::repeateSweep() {
  constexpr int most = 10;
  if (!maySweep()) return;
  const int cost = stage_->getVigorCost(), vigour = KVigorSystem::shareKVigorSystem()->getVigor();
  // Vigour 25 at a cost of 6 is enough for 4 sweeps. A stage that costs nothing must not be
  // divided by, and counts as unlimited.
  const int byVigour = cost > 0 ? vigour / cost : ZTollGateSystem::unlimited;
  if (byVigour <= 0) return overlayScreen(screen("LBuyVig"));
  if (stageKind(stage_->getStageSerialNum()) == StageKind::Normal) {
    // Normal stages have no daily tries to respect, so only vigour and the cap count: 4 stays 4,
    // and 15 becomes 10.
    const int count = std::min(byVigour, most);
    askOnce(byVigour < most ? words("B-706", byVigour) : words("B-707", cost * most), count);
    return;
  }
  const int left = ZTollGateSystem::getInstance()->todayDemainderTimes(stage_->getStageSerialNum());
  const Call<void()> go{this, [=, this] { sweepElite(byVigour); }};
  // When vigour runs out before the tries do, the player is told so first, and the question about
  // the price follows once he agrees.
  if (byVigour < left) ask(words("B-703", byVigour), go);
  else go();
}

// The tries are counted again here, because a question may have stood open since repeateSweep.
// With vigour for 7, 5 tries left and diamonds for 3, wanted is 5 and the player is offered 3.
void LMopUpBattleObject::sweepElite(int byVigour) {
  constexpr int batch = 5;
  auto* purchases = ZTollGateSystem::getInstance();
  const int serial = stage_->getStageSerialNum(), left = purchases->todayDemainderTimes(serial);
  const int wanted = std::min(byVigour, left), payable = purchases->playCountWithPrepaid(serial);
  if (payable <= 0) return playerHooks.recharge("Stage_Prepaid_Shortage");
  // send reads this mark to tell the server whether diamonds may be spent, so it has to be set
  // before the sweep is confirmed.
  purchases->setIsCostCash(true);
  if (payable < wanted) return askOnce(words("B-702", payable), payable);
  const int price = purchases->needCashForBuy(serial, wanted), vigour = stage_->getVigorCost() * wanted;
  askOnce(byVigour < left || left == batch ? words("B-704", vigour, price, wanted)
                                           : words("B-705", wanted, vigour, price),
          wanted);
}

// About several sweeps, with all that they cost.
void LMopUpBattleObject::askOnce(const std::string& question, int count) {
  // The count is stored before the question, since skipBattle and send take no argument and read
  // it from here.
  count_ = count;
  const std::string fee = fee_ > 0 ? " " + words("X-056", fee_) : "";
  ask(question + fee, {this, [this] {
                         guideDid({33});
                         skipBattle();
                       }});
}

// Resets count_, which may still hold the number of an earlier repeated sweep. Without a fee there
// is nothing to confirm, and the sweep starts at once.
void LMopUpBattleObject::joinBattle() {
  count_ = 1;
  guideDid({33});
  if (fee_ < 1) return skipBattle();
  auto question = ask(words("B-090", fee_), {this, &LMopUpBattleObject::skipBattle});
  question->changeButtonSprite(0, "bg_alert_1-1.png", "bg_alert_1-2.png");
  question->changeButtonSprite(1, "bg_alert_2-1.png", "bg_alert_2-2.png");
}

void LMopUpBattleObject::skipBattle() {
  guideDid({34});
  if (diamondsSuffice(fee_, "Stage_Prepaid_Shortage") && jugeBeforeToStart(*stage_)) send();
}

void LMopUpBattleObject::send() {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  const auto& team = WHeroTeamManager::shareWHeroTeamManager()->getTeam(StageMode);
  // The team is checked before ready_ is taken, so a refusal here doesn't block the next attempt.
  if (WHeroTeamManager::getTeamLeaderShip(team) > user->getImperium()) return tellRefusal(TooHeavy);
  // From here on further calls do nothing until protocolCallback58 reports a failure. After a
  // success ready_ stays false, as the scene is replaced.
  if (!std::exchange(ready_, false)) return;
  const int serial = stage_->getStageSerialNum();
  // A normal stage is sent as unpaid even if the mark is still set from an elite one.
  const bool pays = stageKind(serial) != StageKind::Normal && ZTollGateSystem::getInstance()->getIsCostCash();
  auto* net = YNetManager::shareYNetManager();
  net->setCallBackTargetAndProtocolList(this, {{58, &LMopUpBattleObject::protocolCallback58}});
  net->sendDataAndTestTimeout(58, {serial, count_, int(pays)});
}

// An answer that can't be read as a sweep is handled like a refusal, so ready_ comes back in both
// cases.
void LMopUpBattleObject::protocolCallback58(bool failed, const Fields& answer) {
  const int code = answer.result(failed);
  auto won = code == 0 ? YBalanceDataNode::readSweep(answer) : nullptr;
  if (!won) {
    ready_ = true;
    return refused(code);
  }
  auto* progress = StageProgress::shareStageProgress();
  progress->setTollResStarLevel(answer.num(2));
  // The unlocked stages take one field each and push this value back: with two of them it is in
  // field 22.
  progress->getTollLuckInfoDic()[stage_->getStageSerialNum()].value =
      answer.num(20 + int(won->getUnlockStageNumber().size()));
  won->setStageName(stage_->getStageName());
  auto scene = make<Scene>();
  // The outcome is captured by value, so it lives through the animation until the result screen
  // takes it over.
  put(scene.get(), make<RSweepAnimation>(count_))->stopped = [won] {
    stage().replace(LTabBarController::goBackScene([won] { return make<GAccountUI>(won); }));
  };
  stage().replace(std::move(scene));
}

void LMopUpBattleObject::refused(int code) {
  enum { FewStars = 8, NoneLeft = 10 };
  if (code == FewStars) return void(alert(words("B-088", stars_)));
  if (code != NoneLeft) return tellRefusal(code);
  alert("B-036");
  // The server knows better than the local count, which is therefore set to its maximum before the
  // list of stages is reloaded.
  ZTollGateSystem::getInstance()->setNoMoreToBuy(stage_->getStageSerialNum());
  auto* main = LTabBarController::shareLTabBarController();
  if (auto* stages = as<LTollGateLayer>(main->getLayer(0))) stages->reloadData(true);
  main->goBackLayer();
}
