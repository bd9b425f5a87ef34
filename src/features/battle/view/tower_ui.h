#pragma once
#include "battle/view/battle_ui.h"
#include "support/property.h"

// A floor of the tower, and what waits on those above it. Places are counted from this floor on.
class YPushTowerBattleInfo : public eng::Object {
public:
  PROP(int, StageIndex) // the floor's number
  PROP(int, StarNum)    // won today
  PROP(int, Store1)     // shops
  PROP(int, Store2)
  PROP(int, Banlance) // rewards
};

// The HUD of the tower: the floor, the stars of the day, and a strip with the next floors.
class YPushTowerBattleUI : public YBattleUI {
public:
  static eng::Ref<YPushTowerBattleUI> create() { return eng::make<YPushTowerBattleUI>(); }
  void setStageGoal(eng::Ref<YPushTowerBattleInfo> floor); // the first one before initUI()
  void starMovePross(float pointerTime, float stripTime);  // the strip goes on to the floor that was set last
  void balanceAnimation(bool win, int stars);              // the end of a floor; the battle stays dark after it
  void cleanBanlance();                                    // light again

  void onEnter() override;

private:
  void addTitle();
  void addMarkers();
  eng::Ref<eng::Sprite> marker(int place) const;
  void moveStrip(float seconds);
  eng::Node* darken();
  void settle();
  void addStar();

  eng::Ref<YPushTowerBattleInfo> floor_;
  eng::Digits *number_ = nullptr, *stars_ = nullptr;
  eng::Node *before_ = nullptr, *behind_ = nullptr; // words around the number
  eng::Node *star_ = nullptr, *pointer_ = nullptr;
  eng::Weak<eng::Node> strip_, result_;
  float music_ = 1; // its volume before the end of the floor
};
