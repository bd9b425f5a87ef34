#pragma once
// Shows a battle by its record: reads one event after another, each when the one before it has been shown. Nothing is
// reckoned here. What depends on the kind of battle lies in its mode, see mode.h.
#include "battle/field/law.h"
#include "battle/record/battle.pb.h"
#include "battle/replay/hooks.h"
#include "battle/replay/mode.h"
#include "battle/replay/set_up.h"
#include "battle/view/battle_clock.h"
#include "battle/view/battle_ui.h"

class BattleArrayNode;
class BattleFieldShow;

class BattleLawController : public eng::Node, public BattleLaw, public BattleHost, public YGameTimeManagerDelegate {
public:
  explicit BattleLawController(eng::Ref<BattleInitInfo> battle);
  ~BattleLawController() override;
  static BattleLawController* getInstance(); // of the latest battle; none when it is over

  BattleInitInfo* getBattleInitInfo() const { return info_.get(); }
  BattleMode* getMode() const { return mode_.get(); } // none before the first event
  BattleFieldShow* getBattleFieldShow() const { return field_; }
  BattleArrayNode* getSelfArrayNode() const { return red_; } // none before the first wave, like the other one
  BattleArrayNode* getEnemyArrayNode() const { return blue_; }
  BattleArrayNode* getArrayNode(int color) const { return color == 0 ? red_ : blue_; }
  YBattleUI* getBattleUI() const override { return hud_; }
  eng::Node* getUiShowLayer() const override { return uiLayer_; }
  BattleCardNode* getBattleCardNode(int color, const std::string& id) const override;

  // Reading. The show of each event ends with a report of who has shown it, and the first report reads on.
  void startInitBattleAndPlay();
  // Another record on the same field, from its first wave on; parseNextMessage() then reads it.
  void goOnWith(eng::Ref<BattleInitInfo> battle);
  void parseNextMessage() override;
  void changeFormationFinished() override;
  void selfShowFinishedNotify() override {
    teach(LiveBattle::OwnSideStands, {this, [this] { mode_->selfShown(); }});
  }
  void enemyShowFinishedNotify() override { mode_->enemyShown(); }
  void selfReviveFinishedNotify() override { parseNextMessage(); }
  void gotoEmbattleFinishedNotify() override { mode_->walkedBack(); }

  // The end.
  bool getIsWin() const { return isWin_; }
  void setIsWin(bool win) { isWin_ = win; } // where the server says otherwise
  int getStarCount() const { return starCount_; }
  int getBattleScore() const { return battleScore_; }
  void balanceAction(bool win);        // shows the banner, which then asks for the settlement
  void sendBalanceData() override;     // asks for it, once
  void settleFurther();                // another step of it waits for sendBalanceData()
  void settleOnTouch(const char* why); // the next touch asks for it, or asks again; the player reads so
  void pvpJumpAction() override;
  void viewBeTouch() override;

  // Scores.
  void addSurplustCardScore(const google::protobuf::RepeatedPtrField<battle::Record>& records); // then the banner
  void addDamageScore(int damage) override { mode_->damaged(damage); }
  void addCardScore(int score) override { setScore(battleScore_ + score); }
  void addBattleScore(int damage);
  void addRateStar() override;
  void addVipScore() override { setScore(totalScore_); }
  bool endsStreak(int kills) override { return battleHooks.arena.endsStreak(kills); }

  // All that changes the speed comes here.
  void initBattleSpeed(); // as the player has chosen
  void setBattleSpeed(int level) override;
  void resetBattleSpeed() { setSpeed(1); }
  void halveSpeed(bool on) override;
  void hurryOn() override;
  int getBattleType() const override { return info_->getBattleType(); }
  void openAutoPushTower() override { mode_->openAuto(); }
  void concelAutoPushTower() override { mode_->closeAuto(); }

  void refreshTime() { clock_->refreshTime(); }
  void timeChange(int minutes, int seconds) override;
  void timeOver() override {} // the record decides the end
  void update(float dt) override;
  void onEnter() override;

private:
  friend struct Shows;
  void parseBuffer();
  void executeInitEvent(const battle::InitEvent& event);
  void executeRoundEvent(const battle::RoundEvent& event);
  void executeMoveEvent(const battle::MoveEvent& event);
  void executeTurnEvent(const battle::TurnEvent& event);
  void showTurn(const battle::TurnEvent& event);
  void teach(LiveBattle::Moment moment, eng::Call<void()> then);
  void executeUnboundEvent(const battle::UnboundEvent& event);
  void executeRetransformBody(const battle::RetransformBody& event);
  void executeCampChangedEvent(const battle::CampChangedEvent& event);
  void executeNextRoundEvent(const battle::NextRoundEvent& event);
  void executeFinishedEvent(const battle::FinishedEvent& event);
  void moveFinishedNotify(); // the battlefield has moved on

  BattleArrayNode* timedSide() const; // whose heads run along the time bar
  void setScore(int score);
  void setSpeed(float speed);

  eng::Ref<BattleInitInfo> info_;
  eng::Ref<BattleMode> mode_;
  std::string_view rest_; // of the record
  bool showing_ = false;  // an event, whose end reads on

  eng::Node *fieldLayer_, *armyLayer_, *effectLayer_, *uiLayer_;
  YGameTimeManager* clock_;
  BattleFieldShow* field_ = nullptr;
  YBattleUI* hud_ = nullptr;
  BattleArrayNode *red_ = nullptr, *blue_ = nullptr;
  int waves_ = 0, formationChanges_ = 0;
  float moveLeft_ = 0, moveLength_ = 0; // seconds of the time bars' run

  float speed_ = 1;
  bool halved_ = false;
  bool isWin_ = false, ended_ = false, balanceSent_ = false, canSpeedUpBalance_ = false;
  int battleScore_ = 0, totalScore_ = 0;
  int starCount_ = 3, starScore_ = 0, starsShown_ = 0, starStep_ = 0;
};
