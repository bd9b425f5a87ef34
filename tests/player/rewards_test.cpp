/*
 * Checks what a YDropNode does once it is read from an answer: it raises a balance, carries a mark
 * of luck, or opens the detail that fits its type. Balances are read from the systems themselves,
 * while details and the guild's contribution arrive through playerHooks. YDropNode::read() starts
 * at a given field and takes four fields a reward, or five with luck.
 */
#include "player/rewards.h"

#include "data/props.h"
#include "player/coins.h"
#include "player/game.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "player/vigor.h"

TEST_F(Game, EachRewardRaisesItsOwnBalance) {
  int contribution = 0;
  playerHooks.guildContribution = [&](int change) { contribution += change; };
  auto* user = KUserInformationModel::shareKUserInformationModel();
  auto* vigor = KVigorSystem::shareKVigorSystem();
  // Limits far above the 8 and 19 that are added below, so that they do not cut the gains short.
  vigor->setVigorMaxLimit(100);
  vigor->setEnergyMaxLimit(100);
  auto balances = [&] {
    return std::vector<int64_t>{KCoinSystem::shareKCoinSystem()->getCoin(),
                                KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(),
                                vigor->getVigor(),
                                user->getCardCore(),
                                user->getFusionPoints(),
                                user->getFusionRarePoints(),
                                user->getCardCoreSingularity(),
                                vigor->getEnergy(),
                                user->getMarking(),
                                user->getGoddessTear(),
                                user->getBurningFruit(),
                                user->getBurningVolume(),
                                contribution};
  };
  // Goes in step with balances(): the type at one index raises the balance at the same index, so
  // both lists must be changed together.
  const int types[] = {1, 2, 3, 8, 11, 12, 13, 14, 18, 19, 20, 21, 22};
  Fields answer{0};
  // The amount is type + 5, different for each, so a gain that lands in the wrong balance cannot
  // pass unseen.
  for (int type = 0; type <= 23; type++)
    for (int field : {type, 0, 0, type + 5}) answer.add(field);
  auto expected = balances();
  // All balances are compared after each reward, so types missing from the list, such as 0 or 23,
  // have to leave every one alone.
  for (auto& reward : YDropNode::read(answer, 1)) {
    reward->getAwardLogic();
    for (size_t i = 0; i < std::size(types); i++)
      if (types[i] == reward->getDropType()) expected[i] += reward->getDropThingCount();
    EXPECT_EQ(balances(), expected) << reward->getDropType();
  }
  // Taking more coins than there are stops at 0 instead of going below.
  eng::make<YDropNode>(1, 0, 0, -800)->getAwardLogic();
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 0);
}

TEST_F(Game, LuckComesWithTheRewardsOfBattles) {
  // After the leading 0 two rewards of five fields follow. Only a last field of 1 means luck, 2
  // does not, and the lone 9 at the end is too short for a third.
  auto rewards = YDropNode::read({0, 1, 0, 0, 50, 1, 5, 100, 1, 1, 2, 9}, 1, YDropNode::WithLuck);
  ASSERT_EQ(rewards.size(), 2u);
  EXPECT_TRUE(rewards[0]->getLuckyObject());
  EXPECT_FALSE(rewards[1]->getLuckyObject());
  EXPECT_EQ(rewards[1]->getDropThingNumber(), 100);
}

TEST_F(Game, RewardsAreDescribed) {
  // A life of 3599 seconds is shown as 59 whole minutes. The chest's use of 2 is expected as 0, as
  // a reward that is only looked at cannot be used.
  write("award_items", "1\nserial;name;type;drop;quality;level;life;icon;description;grade;use;\n"
                       "7;Chest;;;;;3599;;;;2;\n31000001;Coins;\n");
  std::string shown;
  playerHooks.cardDetail = [&](int serial) { shown = eng::fmt("card %d", serial); };
  playerHooks.equipDetail = [&](int serial) { shown = eng::fmt("equipment %d", serial); };
  playerHooks.propDetail = [&](KRewardItemInfoModel& prop) {
    shown = eng::fmt("%s x%d, %d minutes, use %d", prop.getRewardItemInfo()->getRewardItemName(), prop.getStackCount(),
                     prop.getRewardItemDeadLine(), prop.getRewardItemInfo()->getUseType());
  };
  struct {
    int type, thing;
    const char* shown;
  } cases[] = {{4, 2001, "card 2001"},
               {7, 100, "equipment 100"},
               {10, 7, "Chest x3, 59 minutes, use 0"},
               {10, 8, ""},
               {1, 0, "Coins x3, -1 minutes, use 0"},
               {17, 0, ""},
               {22, 0, ""}};
  for (auto& c : cases) {
    // A case that opens nothing expects empty text, which the detail of the case before would
    // otherwise spoil.
    shown.clear();
    eng::make<YDropNode>(c.type, c.thing, 0, 3)->addAwardDetail();
    EXPECT_EQ(shown, c.shown) << c.type;
  }
}
