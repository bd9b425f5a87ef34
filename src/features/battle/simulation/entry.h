#pragma once
// The ways into a battle that this device computes, and shows meanwhile with the scene of all other battles:
//
//   YGameScene::replaceToGameScene(setUp);
//
// No screen starts one yet: the battles that players see are the server's, by the server's rules.
#include "battle/simulation/show.h"
#include "engine/core/clock.h"

namespace YGameScene {

// In place of the running scene, once the pictures are there. Without seed, each battle is another one.
void replaceToGameScene(eng::Ref<YGameInitDataNode> setUp, unsigned seed = eng::rnd());
// Five well-known heroes against a boss and his guards, behind a curtain.
void replaceToBattleShowScene();
eng::Ref<YGameInitDataNode> getGameInfo(); // its set-up

// The running battle; none when it is not one of these.
BattleShow* running();
void battleGG(); // the player gives it up

// In the tower it goes on, once the player has chosen how: against the next floor, or with heroes who live again.
void initNewEnemyArray(const YGameInitDataNode& floor);
void initNewSelfArray(const YGameInitDataNode& heroes);

} // namespace YGameScene
