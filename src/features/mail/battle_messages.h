#pragma once
// What the server tells of battles that others began against the player, or that were fought in his name. It keeps
// their records to be seen.
#include "network/fields.h"
#include "support/notifier.h"
#include "support/single.h"

enum MailBoxMessageType {
  LadderAttack,  // on the player
  LadderRevenge, // that somebody took on him
  FriendRaid,    // of his coins
  WarQualifier,
  WarGroupStage,
  WarRound, // which the message names
  WarPrediction,
};

struct KVideoMessageInfoModel {
  std::string messageId, userId, nickName; // whose battle it was; a prediction has its text in place of the name
  int battleType = LadderAttack;
  bool isWon = false;
  int rank = 0;            // after a defeat; for a raid the coins that are gone
  std::string matchType{}; // of a round
  bool canRevenge = false; // in the war instead: the player stood on the other side
  int time = 0;            // days ago
  int teamPower = 0;       // of the other one

  std::string title() const;
  std::string text() const;
};

class BattleMessagesNotification {
public:
  virtual ~BattleMessagesNotification() = default;
  virtual void requestVideoListNotification() = 0;
};

class BattleMessages : public eng::Object, public Notifier<BattleMessagesNotification> {
public:
  SINGLETON(BattleMessages)
  bool init() override;
  const std::vector<KVideoMessageInfoModel>& getVideoMessageInfoModelArr() const { return messages_; }
  void protocol_364_videoList(bool wait = true);
  void protocol_363_deleteVideo(const std::vector<std::string>& messageIds, Answer<> told);
  void protocolCallback364(bool failed, const Fields& answer);

  // Shows a battle that the server has kept; it leads back to the mailbox. Kinds are those of BattleScene::Video.
  static void protocol_361_playVideo(int kind, const std::string& id, bool fromOtherSide = true);
  static void playVideo(const KVideoMessageInfoModel& message);

private:
  std::vector<KVideoMessageInfoModel> messages_;
};
