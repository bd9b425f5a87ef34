#pragma once
// What the server says about the player, apart from levels, balances, cards and equipment.
#include "data/accounts.h"
#include "network/fields.h"
#include "support/notifier.h"
#include "support/property.h"

#include <set>

class KUserInformationNotification {
public:
  virtual ~KUserInformationNotification() = default;
  virtual void userInformationNotification(int /*code*/) {}
  virtual void userStateNotification(int /*code*/) {}
  virtual void refreshCardCoreNotification() {}
  virtual void refreshMarkingNotification() {}
  virtual void refreshCanGetVigorCountNotification() {}
  virtual void refreshHornToHaveNumberNotification() {}
  virtual void refreshSmeltNotification() {}
  virtual void refreshRareSmeltNotification() {}
};

enum tContinueBattleType { NoBattle, StageBattle, DuelBattle, MysticBattle };

// A battle that was interrupted and can go on.
struct KContinueBattleInfo {
  tContinueBattleType battleType = NoBattle;
  std::string battleSender = "0";
};

class KUserInformationModel : public eng::Object, public Notifier<KUserInformationNotification> {
public:
  SINGLETON(KUserInformationModel)
  bool init() override;

  // Asks the server; with overlay, the player waits for it.
  void requestUserInformation(bool withOverlay);
  void requestUserStateInformation(bool withOverlay);
  void requestUserInformationAndState(bool withOverlay);
  void requestRewardAllServer();
  void accordCardAndEquipDataWithServer(); // cards and equipment anew, and back to the home menu

  // The server's clock, and how far this device's is ahead of it, in seconds.
  PROP(int64_t, ServerTime)
  PROP(int, DeltaTime)
  int64_t toDevice(int64_t serverTime) const { return serverTime + DeltaTime_; }
  static int64_t deviceTime();

  // Who the player is, as this device remembers it.
  std::string getMyUserId();
  std::string getUserNickName();
  std::string getUserCode();
  std::string getInvitationCode();
  int getRechargeLevel(); // VIP level
  bool getMyIsXK_VIP();   // of the messenger
  void setUserId(std::string id) { userId_ = std::move(id); }
  void setNickName(std::string name) { nickName_ = std::move(name); }
  void setUserCode(std::string code) { userCode_ = std::move(code); }
  void setInvitationCode(std::string code) { invitationCode_ = std::move(code); }
  void setRechargeLevel(int level) { rechargeLevel_ = level; }
  void setIsXK_VIP(int vip) { isXK_VIP_ = vip; }

  // Small currencies and counts.
  int getHornToHaveNumber() const { return horns_; }
  void setHornToHaveNumber(int count);
  int getCardCore() const { return cardCores_; }
  void setCardCore(int count);
  int getMarking() const { return marking_; }
  void setMarking(int count);
  int getCanGetVigorCount() const { return canGetVigor_; }
  void setCanGetVigorCount(int count);
  PROP(int, CardCoreSingularity)
  PROP(int, FusionPoints)               // smelt points
  PROP(int, FusionRarePoints)           // rare ones
  void rectifyFusionPoints(int change); // never below 0
  void rectifyFusionRarePoints(int change);
  PROP(int, GoddessTear)
  PROP(int, BurningFruit)
  PROP(int, BurningVolume)

  PROP(bool, IsBattle) // a battle is on the screen
  PROP(bool, IsLogin)
  PROP(int, Imperium) // leadership: what a team may weigh
  PROP(int, DaylightOrNight)
  PROP(int, IsLoginRewards)
  PROP(int, LoudspeakerVersion) // of the notices
  PROP(std::string, ContinueStage, "0")
  KContinueBattleInfo getContinueBattleInfo() const;
  PROP(int, IsAllServerReward)
  PROP(int, RechargeNum)
  PROP(int, BattleSpeedTime)
  PROP(bool, IsOwnGuildBuff)
  PROP(bool, IsOpeningSpeakLock)
  static constexpr size_t guideStates = 39;
  PROP(std::vector<std::string>, GuideFinishStateArr) // so many, once the server has told them
  PROP(int, FriendLimit)
  float battleScoreBonus = 0;

  // Times during which battles give more.
  enum Buff { CoinBuff, ExpBuff };
  void setBuffLimitTime(int seconds, Buff which); // from now on; 0 ends it
  int getBuffTime(Buff which) const;              // seconds left

  // Features that were closed to the player when this was filled. Each takes itself out when it opens.
  void initLevelOpen();
  std::set<std::string, std::less<>>& getLevelOpenDic() { return closed_; }

  void protocolCallback10(bool failed, const Fields& answer);
  void protocolCallback11(bool failed, const Fields& answer);
  void protocolCallback449(bool failed, const Fields& answer);

private:
  void handOn(const Fields& answer);
  void change(int& value, int to, void (KUserInformationNotification::*told)());

  std::string userId_, nickName_, userCode_, invitationCode_; // empty: not yet read
  int rechargeLevel_ = -1, isXK_VIP_ = -1;
  int horns_ = 0, cardCores_ = 0, marking_ = 0, canGetVigor_ = 0;
  int64_t buffEnds_[2] = {}; // by this device's clock, in seconds
  std::set<std::string, std::less<>> closed_;
};
