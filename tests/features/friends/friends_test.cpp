// Friends as the screens show them, with a server that answers at once or not at all.
#include "data/texts.h"
#include "engine/text/edit_box.h"
#include "engine/text/label.h"
#include "friends/raid_screen.h"
#include "navigation/main_scene.h"
#include "navigation/news.h"
#include "navigation/player_row.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/coins.h"
#include "player/user.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

namespace {

struct FriendScreens : MainScene {
  KFriendConnectionServer* friends = KFriendConnectionServer::shareKFriendConnectionServer();
  FriendScreens() {
    KUserInformationModel::shareKUserInformationModel()->setUserId("1");
    friends->protocolCallback45(false, {0, "1", "me", 1, 40, "Alba", "", "", 980, 1, "2", "a", 0, 31, "Orrin", "", "", 1420, 1});
    friends->protocolCallback71(false, {0, 300, 28, "3", 1, "Oops", 12, 1031221, 0, 0, 1, 8, 1});
  }
  bool shows(const std::string& text) {
    for (auto& drawn : rig.drawn())
      if (auto* label = as<Label>(drawn.node); label && label->text() == text) return true;
    return false;
  }
};

Fields listOf(std::initializer_list<const char*> ids) {
  Fields answer{0, 300, 28};
  for (auto* id : ids) {
    const Fields one{id, 1, id, 12, 1031221, 0, 0, 1, 8, 1};
    for (auto& field : one.texts()) answer.add(field);
  }
  return answer;
}

std::vector<std::string> idsOf(const Friends& friends) {
  std::vector<std::string> ids;
  for (auto& one : friends) ids.push_back(one->getUserId());
  return ids;
}

} // namespace

TEST_F(FriendScreens, JoinBothKindsOfFriends) {
  friends->protocolCallback71(false, {0, 300, 28, "2", 1, "Orrin", 35, 1031221, 0, 0, 1, 5000, 1, //
                                      "3", 1, "Oops", 12, 1031221, 0, 0, 1, 8, 1, "1", 1, "cut off"});
  EXPECT_THAT(idsOf(friends->getRankListWithSort()), ElementsAre("2", "1", "3"));
  EXPECT_EQ(friends->getRankListWithSort()[0]->getUserScore(), 5000) << "as the game knows him";
  EXPECT_TRUE(friends->isMyFriend("2"));
  EXPECT_FALSE(friends->isMyFriend("1"));
  friends->protocolCallback71(true, {});
  EXPECT_EQ(friends->getFriendList().size(), 2u) << "nothing has come";
  friends->protocolCallback71(false, listOf({"4"}));
  EXPECT_THAT(idsOf(friends->getRankListWithSort()), ElementsAre("2", "1", "4"));
}

TEST_F(FriendScreens, MarkTheWayToApplicationsWhileThereAreAny) {
  systems::Hook<systems::Load>::run(systems::Load::Friends, systems::Load::Friends);
  friends->protocolCallback70(false, {0, "7", 1, "Hob", 36, 1002114, 2, 900, 4000, "8", 0, "cut off"});
  EXPECT_EQ(newsOf("GFriendView"), 1);
  friends->protocolCallback70(false, {0});
  EXPECT_EQ(newsOf("GFriendView"), 0);
}
