#pragma once
// The player's friends, of the platform and of the game, who wants to become one, and his place among them by battle
// score. Who asks for something is told the server's code, 0 for success; whoever shows the lists listens:
//
//   friends->sendApplication(id, {this, &Screen::applied}); // void applied(int code)
//   friends->registerNotificationList(this);                // friendListNotification() and others
#include "network/fields.h"
#include "support/notifier.h"
#include "support/property.h"
#include "support/single.h"

#include <map>

class KCardInfoModel;

class KFriendModel : public eng::Object {
public:
  static eng::Ref<KFriendModel> read(const Fields& player); // one who applies, or was found

  PROP(std::string, UserId)
  PROP(std::string, OpenID) // on the platform
  PROP(std::string, NickName)
  PROP(std::string, profile_40) // addresses of his picture, small and large
  PROP(std::string, profile_100)
  PROP(int, SystemType) // 1: Android
  PROP(int, UserLevel)
  PROP(int, UserScore) // of his best battle
  PROP(int, OnlineState)
  PROP(int, FriendshipType) // 1: a friend of the platform
  // Vigour for him: 0 he wants none, 1 he can be given some, 2 he has got it today. For the player himself whether he
  // takes any.
  PROP(int, PresentState, 1)
  // What he did to the world boss, and whether the player has taken his share.
  PROP(int, DamageTotal)
  PROP(int, FriendAwardState)
  // His show card.
  PROP(int, CardSerialNum)
  PROP(int, CardStrengthLev)
  PROP(int, CardTotalExp)
};
using Friends = std::vector<eng::Ref<KFriendModel>>;

// Every player has a bottle that fills with coins, and that friends can rob.
struct FriendBottle {
  int code = Fields::failed;
  std::string userId{};
  int coins = 0;
};
struct FriendBottles {
  int code = Fields::failed, robsLeft = 0; // today
  std::map<std::string, int> coins{};      // by user
};
struct CollectedCoins {
  int code = Fields::failed, amount = 0;
};

class KFriendConnectionServerNotification {
public:
  virtual ~KFriendConnectionServerNotification() = default;
  virtual void friendListNotification() {}        // who is a friend, or something about one
  virtual void friendApplicationNotification() {} // who wants to become one
  virtual void coinBackNotification() {}          // the coins in the player's own bottle
};

class KFriendConnectionServer : public eng::Object, public Notifier<KFriendConnectionServerNotification> {
public:
  SINGLETON(KFriendConnectionServer)
  bool init() override;
  void initData(); // asks for all lists, and for the player's own bottle

  void requestXKFriendList(bool wait, Answer<> told = {}); // of the platform
  void requestFriendList(bool wait, Answer<> told = {});   // of the game
  void requestApplication(bool wait, Answer<> told = {});
  const Friends& getXKFriendList() const { return platform_; }
  const Friends& getFriendList() const { return game_; }
  const Friends& getApplicationList() const { return applications_; }
  bool getXKFriendListIsInit() const { return platformKnown_; } // some have come

  bool isMyFriend(const std::string& userId) const { return getFriendInfoModel(userId) != nullptr; } // of the game
  KFriendModel* getFriendInfoModel(const std::string& userId) const;
  static KFriendModel* getFriendInfoByUID(const Friends& friends, const std::string& userId);

  // The best score first. Everybody together has the player himself among them when the platform names him.
  const Friends& getFriendListWithSort();
  const Friends& getRankListWithSort();
  // "MyId" is the player.
  int getRankWithUID(const std::string& id); // from 1 on, and 1 for somebody who is not listed
  void updataRankInfoWithId(const std::string& id, int score, int level); // a lower score does not count

  // Tells the player that it is sent, or why not: then nobody else is told. 0 he will hear of it, 1 they are friends
  // now, 2 there is no room for more.
  void sendApplication(const std::string& userId, Answer<> told = {});
  void dealApplication(const std::string& userId, bool accept, Answer<> told = {}); // the same codes
  void removeFriends(const std::vector<std::string>& userIds, Answer<> told = {});
  void searchFriend(const std::string& text, Answer<Friends> found); // empty when there is nobody; untold on failure
  void requestFriendCardInfoModel(const std::string& userId, eng::Call<void(eng::Ref<KCardInfoModel>)> shown);

  // "0" is the player himself, who stops taking presents, or begins again.
  void sendVigorToFriend(const std::string& userId, Answer<> told = {});

  // Coins for what friends did to the world boss.
  void requestFriendAward(Answer<> told = {});
  void getFriendAwardByUid(const std::string& userId, Answer<> told = {}); // and shows them
  PROP(int, CanGetFriendAwardNum)                                          // today

  void requsetFriendCoin(const std::vector<std::string>& userIds, Answer<FriendBottles> told);
  void requsetCoinInBottle(const std::string& userId, Answer<FriendBottle> told);
  void collectCoin(Answer<CollectedCoins> told); // from the player's own bottle into his purse
  int getUserBottleCoin() const { return ownBottle_; }

  void protocolCallback45(bool failed, const Fields& answer);
  void protocolCallback70(bool failed, const Fields& answer);
  void protocolCallback71(bool failed, const Fields& answer);

private:
  FriendBottle bottleTold(bool failed, const Fields& answer);
  CollectedCoins collected(bool failed, const Fields& answer);
  void setOwnBottle(int coins);
  void joinLists();
  void addModelToList(eng::Ref<KFriendModel> player);
  void presented(const std::string& userId);

  Friends platform_, game_, ranked_, applications_;
  bool platformKnown_ = false;
  int ownBottle_ = 0;
};
