#include "player/friends.h"

#include "network/manager.h"
#include "player/user.h"
#include "support/systems.h"

#include <algorithm>

using namespace eng;
using Told = KFriendConnectionServerNotification;

static const systems::Hook clean(systems::Clean::Friends, KFriendConnectionServer::cleanKFriendConnectionServer);
static const systems::Hook load(systems::Load::Friends,
                                [] { KFriendConnectionServer::shareKFriendConnectionServer()->initData(); });

static std::string myId() { return KUserInformationModel::shareKUserInformationModel()->getMyUserId(); }

static KFriendModel* find(const Friends& friends, const std::string& id) {
  auto found = std::ranges::find(friends, id, [](auto& one) { return one->getUserId(); });
  return found == friends.end() ? nullptr : found->get();
}

bool KFriendConnectionServer::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(
      this, {{45, &KFriendConnectionServer::protocolCallback45}, {71, &KFriendConnectionServer::protocolCallback71}});
  return true;
}

void KFriendConnectionServer::initData() {
  requestXKFriendList(false);
  requestFriendList(false);
}

static void ask(int command, const Fields& fields, bool wait) {
  auto* net = YNetManager::shareYNetManager();
  wait ? net->sendDataAndTestTimeout(command, fields) : net->sendDataToGameConnectServer(command, fields);
}

void KFriendConnectionServer::requestXKFriendList(bool wait) { ask(45, {0}, wait); }
void KFriendConnectionServer::requestFriendList(bool wait) { ask(71, {}, wait); }

void KFriendConnectionServer::protocolCallback45(bool failed, const Fields& answer) {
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
      found->setprofile_100(fields.text(6));
      found->setUserScore(fields.num(7));
      found->setFriendshipType(1);
    }
  joinLists();
  listeners_.tell(&Told::XKfriendListNotification, answer.result(), platform_);
}

void KFriendConnectionServer::protocolCallback71(bool failed, const Fields& answer) {
  if (failed) return;
  game_.clear();
  const bool known = answer.result() == 0;
  if (known) {
    KUserInformationModel::shareKUserInformationModel()->setCanPresentVigorCount(answer.num(2));
    for (auto& fields : answer.groups(3, 10)) {
      if (fields.text(0) == myId()) continue;
      auto& found = game_.emplace_back(make<KFriendModel>());
      found->setUserId(fields.text(0));
      found->setSystemType(fields.num(1));
      found->setNickName(fields.text(2));
      found->setUserLevel(fields.num(3));
      found->setCardSerialNum(fields.num(4));
      found->setCardStrengthLev(fields.num(5));
      found->setCardTotalExp(fields.num(6));
      found->setUserScore(fields.num(8));
    }
  }
  joinLists();
  listeners_.tell(&Told::friendListNotification, answer.result(), known ? answer.num(1) : 0, game_);
}

// Who is a friend in both ways is listed once, with what the game knows of him.
void KFriendConnectionServer::joinLists() {
  ranked_ = platform_;
  for (auto& one : game_)
    if (auto* listed = find(platform_, one->getUserId())) {
      listed->setUserLevel(one->getUserLevel());
      listed->setUserScore(one->getUserScore());
    } else ranked_.push_back(one);
}

const Friends& KFriendConnectionServer::getRankListWithSort() {
  std::ranges::stable_sort(ranked_, std::greater(), [](auto& one) { return one->getUserScore(); });
  return ranked_;
}

int KFriendConnectionServer::getRankWithUID(const std::string& id) {
  auto& ranked = getRankListWithSort();
  const auto found = std::ranges::find(ranked, id == "MyId" ? myId() : id, [](auto& one) { return one->getUserId(); });
  return found == ranked.end() ? 1 : int(found - ranked.begin()) + 1;
}

void KFriendConnectionServer::updataRankInfoWithId(const std::string& id, int score, int level) {
  auto* listed = find(ranked_, id == "MyId" ? myId() : id);
  if (!listed) return;
  listed->setUserLevel(level);
  listed->setUserScore(std::max(score, listed->getUserScore()));
}
