// What a battle brought, and the menu after it.
#include "battle/view/balance_data.h"
#include "battle/view/balance_menu.h"
#include "data/device.h"
#include "engine/app/rig.h"
#include "network/manager.h"
#include "places.h"
#include "player/levels.h"
#include "player/user.h"
#include "support/layout.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

namespace {

struct Balance : Device {
  Balance() {
    files::setPackage(places::package);
    files::addPath("iphone");
    CCPDefine::unitIdentifier();
    rig.scene();
    YNetManager::shareYNetManager()->setSataSimulationMode(true);
  }
  Rig rig{{320, 480}};
  KUserInformationModel* user = KUserInformationModel::shareKUserInformationModel();
};

TEST_F(Balance, AStageBringsWhatItsAnswerSays) {
  // The answer names only the new level, 8; the old one, 7, is taken from the level system. The
  // friend limit is changed in the user himself: 20 and the 5 of the answer make 25.
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(7);
  user->setFriendLimit(20);
  user->setIsXK_VIP(1);
  // Field 19, counted from 0, says how many unlocked stages follow, here 2. Whatever stands behind
  // them moves by that number, so 30 and 9 are found at 23 and 24.
  Fields answer{0,  1, 3, 6, 500, "1.5", 40, "1.1",  9000,   8, 700, 650, 800,
                10, 2, 5, 1, 1,   4,     2,  100102, 100201, 0, 30,  9};
  for (int type : {4, 1, 5}) // coins are told elsewhere
    for (int field : {type, 1001, 1, 1, 0}) answer.add(field);
  // A drop takes five fields, so a lone type at the end makes none. Of the three whole drops the
  // one of type 1 is left out, hence the 2 below.
  answer.add(4); // a reward that was cut
  auto result = YBalanceDataNode::readStage(answer);
  ASSERT_TRUE(result);
  EXPECT_THAT((std::vector{result->getConsumeVigour(), result->getCoin(), result->getExp(), result->getCurrentCoin(),
                           result->getOldLevel(), result->getNewLevel(), result->getThisLevelExp(),
                           result->getaddFriendCountLimit(), result->getSurplusAttackTime(),
                           result->getLuckyValueAdded(), result->getCritValue()}),
              ElementsAre(6, 500, 40, 9000, 7, 8, 650, 5, 4, 30, 9));
  // The rate 1.5 is split into a plain part and a VIP part. How it is split is left open, as long
  // as the sum holds and the VIP part is above zero.
  EXPECT_FLOAT_EQ(result->getCoinTime() + result->getCoinXKVipTime(), 1.5f);
  EXPECT_GT(result->getCoinXKVipTime(), 0);
  EXPECT_THAT(result->getUnlockStageNumber(), ElementsAre(100102, 100201));
  EXPECT_EQ(result->getdropArr().size(), 2u);
  EXPECT_EQ(user->getFriendLimit(), 25);
}

TEST_F(Balance, ManySweepsShowEachThingOnce) {
  // The second field is 0, where the stage above has 1, and yet a sweep counts as won.
  Fields answer{0, 0, 3, 6, 500, 1, 40, 1, 9000, 8, 700, 650, 800, 10, 2, 5, 1, 1, 4, 0, 0, 30, 9};
  // The fourth field is the count, and a 1 in the fifth marks a lucky drop. Equal things are added
  // up, lucky ones apart: 1 + 3 = 4 lucky, 2 + 1 = 3 others, as a 2 in the fifth is not lucky.
  // Type 11 is not shown at all.
  const int drops[][5] = {{5, 1001, 1, 1, 1}, {5, 1001, 1, 2, 2}, {11, 0, 1, 5, 0},
                          {5, 1001, 1, 3, 1}, {5, 1001, 1, 1, 0}, {4, 1001, 1, 1, 0}};
  for (auto& drop : drops)
    for (int field : drop) answer.add(field);
  auto result = YBalanceDataNode::readSweep(answer);
  ASSERT_TRUE(result);
  EXPECT_TRUE(result->getIsWin());
  std::vector<std::tuple<int, int, bool>> shown;
  for (auto& drop : result->getdropArr())
    shown.emplace_back(drop->getDropType(), drop->getDropThingCount(), drop->getLuckyObject());
  EXPECT_THAT(shown, ElementsAre(std::tuple(5, 4, true), std::tuple(5, 3, false), std::tuple(4, 1, false)));
}

TEST_F(Balance, AnAnswerThatIsTooShortBringsNothing) {
  Fields stage, fairyland;
  // With no unlocked stages a stage answer needs 23 fields, and a fairyland answer needs 17. Both
  // start one short, and one more field makes them readable.
  for (int i = 0; i < 22; i++) stage.add(0);
  for (int i = 0; i < 16; i++) fairyland.add(0);
  EXPECT_FALSE(YBalanceDataNode::readStage(stage));
  EXPECT_FALSE(YBalanceDataNode::readFairyland(fairyland));
  stage.add(0), fairyland.add(3);
  EXPECT_TRUE(YBalanceDataNode::readStage(stage));
  EXPECT_EQ(YBalanceDataNode::readFairyland(fairyland)->getAdventureState(), 3);
  std::vector<std::string> texts = stage.texts();
  texts[19] = "1"; // more stages than there are fields
  EXPECT_FALSE(YBalanceDataNode::readStage(Fields(texts)));
  // The largest int must be refused as well; added to a field position it would overflow, so a
  // bounds check must not rely on such a sum.
  texts[19] = "2147483647";
  EXPECT_FALSE(YBalanceDataNode::readStage(Fields(texts)));
}

// Keeps only the last call, as menu type and button.
struct Next : Object, KBalanceMenuDelegate {
  std::vector<int> told;
  void eixtBalanceMenu(int menu, int button) override { told = {menu, button}; }
};

TEST_F(Balance, TheMenuTellsWhatWasChosen) {
  auto next = make<Next>();
  struct {
    tBalanceMenuType type;
    tBalanceMenuBtnTag button;
  } cases[] = {{WonStage, ContinueButton},      {PassedFloor, EmbattleButton}, {PassedTenthFloor, ContinueButton},
               {LostTower, ReliveButton},       {LostTower, ExitButton},       {WonArena, ContinueButton},
               {WonGuildBattle, ContinueButton}};
  for (auto& [type, button] : cases) {
    auto* menu = put(rig.scene(), KBalanceMenu::create(0, 0, type));
    menu->setDelegate(next.get());
    rig.tap(menu->childAt(0)->child(button));
    // The exchange empties told, so the empty list after the second tap proves that a locked menu
    // passes nothing on.
    EXPECT_THAT(std::exchange(next->told, {}), ElementsAre(type, button));
    menu->locked = true;
    rig.tap(menu->childAt(0)->child(button));
    EXPECT_THAT(next->told, ElementsAre());
    menu->remove();
  }
}

// Friends 1 to 40 with scores from 4000 down to 100; the player comes last.
TEST_F(Balance, ABetterScoreRaisesThePlayerAmongHisFriends) {
  auto* friends = KFriendConnectionServer::shareKFriendConnectionServer();
  user->setUserId("me");
  Fields answer{0};
  // Nine fields for each friend, the score in the eighth. The player has 0 points and so place 41.
  for (int i = 1; i <= 41; i++) {
    const Fields one{i < 41 ? std::to_string(i) : "me", "", 0, 1, "", "", "", i < 41 ? 4100 - 100 * i : 0, 0};
    for (auto& field : one.texts()) answer.add(field);
  }
  friends->protocolCallback45(false, answer);
  // Ten fields for each player behind the first three. Friend 7 rises from 3400 to 5000 and leads,
  // while the 9999 given for the player himself does not move him from place 41.
  friends->protocolCallback71(false,
                              {0, 50, 3, "7", 0, "", 9, 0, 0, 0, 0, 5000, 0, "me", 0, "", 9, 0, 0, 0, 0, 9999, 0});
  EXPECT_EQ(friends->getRankWithUID("7"), 1) << "as the game knows him";
  EXPECT_EQ(friends->getRankWithUID("MyId"), 41);

  // Creating the menu is enough to report the score. 3950 stays behind 5000 and 4000 but passes
  // the 3900 of friend 2, which makes place 3.
  auto* menu = put(rig.scene(), KBalanceMenu::create(3950, 12, WonStage));
  EXPECT_EQ(friends->getRankWithUID("MyId"), 3);
  EXPECT_FALSE(menu->childAt(0)->child(ContinueButton)) << "first the fireworks";
  // Two seconds are enough for the button to appear.
  rig.step(.05, 40);
  EXPECT_TRUE(menu->childAt(0)->child(ContinueButton));
  friends->updataRankInfoWithId("MyId", 10, 13);
  EXPECT_EQ(friends->getRankWithUID("MyId"), 3) << "a lower score does not count";
}

} // namespace
