#pragma once
// What battles other than those on maps have brought, for the screens that show it over the main scene.
#include "player/boss_report.h" // given to "ZWorldBossBattleResultView"

// Given to "WPvpIntegralAccountUI".
class WPvpIntegralResultInfo : public eng::Object {
  PROP(int, CurScore)
  PROP(int, CurFriendScore)
  PROP(int, Fearless)
  PROP(std::vector<eng::Ref<YDropNode>>, dropArr)
};

// Given to "PFriendAccountUi".
class PFriendAccountBalanceDataNode : public eng::Object {
  PROP(bool, IsWin)
  PROP(std::string, UserId) // the opponent's
  PROP(int, LootCion)
  PROP(bool, IsFriendAvenge) // a revenge, which leads back to the mailbox
};
