// Friends as the player meets them; the test answers what the screens ask.
#include "battle/replay/results.h"
#include "data/config.h"
#include "data/texts.h"
#include "engine/core/clock.h"
#include "friends/raid_screen.h"
#include "heroes/hire.h"
#include "navigation/main_scene.h"
#include "navigation/news.h"
#include "navigation/screens.h"
#include "network/stand_in.h"
#include "player/coins.h"
#include "player/lost_answers.h"
#include "player/user.h"
#include "tasks/presents.h"
#include "time_of.h"

using namespace eng;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The test plays the server: a request gets the entry of `answers` under its number at once and is
// noted in `asked`. One without an entry stays open until the test calls answer(), which lets a
// test act while the player waits.
struct FriendScreens : MainScene, StandIn {
  FriendScreens() : StandIn(Waits) {
    KUserInformationModel::shareKUserInformationModel()->setUserId("1");
    // Two players of the game: the player himself, "1", with 980 points, and Orrin, "2", with
    // 1420. Sorted by score, Orrin comes first.
    answers[45] = {0, "1", "me", 1, 40, "Alba", "", "", 980, 1, "2", "a", 0, 31, "Orrin", "", "", 1420, 1};
    answers[71] = list({"Oops"});
    answers[70] = {0};
  }

  // The name serves as the id too, so what idsOf() returns can be compared with the names given
  // here.
  static Fields list(std::initializer_list<const char*> names) {
    Fields answer{0, 300, 28};
    for (auto* name : names) add(answer, {name, 1, name, 12, 1031221, 0, 0, 1, 8, 1});
    return answer;
  }
  static std::vector<std::string> idsOf(const Friends& friends) {
    std::vector<std::string> ids;
    for (auto& one : friends) ids.push_back(one->getUserId());
    return ids;
  }

  KFriendConnectionServer* friends = KFriendConnectionServer::shareKFriendConnectionServer();
};

} // namespace

TEST_P(LostAnswers, OfFriends) {
  const auto friends = [] { return KFriendConnectionServer::shareKFriendConnectionServer(); };
  ASSERT_TRUE(upToDate());
  friends()->collectCoin({}); // it fills from now on
  ASSERT_TRUE(upToDate());
  // The bottles fill with time, so the server's clock has to move on before there is anything to
  // take.
  server->control("clock +36000");
  server->control("set odds 9000");
  std::string thirsty;
  FriendBottle fullest;
  // Looks for the two friends whom the actions below need: one whose present state is 1, and the
  // one with the fullest bottle. The player's own entry is passed over.
  for (auto& one : friends()->getRankListWithSort()) {
    if (one->getOpenID() == "me") continue;
    if (one->getPresentState() == 1) thirsty = one->getUserId();
    friends()->requsetCoinInBottle(one->getUserId(), [&](const FriendBottle& bottle) {
      if (bottle.coins > fullest.coins) fullest = bottle;
    });
  }
  // The replies write into `fullest`, and the next line copies its id, so all of them have to be
  // in by now.
  ASSERT_TRUE(upToDate());
  const Fields raid = {fullest.userId, 1, "card-2009331", 0, 0, 0, 0, 0, 0, 0};
  // Each action goes with a name for the messages. The last function writes what the client
  // believes into one string: the coins in the own bottle and the present state of each friend.
  showsWhatIsTrue({{"the own bottle", [&] { friends()->collectCoin({}); }},
                   {"a raid", [&] { net->ask(417, raid, {}); }},
                   {"vigour for a friend", [&] { friends()->sendVigorToFriend(thirsty); }}},
                  [&] {
                    std::string told = fmt("%d", friends()->getUserBottleCoin());
                    for (auto& one : friends()->getRankListWithSort()) told += fmt(" %d", one->getPresentState());
                    return told;
                  });
}

TEST_F(FriendScreens, JoinBothKindsOfFriends) {
  open(screen("GFriendView"));
  EXPECT_THAT(asked, ElementsAre(45, 71, 70));
  EXPECT_THAT(idsOf(friends->getRankListWithSort()), ElementsAre("2", "1", "Oops"));
  // Orrin is now in both lists and his 1420 no longer counts, which puts him behind the player's
  // 980. The entry of "1" breaks off and makes no friend, so the list of friends holds one.
  friends->protocolCallback71(false, {0, 300, 28, "2", 1, "Orrin", 35, 1031221, 0, 0, 1, 5, 1, "1", 1, "cut off"});
  EXPECT_THAT(idsOf(friends->getRankListWithSort()), ElementsAre("1", "2")) << "his score is that of the game";
  EXPECT_TRUE(friends->isMyFriend("2"));
  friends->protocolCallback71(true, {});
  EXPECT_EQ(friends->getFriendList().size(), 1u) << "nothing has come";
}

TEST_F(FriendScreens, ANewPresentLeavesTheListWhereItIs) {
  // Givers are numbered from 1, so come(9) brings the eight of come(8) again and one more.
  const auto come = [this](int count) {
    answers[76] = {0, 20};
    for (int giver = 1; giver <= count; giver++)
      add(answers[76], {giver, fmt("Giver %d", giver), 12, 1019134, 2, 300, nowMs() / 1000});
    YTaskSystem::shareYTaskSystem()->requestPresentList(false);
    rig.settle();
  };
  open(screen("TPresertUI"));
  come(8);
  const Vec finger = rig.shown("Giver 2").value();
  rig.down(finger);
  for (int step = 1; step <= 30; step++) rig.move(finger + Vec{0, 5 * float(step)});
  // The finger rests before it lets go, so that the places compared below are those of a list that
  // stands still.
  rig.step(.1, 3);
  rig.up();
  const auto before = rig.shown("Giver 4");
  // Without this check the test would also pass if "Giver 4" were not shown at all, since two
  // empty places are equal.
  ASSERT_TRUE(before && !rig.shown("Giver 1"));
  come(9);
  EXPECT_EQ(rig.shown("Giver 4"), before);
}

TEST_F(FriendScreens, MarkTheWayToThoseWhoAskWhileThereAreAny) {
  systems::Hook<systems::Load>::run(systems::Load::Friends, systems::Load::Friends);
  // The second request, from "8", is cut off and must not count, hence one piece of news.
  friends->protocolCallback70(false, {0, "7", 1, "Hob", 36, 1002114, 2, 900, 4000, "8", 0, "cut off"});
  EXPECT_EQ(newsOf("GFriendView"), 1);
  answers[73] = {0, "7", 1};
  // The screen asks for 70 as it opens. The constructor's answer has no request in it, and there
  // would be no notice to tap.
  answers[70] = {0, "7", 1, "Hob", 36, 1002114, 2, 900, 4000};
  open(screen("GFriendView"));
  tap("s2_friend_notice");
  tap("friend_invite_agree");
  EXPECT_EQ(newsOf("GFriendView"), 0);
  EXPECT_TRUE(friends->isMyFriend("7"));
}

TEST_F(FriendScreens, GiveVigourOnceAndLeaveInPeace) {
  open(screen("GFriendView"));
  // Nothing is set for 75 yet, so the request stays open and the second tap falls into the wait.
  tap("friend_quest");
  tap("friend_quest");
  answers[75] = {0, 27, "2"};
  answer(75, answers[75]);
  rig.settle();
  EXPECT_EQ(friends->getXKFriendList()[1]->getPresentState(), 2);
  EXPECT_FALSE(LNoClickLayer::getIsExist());
  answers[75] = {1};
  tap("friend_quest");
  EXPECT_TRUE(rig.shown(words("A-079"))) << "he has none left to give";
  tap("OK");

  // From here on 75 is open again, so that its answer can be given after the player has gone home.
  answers.erase(75);
  rig.tap("friend_quest");
  main->gotoHomeMenuLayer();
  rig.settle();
  answer(75, {0, 26, "Oops"}); // the screen has gone
  EXPECT_FALSE(LNoClickLayer::getIsExist());
}

TEST_F(FriendScreens, LookForNobodyWhomThePlayerKnows) {
  open(screen("GFriendView"));
  tap("s2_add_friend");
  // No name, a friend from the game and the player himself. Each is refused on the screen, and the
  // check after the loop shows that 77 was not sent.
  const std::pair<const char*, const char*> cases[] = {{"", "B-039"}, {"Orrin", "B-040"}, {"Alba", "B-040"}};
  for (auto& [name, told] : cases) {
    rig.type(name);
    tap("menu_search");
    EXPECT_TRUE(rig.shown(words(told))) << name;
    tap("OK");
  }
  EXPECT_FALSE(requests.contains(77));
  rig.tap("bg_words");
  // A success without a player in it, which the screen has to tell as nobody found.
  answers[77] = {0};
  rig.type("Hob");
  tap("menu_search");
  EXPECT_TRUE(rig.shown(words("B-038")));
}

TEST_F(FriendScreens, RaidOnlyWhatIsWorthIt) {
  friends->protocolCallback45(false, answers[45]);
  // The border of a raid: a bottle with one coin less cannot be raided, and one with exactly this
  // many can.
  const int enough = config::num("down_limit_of_friends") + config::num("grab_of_number");
  // Opens the raid screen with the raids that are left, the coins in the own bottle and those in
  // Orrin's.
  const auto show = [&](int robs, int own, int others) {
    answers[415] = {0, robs, "1", own, "2", others};
    open(make<HFriendStealView>());
  };
  show(3, 0, enough - 1);
  tap("friend_coin_hasdiaable");
  EXPECT_FALSE(requests.contains(419));
  tap("friend_coin_no");
  EXPECT_TRUE(rig.shown(words("A-268")));
  tap("OK");

  // No raid is left, which must be told although Orrin has enough.
  show(0, 12, enough);
  tap(std::to_string(enough));
  EXPECT_TRUE(rig.shown(words("A-219")));
  tap("OK");

  show(1, 12, enough);
  // The screen still shows `enough`, but the reply says that one coin less is in the bottle by
  // now.
  answers[419] = {0, "2", enough - 1};
  tap(std::to_string(enough));
  EXPECT_TRUE(rig.shown(words("B-782"))) << "somebody was faster";
  tap("OK");

  // The own bottle is emptied once, and what was in it counts at once. After a failure it can be tried again.
  const int64_t coins = KCoinSystem::shareKCoinSystem()->getCoin();
  // The first tap leaves 416 open, as it has no entry, so the second must not send another one.
  tap("12");
  tap("12");
  EXPECT_EQ(std::ranges::count(asked, 416), 1);
  answer(416, {}, true);
  tap("12");
  EXPECT_EQ(std::ranges::count(asked, 416), 2);
  answer(416, {0, 15});
  // The 15 of the answer count, not the 12 that the screen showed.
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), coins + 15);
  rig.settle();
  EXPECT_TRUE(rig.shown("friend_coin_no"));

  answers[415] = {1};
  tap("btn_title_refresh");
  EXPECT_TRUE(rig.shown("Orrin")) << "a refusal takes nobody away";
}

TEST_F(FriendScreens, GoOnToTheNextRaidAfterABattle) {
  auto result = make<PFriendAccountBalanceDataNode>();
  result->setUserId("Oops");
  answers[415] = {0, 3, "1", 0, "2", 900};
  open(make<Layer>());
  main->addLayer(screen("PFriendAccountUi", result));
  rig.step(.1, 2);
  // Tapped after about .2, which is too soon to lead on. The second tap comes after about .8 and
  // does.
  rig.tap(Vec{160, 120});
  EXPECT_FALSE(requests.contains(415)) << "too early";
  rig.step(.1, 6);
  rig.tap(Vec{160, 120});
  rig.step(.1, 10);
  EXPECT_TRUE(rig.shown("friend_steal_title"));
  EXPECT_TRUE(rig.shown(words("A-217", 3)));
}

TEST_F(FriendScreens, LeaveTheEmptyPlacesOfAHiredHeroEmpty) {
  auto hired = make<LEmployHeroInfoModel>();
  hired->setcardInfoModel(make<KCardInfoModel>(1031223, 90000)); // he has three skills
  open(screen("GFriendCardDetail", hired));
  // Checked first, because a place that is not on the screen could not open a tooltip either.
  ASSERT_TRUE(rig.shown("skill_equipment_slot2"));
  tap("skill_equipment_slot2");
  EXPECT_FALSE(rig.shown("title_skills_tooltip"));
}

TEST_F(FriendScreens, OpenAndScrollThreeHundredFriendsAtOnce) {
  Fields many{0, 300, 28};
  // Built outside the measured call, so that only the opening of the screen is timed.
  for (int i = 0; i < 300; i++) add(many, {100 + i, 1, "Friend " + std::to_string(i), 12, 1031221, 0, 0, 1, i, 1});
  answers[71] = many;
  EXPECT_LT(timeOf([&] { open(screen("GFriendView")); }), 50);
  EXPECT_EQ(friends->getFriendList().size(), 300u);
  EXPECT_LT(scrolling(), 4);
}
