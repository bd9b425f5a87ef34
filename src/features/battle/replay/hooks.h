#pragma once
// What battles ask of the features that they belong to, which fill it at the start of the game. While nobody does, such
// a battle leads home. Where a question of theirs stays unanswered, they call BattleMode::unanswered().
#include "battle/replay/results.h"
#include "network/fields.h"

struct BattleHooks {
  // The tower; see TowerMode, which also takes what it brings.
  struct {
    eng::Call<void(bool won, const Fields& fields)> battleFinished; // then the notice "PTBattleBalanceFinished"
    eng::Call<void()> battleFinishedToNextStep;                     // then "PTBatlleFinishedToNextStep"
    eng::Call<void()> battleToNext;                                 // then initNewEnemyArray()
    eng::Call<void()> reviveAllHero;                                // then initNewSelfArray()
    eng::Call<void()> cancelResurgence;                             // then "PTResurgenceHeroCancel", if he means it
    eng::Call<void()> battleToFormationInterface, openBuffShopInterface;
  } tower;
  struct {
    eng::Call<void(bool won)> balanceAction; // settles a fight, and leads out; revenge from the mailbox changes nothing
  } ladder;
  struct {
    eng::Call<bool(int kills)> endsStreak; // whether there was one, which a defeat ends
  } arena;
  // Of a guild's war, all battles are shown one after another.
  struct {
    eng::Call<bool()> requstNextFight; // if there is one: then the notice "NGuildRefreshFightContinuNotify" with it
    eng::Call<void()> cleanFightData;  // nobody wants to see the others
    eng::Call<eng::Ref<WPvpIntegralResultInfo>()> result; // of the whole war
  } guild;
  // The war between servers.
  struct {
    eng::Call<void(bool won)> setFightWin;
    eng::Call<void(int count)> request435; // settles a battle of the first days, and leads out
    eng::Call<void(int way)> goBackFight;  // leads out of a battle of the last days
  } war;
};
inline BattleHooks battleHooks;
