/*
 * Keeps the player's friends, the applications to become one, and what friends give each other:
 * vigour, boss awards and coins in bottles. Platform friends and game friends arrive by separate
 * commands into platform_ and game_, and joinLists() merges them into ranked_, the list that ranks
 * are counted from. The lists share their entries by reference, so a change made through one can
 * show in another. A change to platform_ or game_ has to be followed by joinLists(), or the
 * ranking stays behind. Requests mostly update this state first and then call the asker's `told`.
 */
#include "player/friends.h"

#include "data/accounts.h"
#include "data/config.h"
#include "network/manager.h"
#include "player/coins.h"
#include "player/hooks.h"
#include "player/others_card.h"
#include "player/rewards.h"
#include "player/user.h"
#include "support/systems.h"

#include <algorithm>

using namespace eng;
using Service = KFriendConnectionServer;
using Told = KFriendConnectionServerNotification;

static const systems::Hook clean(systems::Clean::Friends, Service::cleanKFriendConnectionServer);
static const systems::Hook load(systems::Load::Friends, [] { Service::shareKFriendConnectionServer()->initData(); });

static auto* user() { return KUserInformationModel::shareKUserInformationModel(); }
static YNetManager* net() { return YNetManager::shareYNetManager(); }
static void say(const char* text) { YNetManager::hooks.alert({.message = text}); }

static auto place(const Friends& friends, const std::string& id) {
  return std::ranges::find(friends, id, [](auto& one) { return one->getUserId(); });
}
static void remove(Friends& friends, const std::string& id) {
  if (const auto found = place(friends, id); found != friends.end()) friends.erase(found);
}
// Sorts the given list itself, highest score first; equal scores keep the order they had.
// Positions and iterators taken before the call may mean someone else afterwards.
static const Friends& sort(Friends& friends) {
  std::ranges::stable_sort(friends, std::greater(), [](auto& one) { return one->getUserScore(); });
  return friends;
}

// These handlers also serve the requests below: askFor() calls them itself with the answer, so
// lists that come unasked and lists that were asked for take the same way.
bool Service::init() {
  net()->setCallBackTargetAndProtocolList(
      this,
      {{45, &Service::protocolCallback45}, {70, &Service::protocolCallback70}, {71, &Service::protocolCallback71}});
  return true;
}

void Service::initData() {
  requestXKFriendList(false);
  requestFriendList(false);
  requestApplication(false);
  // Asking with the player's own id makes bottleTold() store the coins in his own bottle; nobody
  // else waits for this answer.
  net()->askQuietly(419, {user()->getMyUserId()}, {this, &Service::bottleTold});
}

// The lists, which the server also tells unasked.

template <class Handler>
static void askFor(int command, const Fields& fields, bool wait, Service* service, Handler hear, Answer<> told) {
  // The handler runs before `told`, so the asker finds the lists already renewed. `told` gets the
  // code of a failure too, although the handlers then change nothing.
  const auto answered = [=](bool failed, const Fields& answer) {
    (service->*hear)(failed, answer);
    told(answer.result(failed));
  };
  if (wait) net()->ask(command, fields, {service, answered});
  else net()->askQuietly(command, fields, {service, answered});
}

void Service::requestXKFriendList(bool wait, Answer<> told) {
  askFor(45, {0}, wait, this, &Service::protocolCallback45, told);
}
void Service::requestFriendList(bool wait, Answer<> told) {
  askFor(71, {}, wait, this, &Service::protocolCallback71, told);
}
void Service::requestApplication(bool wait, Answer<> told) {
  askFor(70, {}, wait, this, &Service::protocolCallback70, told);
}

void Service::protocolCallback45(bool failed, const Fields& answer) {
  // A failed request keeps the list as it was, while an answer with a code other than 0 empties
  // it.
  if (failed) return;
  platform_.clear();
  if (answer.result() == 0)
    for (auto& fields : answer.groups(1, 9)) {
      auto& found = platform_.emplace_back(make<KFriendModel>());
      found->setUserId(fields.text(0));
      found->setOpenID(fields.text(1));
      found->setSystemType(fields.num(2));
      found->setUserLevel(fields.num(3));
      found->setNickName(fields.text(4));
      found->setprofile_40(fields.text(5));
      found->setprofile_100(fields.text(6));
      found->setUserScore(fields.num(7));
      found->setPresentState(fields.num(8));
      // Only entries of platform_ are marked so; KFriendModel::read() leaves the type alone.
      found->setFriendshipType(1);
    }
  // Once a list with somebody in it has come, this stays true, even if a later one is empty.
  platformKnown_ |= !platform_.empty();
  joinLists();
}

// Reads the eight fields that applications and search results consist of. The longer groups of
// command 71 begin with the same fields but differ from field 7 on, so its handler sets the score
// again.
Ref<KFriendModel> KFriendModel::read(const Fields& fields) {
  auto player = make<KFriendModel>();
  player->setUserId(fields.text(0));
  player->setSystemType(fields.num(1));
  player->setNickName(fields.text(2));
  player->setUserLevel(fields.num(3));
  player->setCardSerialNum(fields.num(4));
  player->setCardStrengthLev(fields.num(5));
  player->setCardTotalExp(fields.num(6));
  player->setUserScore(fields.num(7));
  return player;
}

void Service::protocolCallback71(bool failed, const Fields& answer) {
  if (failed) return;
  game_.clear();
  if (answer.result(false, 2) == 0) {
    for (auto& fields : answer.groups(3, 10)) {
      // The player himself may be in the answer and is left out, so that he is not his own friend
      // in game_.
      if (fields.text(0) == user()->getMyUserId()) continue;
      auto& found = game_.emplace_back(KFriendModel::read(fields));
      // In these groups field 7 is the online state, which read() has just stored as the score.
      // The next line puts the real score from field 8 in its place and so has to come after
      // read().
      found->setOnlineState(fields.num(7));
      found->setUserScore(fields.num(8));
      found->setPresentState(fields.num(9));
    }
  }
  joinLists();
}

void Service::protocolCallback70(bool failed, const Fields& answer) {
  if (failed) return;
  applications_.clear();
  if (answer.result() == 0)
    for (auto& fields : answer.groups(1, 8)) applications_.push_back(KFriendModel::read(fields));
  listeners_.tell(&Told::friendApplicationNotification);
}

// Who is a friend in both ways is listed once, with what the game knows of him.
void Service::joinLists() {
  // Copies the references, not the players. With A and B in platform_ and B and C in game_, the
  // ranking becomes A, B, C, where B is the object from platform_ and the one in game_ stays a
  // second object.
  ranked_ = platform_;
  for (auto& one : game_)
    if (auto* listed = getFriendInfoByUID(platform_, one->getUserId())) {
      listed->setUserLevel(one->getUserLevel());
      listed->setUserScore(one->getUserScore());
      listed->setOnlineState(one->getOnlineState());
    } else ranked_.push_back(one);
  listeners_.tell(&Told::friendListNotification);
}

// Someone who is already a friend is not added twice, but the lists are joined and the listeners
// told in either case.
void Service::addModelToList(Ref<KFriendModel> player) {
  if (!isMyFriend(player->getUserId())) game_.push_back(player);
  joinLists();
}

// The result belongs to the list and is null if nobody has this id. Keep a Ref to it if the list
// may change while it is in use.
KFriendModel* Service::getFriendInfoByUID(const Friends& friends, const std::string& userId) {
  const auto found = place(friends, userId);
  return found == friends.end() ? nullptr : found->get();
}
// Looks among the game's friends only, so someone who is a friend just on the platform gives null.
KFriendModel* Service::getFriendInfoModel(const std::string& userId) const { return getFriendInfoByUID(game_, userId); }

const Friends& Service::getFriendListWithSort() { return sort(game_); }
const Friends& Service::getRankListWithSort() { return sort(ranked_); }

// Sorts first, because scores may have changed since the last time, and counts from 1: among
// scores of 50, 90 and 70, the player with 70 is second. Someone who is not listed gets 1 as well.
int Service::getRankWithUID(const std::string& id) {
  auto& ranked = getRankListWithSort();
  const auto found = place(ranked, id == "MyId" ? user()->getMyUserId() : id);
  return found == ranked.end() ? 1 : int(found - ranked.begin()) + 1;
}

// The score can only rise: with 900 listed, 700 leaves 900, while the level is replaced in any
// case. This neither sorts nor tells the listeners; the next call for the ranking puts the entry
// in its place.
void Service::updataRankInfoWithId(const std::string& id, int score, int level) {
  auto* listed = getFriendInfoByUID(ranked_, id == "MyId" ? user()->getMyUserId() : id);
  if (!listed) return;
  listed->setUserLevel(level);
  listed->setUserScore(std::max(score, listed->getUserScore()));
}

// Friendships.

void Service::sendApplication(const std::string& userId, Answer<> told) {
  // In these two cases nothing is sent and `told` is not called; the player only sees the message.
  if (userId == user()->getMyUserId()) return say("B-037");
  if (isMyFriend(userId)) return say("B-040");
  net()->ask(72, {userId}, {this, [=, this](bool failed, const Fields& answer) {
                              constexpr int friendsNow = 1;
                              const int code = answer.result(failed);
                              // This code means that the two are friends now, so the list is
                              // fetched again to bring in the new one. `told` does not wait for
                              // that list.
                              if (code == friendsNow) requestFriendList(false);
                              told(code);
                            }});
  // Shown as soon as the request is sent, whatever the answer will be.
  say("B-547");
}

void Service::dealApplication(const std::string& userId, bool accept, Answer<> told) {
  net()->ask(73, {userId, int(accept)}, {this, [=, this](bool failed, const Fields& answer) {
                                           enum { Done, Outdated };
                                           const int code = answer.result(failed);
                                           // Held by a Ref because remove() takes the entry off
                                           // the list before addModelToList() needs it.
                                           Ref<KFriendModel> player = getFriendInfoByUID(applications_, userId);
                                           // An outdated application leaves the list like one that
                                           // was dealt with, but makes no friend even if it was
                                           // accepted. With any other code it stays, so the player
                                           // can try again.
                                           if (player && (code == Done || code == Outdated)) {
                                             remove(applications_, userId);
                                             if (code == Done && accept) addModelToList(player);
                                             listeners_.tell(&Told::friendApplicationNotification);
                                           }
                                           told(code);
                                         }});
}

void Service::removeFriends(const std::vector<std::string>& userIds, Answer<> told) {
  net()->ask(74, Fields(userIds), {this, [=, this](bool failed, const Fields& answer) {
                                     const int code = answer.result(failed);
                                     if (code == 0) {
                                       // The answer names those who were removed, from field 1 on,
                                       // and only they leave game_. One who is a platform friend
                                       // too remains in the ranking after the lists are joined.
                                       for (int i = 1; answer.has(i); i++) remove(game_, answer.text(i));
                                       joinLists();
                                     }
                                     told(code);
                                   }});
}

void Service::searchFriend(const std::string& text, Answer<Friends> found) {
  net()->ask(77, {text}, {this, [=](bool failed, const Fields& answer) {
                            // The asker hears nothing of a failure or a refusal. A search without
                            // a match does call `found`, with an empty list.
                            if (answer.result(failed) != 0) return;
                            Friends players;
                            for (auto& fields : answer.groups(1, 8)) players.push_back(KFriendModel::read(fields));
                            found(players);
                          }});
}

void Service::requestFriendCardInfoModel(const std::string& userId, Call<void(Ref<KCardInfoModel>)> shown) {
  net()->ask(78, {userId}, {this, [=](bool failed, const Fields& answer) {
                              // Field 1 is the player's id and the hero's fields start at 2, so
                              // the last of them is 1 + othersCardWidth. Without a readable hero
                              // `shown` is not called.
                              if (answer.result(failed, 1 + othersCardWidth) != 0) return;
                              if (auto card = othersCard(answer.text(1), answer, 2)) shown(card);
                            }});
}

// Vigour.

void Service::sendVigorToFriend(const std::string& userId, Answer<> told) {
  net()->ask(75, {userId}, {this, [=, this](bool failed, const Fields& answer) {
                              const int code = answer.result(failed, 2);
                              if (code == 0) presented(answer.text(2));
                              told(code);
                            }});
}

// Marks a friend as having been given vigour; the id "0" stands for the player's own entry, whose
// state switches between 0 and Takes instead.
void Service::presented(const std::string& userId) {
  const bool own = userId == "0";
  // A friend in both ways has one object in game_ and another in ranked_, so both lists are
  // visited. Where they share one object, setting Given twice does no harm, but switching twice
  // would undo itself, so the player's own entry is switched only through ranked_.
  for (auto* list : {&game_, &ranked_})
    if (auto* player = getFriendInfoByUID(*list, own ? user()->getMyUserId() : userId)) {
      enum { Takes = 1, Given };
      if (!own) player->setPresentState(Given);
      else if (list == &ranked_) player->setPresentState(player->getPresentState() == 0 ? Takes : 0);
    }
  listeners_.tell(&Told::friendListNotification);
}

// Shares of the world boss. Friends of the publisher's platform cannot be invited by a message.

enum { Invite, Nothing };
// Only Invite is ever replaced, and only for accounts of the publisher's platform; other states
// pass through as the server told them.
static int shownState(int told) {
  return told == Invite && make<WAccountData>()->getAccountPlatform() == PublisherPlatform ? Nothing : told;
}

void Service::requestFriendAward(Answer<> told) {
  net()->ask(166, {}, {this, [=, this](bool failed, const Fields& answer) {
                         const int code = answer.result(failed, 1);
                         if (code == 0) {
                           setCanGetFriendAwardNum(answer.num(1));
                           // Groups of three follow the number of awards: id, damage and state.
                           // Ids that are not in platform_ are skipped.
                           for (auto& fields : answer.groups(2, 3))
                             if (auto* player = getFriendInfoByUID(platform_, fields.text(0))) {
                               player->setDamageTotal(fields.num(1));
                               player->setFriendAwardState(shownState(fields.num(2)));
                             }
                         }
                         told(code);
                       }});
}

void Service::getFriendAwardByUid(const std::string& userId, Answer<> told) {
  net()->ask(167, {userId}, {this, [=, this](bool failed, const Fields& answer) {
                               const int code = answer.result(failed, 3);
                               if (code == 0) {
                                 setCanGetFriendAwardNum(answer.num(1));
                                 if (auto* player = getFriendInfoByUID(platform_, answer.text(2)))
                                   player->setFriendAwardState(shownState(Invite));
                                 // The server sends the new total, so the reward must not be added
                                 // to it again. The amount handed to the hook below comes from the
                                 // configuration, not from the answer.
                                 KCoinSystem::shareKCoinSystem()->setCoin(answer.num64(3));
                                 const int coins = config::num("Boss_Friend_Reward", "reward_num");
                                 playerHooks.gained(*make<YDropNode>(DropCoin, 0, 0, coins), "B-548");
                               }
                               told(code);
                             }});
}

// Coins in bottles.

void Service::requsetFriendCoin(const std::vector<std::string>& userIds, Answer<FriendBottles> told) {
  // `told` is called after a failure too, so the asker has to look at the code before using the
  // coins, which are kept by user id.
  net()->ask(415, Fields(userIds), {this, [=](bool failed, const Fields& answer) {
                                      FriendBottles bottles{answer.result(failed, 1), answer.num(1)};
                                      for (auto& fields : answer.groups(2, 2))
                                        bottles.coins.emplace(fields.text(0), fields.num(1));
                                      told(bottles);
                                    }});
}

void Service::requsetCoinInBottle(const std::string& userId, Answer<FriendBottle> told) {
  net()->ask(419, {userId}, this, &Service::bottleTold, told);
}

FriendBottle Service::bottleTold(bool failed, const Fields& answer) {
  const FriendBottle bottle{answer.result(failed, 2), answer.text(1), answer.num(2)};
  // The same handler hears of friends' bottles, so only an answer with the player's own id may
  // change ownBottle_.
  if (bottle.code == 0 && bottle.userId == user()->getMyUserId()) setOwnBottle(bottle.coins);
  return bottle;
}

void Service::collectCoin(Answer<CollectedCoins> told) { net()->ask(416, {}, this, &Service::collected, told); }

CollectedCoins Service::collected(bool failed, const Fields& answer) {
  const CollectedCoins coins{answer.result(failed, 1), answer.num(1)};
  if (coins.code == 0) {
    // Here the answer holds the amount collected, not a total, so it is added to the coins and
    // taken from the bottle: 300 in the bottle and 120 collected leaves 180, and never less than
    // 0.
    KCoinSystem::shareKCoinSystem()->rectifyCoin(coins.amount);
    setOwnBottle(std::max(0, ownBottle_ - coins.amount));
  }
  return coins;
}

// Tells the listeners each time, also when the number is the same as before.
void Service::setOwnBottle(int coins) {
  ownBottle_ = coins;
  listeners_.tell(&Told::coinBackNotification);
}
