#pragma once
// The ground under a battle: the picture of a map, which moves on from wave to wave, or the endless strip of a tower.
#include "engine/draw/sprite.h"

class BattleFieldShow : public eng::Layer {
public:
  void setDelegate(eng::Call<void()> moveFinished) { moveFinished_ = std::move(moveFinished); } // after moves and stops

  // Adds the ground below the formations, and what flies over them above. With fewer waves than three it begins higher.
  void showBattleScene(int mapId, eng::Node* backgroundParent, eng::Node* effectParent, int waveCount);
  void moveActionNow(); // one wave further
  void moveAction(float delay, float duration);

  void showPushTowerBattleScene(bool bossFloor, int mapId); // its owner adds it
  void movePtBattle() { scroll(false); }
  void moveToBossPtBattle() { scroll(true); } // until the boss's floor is reached
  void stopPtBattle(bool notify);

  // Banners over everything: off to the next wave, and the boss comes.
  void moveAnimation(float delay, float duration);
  void bossShowAnimation(float delay, float duration);

  void update(float dt) override;

private:
  void addEffect(int mapId);
  eng::Vec waveStep() const;
  eng::Node* banner(float seconds);

  void scroll(bool toBoss);
  void fillStrip(bool withBoss);
  float topOf(const eng::Node& floor) const;

  eng::Call<void()> moveFinished_;
  eng::Node* ground_ = nullptr;
  eng::Weak<eng::Node> sky_; // moves along above the formations

  eng::Node* strip_ = nullptr; // of tower floors
  eng::Ref<eng::Frame> floor_, bossFloor_;
  eng::Weak<eng::Node> boss_; // his floor, while it is on the strip
  bool toBoss_ = false;
};

using YBattleFieldShow = BattleFieldShow; // under battles that this device computes itself
