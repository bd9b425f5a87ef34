#pragma once
// The player's friends, of the platform and of the game, and his place among them by battle score.
#include "network/fields.h"
#include "support/notifier.h"
#include "support/property.h"
#include "support/single.h"

class KFriendModel : public eng::Object {
public:
  PROP(std::string, UserId)
  PROP(std::string, OpenID) // on the platform
  PROP(std::string, NickName)
  PROP(std::string, profile_100) // address of his picture
  PROP(int, SystemType)          // 1: Android
  PROP(int, UserLevel)
  PROP(int, UserScore)      // of his best battle
  PROP(int, FriendshipType) // 1: a friend of the platform
  // His show card.
  PROP(int, CardSerialNum)
  PROP(int, CardStrengthLev)
  PROP(int, CardTotalExp)
};
using Friends = std::vector<eng::Ref<KFriendModel>>;

class KFriendConnectionServerNotification {
public:
  virtual ~KFriendConnectionServerNotification() = default;
  virtual void XKfriendListNotification(int /*code*/, const Friends&) {}
  virtual void friendListNotification(int /*code*/, int /*limit*/, const Friends&) {}
};

class KFriendConnectionServer : public eng::Object, public Notifier<KFriendConnectionServerNotification> {
public:
  SINGLETON(KFriendConnectionServer)
  bool init() override;
  void initData(); // asks for both lists

  void requestXKFriendList(bool wait); // of the platform
  void requestFriendList(bool wait);   // of the game
  const Friends& getXKFriendList() const { return platform_; }
  const Friends& getFriendList() const { return game_; }

  // Everybody together, with the player himself when the platform names him, best score first. "MyId" is the player.
  const Friends& getRankListWithSort();
  int getRankWithUID(const std::string& id); // from 1 on, and 1 for somebody who is not listed
  void updataRankInfoWithId(const std::string& id, int score, int level); // a lower score does not count

  void protocolCallback45(bool failed, const Fields& answer);
  void protocolCallback71(bool failed, const Fields& answer);

private:
  void joinLists();
  Friends platform_, game_, ranked_;
};
