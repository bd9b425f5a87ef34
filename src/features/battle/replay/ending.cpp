// The end of a battle: scores, the banner, and the way to the settlement.
#include "battle/field/formation.h"
#include "battle/replay/controller.h"
#include "network/manager.h"
#include "platform/platform_service.h"
#include "ui/alerts.h"

using namespace eng;

void BattleLawController::executeFinishedEvent(const battle::FinishedEvent& event) {
  showing_ = false; // nothing is read any more
  // The first hero's battle, of a player who is not known to any server yet.
  auto* net = YNetManager::shareYNetManager();
  if (net->getSataSimulationMode()) {
    alert("A-391", [net] {
      net->setSataSimulationMode(false);
      VJPlatformService::sharedVJPlatformService()->logoutToEntrance();
    });
    return;
  }
  isWin_ = event.result();
  if (event.has_star()) starCount_ = event.star();
  if (event.has_star() && event.has_star_score() && starCount_ > 0) starScore_ = event.star_score();
  if (event.has_total_score()) totalScore_ = event.total_score();
  mode_->finished(event);
}

void BattleLawController::balanceAction(bool win) {
  isWin_ = win;
  canSpeedUpBalance_ = getBattleType() == CampaignBattle;
  mode_->showBanner(win);
  if (canSpeedUpBalance_) resetBattleSpeed();
}

void BattleLawController::sendBalanceData() {
  if (std::exchange(canSpeedUpBalance_, false)) resetBattleSpeed(); // what follows is there to be read
  ended_ = true;
  if (!std::exchange(balanceSent_, true)) mode_->settle();
}

void BattleLawController::settleFurther() { ended_ = balanceSent_ = false; }

void BattleLawController::settleOnTouch(const char* why) {
  ended_ = true;
  balanceSent_ = false;
  hud_->askForTap(why);
}

void BattleLawController::viewBeTouch() {
  if (ended_) sendBalanceData();
}

void BattleLawController::pvpJumpAction() {
  if (hud_) hud_->holdJumpButton();
  mode_->jump();
}

// Scores

void BattleLawController::setScore(int score) {
  battleScore_ = score;
  if (hud_ && hud_->getScoreAtlas()) hud_->setScore(score);
}

void BattleLawController::addBattleScore(int damage) {
  battleScore_ += damage;
  if (hud_) hud_->showScoreLabel(damage);
}

// Each card that has survived gives something, one after another.
void BattleLawController::addSurplustCardScore(const google::protobuf::RepeatedPtrField<battle::Record>& records) {
  hud_->scoreAction(battleScore_);
  float time = 1;
  for (auto& record : records) {
    if (red_)
      red_->after(time, [side = red_, id = record.id(), score = record.score()] {
        if (auto* card = side->getCardNodeById(id)) card->addSurplusBloodAndMana(score);
      });
    time += .6f;
  }
  after(time + .6f, {this, [this] { balanceAction(isWin_); }});
}

void BattleLawController::addRateStar() {
  if (starsShown_++ == 0) starStep_ = starCount_ > 0 ? (starScore_ - battleScore_) / starCount_ : 0;
  setScore(starsShown_ < starCount_ ? battleScore_ + starStep_ : starScore_);
}
