#pragma once
// The battles of the tower: floor after floor on the same field, where those who have won walk on. What the player
// chooses after each goes to the hooks of the tower, which answers here:
//
//   if (auto* floors = TowerMode::running()) floors->initNewEnemyArray(nextFloor);
#include "battle/replay/mode.h"

class YPushTowerBattleInfo;
class YPushTowerBattleUI;

class TowerMode : public BattleMode {
public:
  static TowerMode* running(); // none outside of the tower

  // Another battle, which has its floor's YPushTowerBattleInfo: the next one, or the same with heroes who live again.
  void initNewEnemyArray(eng::Ref<BattleInitInfo> floor);
  void initNewSelfArray(eng::Ref<BattleInitInfo> floor);

  // The tower goes on by itself, and takes this one of each shop's offers. -1: the player decides.
  void setAutoPower(int offer);
  int getAutoPower() const { return offer_; }
  bool goesOnByItself() const {
    return offer_ >= 0 && step_ != GivenUp && !(step_ == Over && menu);
  }                                                   // not once defeated
  bool isFighting() const { return step_ == Fights; } // and not over yet

private:
  YPushTowerBattleUI* hud() const;
  YPushTowerBattleInfo& floor() const;
  bool isBossFloor() const;

  void showField(BattleFieldShow& field, const battle::InitEvent& opening, eng::Node* below, eng::Node*) override;
  eng::Ref<YBattleUI> createHud() override;
  void hudReady() override { setAutoPower(-1); }
  const char* timeLimit() const override { return "tower"; }

  bool bringsRed(int wave) const override { return wave == 0 || revived_ || gone_; }
  bool bringsBlue(int) const override { return !revived_; }
  void enter() override;
  bool hasBossWave() const override { return false; }
  void damaged(int) override {}
  void nextWave() override;

  void showBanner(bool win) override;
  void settle() override;
  void counted(const eng::Value& result);
  void choose(const eng::Value& reward);
  void givenUp();
  void eixtBalanceMenu(int menu, int button) override;
  void goOn(eng::Ref<BattleInitInfo> floor);

  void openAuto() override;
  void closeAuto() override { setAutoPower(-1); }
  void walkedBack() override;

  enum { Fights, Over, Counted, GivenUp } step_ = Fights;
  int offer_ = -1;
  bool revived_ = false, leaves_ = false, gone_ = false; // the heroes, for the formation screen
};
