#pragma once
// What a feature hands over with the battle that the server has fought: its record, and the feature's own numbers.
//
//   if (auto battle = BattleInitInfo::read(answer, 1)) BattleScene::replaceToBattleScene(battle);
#include "network/fields.h"
#include "player/cards.h"
#include "player/rewards.h"

// The record tells its kind. Battles that are only seen again are a kind of their own, except those of a war.
enum tBattleGameType : int {
  SweepBattle = -4, // which nobody sees
  HomeDemoBattle,
  HeroDemoBattle,
  CampaignBattle = 0,
  BossBattle,
  TowerBattle,
  LadderBattle,
  ArenaBattle,
  ReplayBattle,
  FairylandBattle,
  FriendBattle,
  GuildBattle,
  WarBattle,
  WarTurnBattle,
  WarViewBattle,
};

// A battle that this device computes while it is shown, see battle/simulation.
class LiveBattle : public eng::Object {
public:
  virtual std::string goOn() = 0;                          // the next part of its record; "" after its end
  virtual std::vector<std::string> getEffects() const = 0; // of all skills that may be used
  virtual float timeLimit() const = 0;                     // seconds of each wave
  // A new player may be told something first. False when there is nothing to tell; otherwise it goes on with that call.
  enum Moment { OwnSideStands, AllStrikeOne };
  virtual bool teaches(Moment, eng::Call<void()> /*then*/) { return false; }
  virtual Fields settlement() = 0; // what the server is told of it,
  virtual void settled() {}        // and has booked
};

class BattleInitInfo : public eng::Object {
public:
  BattleInitInfo() = default;
  explicit BattleInitInfo(std::string record) : record(std::move(record)) {}
  // From an answer whose field says how long the record is that follows it, in pieces. None when that is not so.
  static eng::Ref<BattleInitInfo> read(const Fields& answer, int size);

  std::string record;
  std::vector<std::string> getPictures() const; // files that its skills show
  bool isExercise() const { return StageId_ / 100000 == 3; }

  PROP(eng::Ref<LiveBattle>, Live) // none for a battle that the server has fought
  PROP(int, BattleType)
  PROP(int, StageId)
  PROP(bool, IsPvpReplay)    // a stored battle, seen from the other side
  PROP(bool, IsMultiSWar)    // in a war: the player stands on the blue side
  PROP(bool, IsFriendReplay) // a battle with a friend, seen again
  PROP(bool, IsAvenge)       // the other one had begun; it ends where the mail about it lies
  PROP(bool, IsKFZReplay)    // a battle of a war, seen again
  PROP(int, MultiSWarCount, -1)
  // Of the arena.
  PROP(int, KillCount)
  PROP(std::vector<eng::Ref<YDropNode>>, DropArr)
  // Of a world boss.
  PROP(int, BossCount)
  PROP(int, BossSeq)
  PROP(float, bossHp) // 0 to 1
  PROP(float, AttackBossTimes)
  // Who and what goes along.
  PROP(eng::Ref<KCardInfoModel>, FriendCardInfoModel)
  PROP(eng::Ref<eng::Object>, EmployHeroInfoModel)
  PROP(eng::Ref<eng::Object>, PushTowerBattleInfo)
};
