#pragma once
// The stages of the campaign, and what their bosses drop.
#include "data/table.h"

class KStageInfo : public eng::Object {
  CELL(0, int, StageSerialNum)
  CELL(1, std::string, StageName)
  CELL(2, int, StageType)
  CELL(3, int, LockStageQualification) // the stage that must be won first
  CELL(4, int, LockLevelQualification) // the player's level that it takes
  CELL(5, int, VigorCost)
  CELL(9, int, CanRelive)
  CELL(10, int, ReliveCost)
  CELL(11, int, RewardExp)
  CELL(12, int, RewardCoin)
  CELL(13, int, RenewBlood)
  CELL(14, int, TimesLimit)
  CELL(15, int, MapId)
  CELL(16, int, DropLeastNum)
  CELL(17, int, DropMaxNum)
  CELL(18, int, CoinCost)
  CELL(19, int, BossLv)
  CELL(20, int, CommendIntegratedSub) // the combat rating that a team should have
  CELL(21, std::string, BossSay)
  CELL(22, int, CheckType)
  CELL(23, std::string, StageNum, "0") // as shown
  CELL(24, int, DropType)
  CELL(25, int, StageBossType)
  CELL(26, int, SubStageNum)
};

class KStageInfoList : public Table<KStageInfo> {
public:
  KStageInfoList();
  KStageInfo* getStageInfoByStageSerialNum(int serial) const { return find(serial); }
};

// The boss of a stage and the serial numbers of what it can drop.
class LBossInfo : public eng::Object {
  CELL(0, int, TollSerialNum) // the stage
  CELL(1, int, BossID)
  PROP(std::vector<int>, HeroSerialNum)
  PROP(std::vector<int>, EquipSerialNum)
  PROP(std::vector<int>, FragmentSerialNum)
  PROP(std::vector<int>, DropType) // of each drop
  friend class LBossInfoList;
};

class LBossInfoList : public Table<LBossInfo> {
public:
  LBossInfoList();
  LBossInfo* getBossInfoByBossSerialNum(int stage) const { return find(stage); }

protected:
  void setData(int row, int column, std::string_view cell) override;

private:
  int dropType_ = 0; // holds until another one is given, over the end of a row too
};
