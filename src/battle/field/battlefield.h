#pragma once
// The ground under a battle: the picture of a map, which moves on from wave to wave, or the endless strip of a tower.
#include "engine/draw/sprite.h"

class BattleFieldShow : public eng::Layer {
public:
  void setDelegate(eng::Call<void()> moveFinished) { moveFinished_ = std::move(moveFinished); } // after moves and stops

  // Adds the ground below the formations, and what flies over them above. With fewer waves than three it begins higher.
  void showBattleScene(int mapId, eng::Node* backgroundParent, eng::Node* effectParent, int waveCount);
  void moveAction(float delay, float duration); // to the next wave

  void showPushTowerBattleScene(bool bossFloor, int mapId); // its owner adds it
  void movePtBattle();
  void moveToBossPtBattle(); // until the boss's floor is reached
  void stopPtBattle(bool notify);

  // Banners over everything: off to the next wave, and the boss comes.
  void moveAnimation(float delay, float duration);
  void bossShowAnimation(float delay, float duration);

private:
  eng::Call<void()> moveFinished_;
};
