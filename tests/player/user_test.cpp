/*
 * Checks how the answers about the user are spread over the user, level, coin, prepaid and vigour
 * systems, and what listeners are told. The tests call the callbacks directly and then read the
 * shared systems. Screen turns each notification into a line of text, so their order can be
 * compared too. Time is the variable now, which the tests move by hand.
 */
#include "player/user.h"

#include "player/coins.h"
#include "player/game.h"
#include "player/levels.h"
#include "player/prepaid.h"
#include "player/vigor.h"

using testing::ElementsAre;

namespace {
struct Screen : eng::Object, KUserInformationNotification {
  void userInformationNotification(int code) override { heard += "information " + std::to_string(code) + "\n"; }
  void userStateNotification(int code) override { heard += "state " + std::to_string(code) + "\n"; }
  void refreshHornToHaveNumberNotification() override { heard += "horns\n"; }
  // Empties the record as well, so each check sees only what was told since the one before.
  std::string take() { return std::exchange(heard, ""); }
  std::string heard;
};

KUserInformationModel* user() { return KUserInformationModel::shareKUserInformationModel(); }

class User : public Game {
protected:
  // Member initialisers run before this body, so screen exists here although it is declared
  // further down.
  User() { user()->registerNotificationList(screen.get()); }
  // An answer to command 10 with the server's clock 100 seconds behind.
  Fields information(int horns) const {
    return {0, now - 100, 40,    12, 1500, 1000, 2000, 77, "5000000000", 6, 10, 60, now + 20, 0, 0,
            0, 0,         horns, 18, 19,   20,   3,    5,  now - 40,     24};
  }
  eng::Ref<Screen> screen = eng::make<Screen>();
};
} // namespace

TEST_F(User, InformationReachesEverySystem) {
  user()->setIsOwnGuildBuff(true);
  user()->protocolCallback10(false, information(3));
  EXPECT_EQ(screen->take(), "horns\ninformation 0\n");
  // The answer gave now - 100 as the server's time, so 100 seconds are added to every server time
  // below.
  EXPECT_EQ(user()->toDevice(now - 100), now);
  EXPECT_TRUE(user()->getIsOwnGuildBuff()); // the answer says nothing about it
  EXPECT_EQ(user()->getFusionRarePoints(), 20);

  auto* levels = KExpLevelSystem::shareKExpLevelSystem();
  // Experience is counted within the level: 1500 - 1000 = 500 gained of 2000 - 1000 = 1000.
  EXPECT_THAT((std::vector{levels->getLevel(), levels->getCurrExp(), levels->getCurrExpMaxLimit()}),
              ElementsAre(12, 500, 1000));
  EXPECT_EQ(KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), 77);
  // The coins travel as text; this sum does not fit into 32 bits.
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 5000000000);
  auto* vigor = KVigorSystem::shareKVigorSystem();
  // The next point is due at now + 20 by the server's clock, which is 120 seconds away here. Of
  // the 50 missing points the first takes 120 seconds and the other 49 take 300 each.
  EXPECT_THAT((std::vector{vigor->getVigor(), vigor->getVigorRemainTime(), vigor->getFullTime()}),
              ElementsAre(10, 120, 120 + 49 * 300));
  // The same shift turns now - 40 into 60 seconds still to wait.
  EXPECT_THAT((std::vector{vigor->getEnergy(), vigor->getEnergyMaxLimit(), vigor->getEnergyRemainTime()}),
              ElementsAre(3, 5, 60));

  // The same three horns again bring no second line about horns.
  user()->protocolCallback10(false, information(3));
  EXPECT_EQ(screen->take(), "information 0\n");
  // A refusal is passed on with its code, while a failed call stays silent.
  user()->protocolCallback10(false, {5, 1, 2, 3});
  EXPECT_EQ(screen->take(), "information 5\n");
  user()->protocolCallback10(true, {});
  EXPECT_EQ(screen->take(), "");
  // A success without its fields is told as -99 and leaves the level at 12.
  user()->protocolCallback10(false, {0}); // cut short
  user()->protocolCallback11(false, {0});
  EXPECT_EQ(screen->take(), "information -99\nstate -99\n");
  EXPECT_EQ(levels->getLevel(), 12);
}

TEST_F(User, StateOfAKnownAndOfANewPlayer) {
  const Fields state{0, "", 0, 2, 1, 0, "pvp.12345", 1, 5, "1,0,1", "0.25", 2, 3, 0, 0};
  user()->protocolCallback11(false, state);
  EXPECT_EQ(screen->take(), "state 0\n");
  EXPECT_EQ(user()->getIsLoginRewards(), 1);
  EXPECT_FLOAT_EQ(user()->battleScoreBonus, 0.25f);
  const auto& guide = user()->getGuideFinishStateArr();
  ASSERT_EQ(guide.size(), 39u);
  // The entries are texts, so this joins them. The answer holds just three, "1,0,1", and the rest
  // up to 39 are filled with "0".
  EXPECT_EQ(guide[2] + guide[3] + guide[38], "100");
  EXPECT_EQ(KVigorSystem::shareKVigorSystem()->getCanBuyEnergyCount(), 3);

  // The same answer is given twice. Once the saved record says that this is no first login, the
  // reward flag turns from 1 to 0.
  auto record = eng::make<WLoginData>();
  record->setFirstLogin(0);
  record->saveDataWithArray();
  user()->protocolCallback11(false, state);
  EXPECT_EQ(user()->getIsLoginRewards(), 0);
}

TEST_F(User, BattleToGoOnWith) {
  // The part before the dot chooses the kind of battle and the part after it is the sender.
  // Without a dot there is no battle, and the text stays as it is.
  struct {
    const char* stage;
    tContinueBattleType type;
    const char* sender;
  } cases[] = {{"pvp.12345", DuelBattle, "12345"},
               {"pve.100101", StageBattle, "100101"},
               {"mystic_stage.7", MysticBattle, "7"},
               {"0", NoBattle, "0"}};
  for (auto& c : cases) {
    user()->setContinueStage(c.stage);
    EXPECT_EQ(user()->getContinueBattleInfo().battleType, c.type) << c.stage;
    EXPECT_EQ(user()->getContinueBattleInfo().battleSender, c.sender) << c.stage;
  }
}

TEST_F(User, BuffsEndByTheClock) {
  user()->setBuffLimitTime(3600, KUserInformationModel::ExpBuff);
  now += 3000; // over midnight, or in the background
  EXPECT_EQ(user()->getBuffTime(KUserInformationModel::ExpBuff), 600);
  EXPECT_EQ(user()->getBuffTime(KUserInformationModel::CoinBuff), 0);
  // By now 6000 seconds have gone by of 3600, and the time left stops at 0 instead of going
  // negative.
  now += 3000;
  EXPECT_EQ(user()->getBuffTime(KUserInformationModel::ExpBuff), 0);
}

TEST_F(User, ClosedFeatures) {
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(20);
  user()->initLevelOpen(); // talents open at 25, smelting never, the others have no level
  // The list names the features that are still closed at level 20.
  EXPECT_THAT(user()->getLevelOpenDic(), ElementsAre("Config_of_Smelt", "Config_of_Talent"));
}

TEST_F(User, ExperienceStaysWithinTheLevel) {
  auto* levels = KExpLevelSystem::shareKExpLevelSystem();
  struct {
    // A total below the level's start counts as 0 gained and one above its end as the full 1000.
    // When the next level starts before this one, both numbers are 0.
    int total, start, next, gained, size;
  } cases[] = {{900, 1000, 2000, 0, 1000}, {2500, 1000, 2000, 1000, 1000}, {1500, 2000, 1000, 0, 0}};
  for (auto& c : cases) {
    levels->setExp(c.total, c.start, c.next);
    EXPECT_EQ(levels->getCurrExp(), c.gained) << c.total;
    EXPECT_EQ(levels->getCurrExpMaxLimit(), c.size) << c.total;
  }
  levels->setExp(1500, 1000, 2000);
  // 1500 + 800 would pass the end of the level, so the total stops at 2000.
  levels->addExp(800);
  EXPECT_EQ(levels->getCurrTotalExp(), 2000);
}
