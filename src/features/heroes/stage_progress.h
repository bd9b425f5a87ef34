#pragma once
// How far the player has come in the campaign. The serials of stages tell their kind, chapter and number:
// 100305 is the fifth stage of the third normal chapter, and 100300 stands for that chapter.
#include "data/stages.h"
#include "network/fields.h"
#include "support/notifier.h"
#include "support/single.h"

#include <map>

enum class StageKind { Normal = 1, Challenge, Flexible }; // flexible ones are open at times
constexpr StageKind stageKind(int serial) { return StageKind(serial / 100000); }
constexpr int stageChapter(int serial) { return serial / 100 % 100; }
constexpr int stageNumber(int serial) { return serial % 100; }

struct StageChapter {
  eng::Ref<KStageInfo> head;
  std::vector<eng::Ref<KStageInfo>> stages; // the last one first
};

// What the player hopes for at a stage, and how near it is.
struct WTollGateLuckInfo {
  int value = 0;
  int type = 0; // 4 a hero, 5 equipment, 0 nothing
  int serial = 0;
  bool operator==(const WTollGateLuckInfo&) const = default;
};

class StageProgressListener {
public:
  virtual ~StageProgressListener() = default;
  virtual void flexibleStagesNotification() {} // which are open today
  virtual void stageLuckNotification() {}
};

class StageProgress : public eng::Object, public Notifier<StageProgressListener> {
public:
  SINGLETON(StageProgress)
  bool init() override;

  void askTollProtocol(); // everything; the player does not wait for it
  void askTollCount();
  void sendSelectLuckyObject(int stage, int type, int serial);

  int furthest(StageKind kind) const { // open stage, of the normal campaign or the elite one
    return kind == StageKind::Normal ? CurrPlainProgressID_ : CurrPickProgressID_;
  }
  const std::vector<StageChapter>& getChapters(StageKind kind) const; // the last chapter first
  KStageInfo* getStage(int serial) const { return stages_->getStageInfoByStageSerialNum(serial); }
  LBossInfo* getBossInfo(int stage) const { return bosses_->getBossInfoByBossSerialNum(stage); } // may be none

  // The last stages that are open.
  PROP(int, CurrPlainProgressID)
  PROP(int, CurrPickProgressID)
  void setUnchainToll(int stage); // a battle has opened it

  float chaptersY = 0, stagesY = 0; // how far the player has scrolled these lists
  int chaptersPage = 0;
  PROP(int, CurrTollID)         // the stage that the screens are at
  PROP(int, PickCountAdd)       // attempts beyond those of the table
  PROP(int, UnchainNewToll, -1) // the number of the stage that was opened last
  // What the last battles of the fairyland have met, until its map has shown it.
  PROP(bool, IsFirstAdventureStage)
  PROP(bool, IsFirstAdventureTask)
  PROP(bool, IsFirstMysteryTrader)
  std::map<int, int>& getTollResCount() { return attempts_; } // left today, of those that the server has named
  void setTollCount(int attempts);                            // of the stage that the screens are at
  int getStars(int stage) const;                              // 0 to 3
  void setTollResStarLevel(int stars);                        // of the stage that the screens are at, when it is more
  std::map<int, WTollGateLuckInfo>& getTollLuckInfoDic() { return luck_; }
  WTollGateLuckInfo getLuck(int stage) const;

  struct Flexible {
    int chapter;
    bool open;
    int64_t changes; // when it closes or opens, by this device's clock
  };
  const std::vector<Flexible>& getFlexibleTollArray() const { return flexible_; }
  int getActiveOpenNumber() const; // flexible stages that can be played now

  void protocolCallback19(bool failed, const Fields& answer);
  void protocolCallback20(bool failed, const Fields& answer);
  void protocolCallback21(bool failed, const Fields& answer);
  void protocolCallback27(bool failed, const Fields& answer);
  void protocolCallback54(bool failed, const Fields& answer);
  void protocolCallback233(bool failed, const Fields& answer);
  void protocolCallback234(bool failed, const Fields& answer);

private:
  eng::Ref<KStageInfoList> stages_;
  eng::Ref<LBossInfoList> bosses_;
  std::map<StageKind, std::vector<StageChapter>> chapters_;
  std::map<int, int> attempts_, stars_;
  std::map<int, WTollGateLuckInfo> luck_;
  std::vector<Flexible> flexible_;
};
