#pragma once
// What a battle of the campaign or the fairyland brought, and how it changed the player.
#include "player/cards.h"
#include "player/rewards.h"

class YBalanceDataNode : public eng::Object {
public:
  static eng::Ref<YBalanceDataNode> create() { return eng::make<YBalanceDataNode>(); }
  // From the answers to 56 or a sweep, and to 410; none when the answer is too short. They also raise the player's
  // limit of friends. The stage's name, the victory and the helpers are the caller's to fill in.
  static eng::Ref<YBalanceDataNode> readStage(const Fields& answer);
  static eng::Ref<YBalanceDataNode> readSweep(const Fields& answer); // a victory, with equal drops as one
  static eng::Ref<YBalanceDataNode> readFairyland(const Fields& answer);

  PROP(int, IsRevive)
  PROP(int, Coin)
  PROP(int, Exp)
  PROP(float, CoinTime) // factor, without the share of the messenger's VIPs
  PROP(float, ExpTime)
  PROP(float, CoinXKVipTime)
  PROP(int, ConsumeVigour)
  PROP(int, CurrentCoin)
  PROP(int, OldLevel)
  PROP(int, NewLevel)
  PROP(int, OldFriendCountLimit)
  // Totals over the whole game.
  PROP(int, OldCurrentExp)
  PROP(int, OldThisLevelExp)
  PROP(int, OldNextLevelExp)
  PROP(int, CurrentExp)
  PROP(int, ThisLevelExp, 1)
  PROP(int, NextLevelExp)
  PROP(int, RestoreVigour)
  PROP(int, AddLeadership)
  PROP(int, OldLeadership)
  PROP(int, addFriendCountLimit)
  PROP(int, addHeroCountLimit)
  PROP(int, addEquipCountLimit)
  PROP(int, SurplusAttackTime)
  PROP(std::vector<int>, UnlockStageNumber) // serials
  PROP(std::vector<eng::Ref<YDropNode>>, dropArr)
  PROP(std::string, StageName)
  PROP(bool, IsWin)
  PROP(eng::Ref<KCardInfoModel>, FriendCardInfoModel) // the friend's hero that helped
  PROP(eng::Ref<eng::Object>, EmployHeroInfoModel)    // the hired one
  PROP(int, LuckyValueAdded)
  PROP(int, CritValue)
  PROP(int, AdventureState, -1) // 0 to 3 after a battle of the fairyland

private:
  void readPlayer(const Fields& answer, int from);
  void readCoinFactor(float factor);
  void readDrops(const Fields& answer, int from);
};
