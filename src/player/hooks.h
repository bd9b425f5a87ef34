#pragma once
// What the player's models need from the screens above them, which fill it at the start of the game.
#include "engine/core/call.h"
#include "network/fields.h"

class KRewardItemInfoModel;
class YDropNode;

struct PlayerHooks {
  eng::Call<void()> homeMenu;                                   // goes there
  eng::Call<void(const char* reason)> recharge;                 // offers diamonds; the reason is for statistics
  eng::Call<void(int state)> guide;                             // shows a hint, unless one is shown already
  eng::Call<void(const Fields& rewards)> kingReward;            // what every player of the server has won, groups of 4
  eng::Call<void(const Fields& rewards)> awards;                // shows what the player has won, groups of 4
  eng::Call<void(YDropNode& reward, const char* title)> gained; // shows one thing
  eng::Call<void(int change)> guildContribution;
  // Pop-ups that describe a reward.
  eng::Call<void(int serial)> cardDetail;
  eng::Call<void(int serial)> equipDetail;
  eng::Call<void(KRewardItemInfoModel&)> propDetail;
};
inline PlayerHooks playerHooks;
