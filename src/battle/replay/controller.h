#pragma once
// Shows a battle by its record: reads one event after another, each when the one before it has been shown. Nothing is
// reckoned here. What depends on the kind of battle lies in its mode, see mode.h.
#include "battle/replay/mode.h"
#include "battle/replay/set_up.h"
#include "engine/scene/node.h"

class BattleArrayNode;
class BattleCardNode;
class BattleFieldShow;
class BattleScene;
class YBattleUI;

class BattleLawController : public eng::Node {
public:
  explicit BattleLawController(eng::Ref<BattleInitInfo> battle);
  ~BattleLawController() override;
  static BattleLawController* getInstance(); // of the latest battle; none when it is over

  BattleInitInfo* getBattleInitInfo() const { return info_.get(); }
  BattleScene* getBattleScene() const;                   // none while it is not on stage
  YBattleUI* getBattleUI() const { return hud_; }        // none before the first event
  eng::Node* getUiShowLayer() const { return uiLayer_; } // holds the HUD, and figures that rise above the formations
  BattleFieldShow* getBattleFieldShow() const { return field_; }
  BattleArrayNode* getSelfArrayNode() const { return red_; } // none before the first wave
  BattleArrayNode* getEnemyArrayNode() const { return blue_; }
  BattleCardNode* getBattleCardNode(int color, const std::string& id) const; // none when it is not on the field

  // The shows of the record's events report here. Each event ends with one of these, after which the next is read.
  void startInitBattleAndPlay();
  void parseNextMessage();
  void changeFormationFinished(); // one card has its new place
  void selfShowFinishedNotify();  // the own side has come in
  void enemyShowFinishedNotify();
  void selfReviveFinishedNotify();
  void gotoEmbattleFinishedNotify();

  // Scores.
  void addDamageScore(int damage);
  void addCardScore(int score);
  void addRateStar();
  void addVipScore();

  // The HUD's buttons and touches.
  void setBattleSpeed(int level); // 1 to 4
  void resetBattleSpeed();
  void viewBeTouch();
  void pvpJumpAction();
  void openAutoPushTower();
  void concelAutoPushTower();
  bool getCanSpeedUpBalance() const { return canSpeedUpBalance_; } // while a campaign battle's end is shown

  void sendBalanceData(); // asks for what the battle has brought

private:
  eng::Ref<BattleInitInfo> info_;
  eng::Ref<BattleMode> mode_;
  eng::Node* uiLayer_;
  BattleArrayNode *red_ = nullptr, *blue_ = nullptr;
  YBattleUI* hud_ = nullptr;
  BattleFieldShow* field_ = nullptr;
  bool canSpeedUpBalance_ = false;
};
