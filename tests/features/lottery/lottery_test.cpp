#include "engine/core/clock.h"
#include "lottery/results.h"
#include "lottery/system.h"
#include "lottery/walk.h"
#include "navigation/guide.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "network/stand_in.h"
#include "player/coins.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "ui/alerts.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

// Requests wait here until the test answers them.
struct Lottery : MainScene, StandIn {
  Lottery() : StandIn(Waits) {
    playerHooks.recharge = [this](const char*) { shopOffers++; };
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(1000);
    KCoinSystem::shareKCoinSystem()->setCoin(10000);
    KExpLevelSystem::shareKExpLevelSystem()->setLevel(40);
  }
  // Of these: a draw for diamonds that can be made twice, a board, and a free one for which the player waits.
  void open(const std::vector<int>& ids) {
    // Row 1 costs 100 diamonds, row 3 costs 2000 coins, and the 3600 in row 4 is the hour its
    // player still has to wait.
    static const std::map<int, Fields> rows = {{1, {1, 0, 100, 200, 2, 0, 0, 0, 0, 100, 1050136, 30}},
                                               {3, {3, 3, 0, 0, 0, 0, 0, 10, 1, 2000, 0, 30}},
                                               {4, {4, 2, 0, 0, 1, 3600, 0, 0, 3, 0, 0, 30}}};
    main->setLayerNoVisible(screen("GLotteryList"));
    Fields list{0};
    for (int id : ids) add(list, rows.at(id));
    list.add(5); // cut short
    answer(83, list);
  }
  void tap(const char* name) {
    rig.step(.1, 4); // alerts hear nothing in their first moment
    rig.tap(name);
    rig.step(.1);
  }
  // The scene goes first, while the systems its layers use are still there. The recharge hook
  // holds this fixture's pointer, so it must be emptied before the fixture is gone.
  ~Lottery() override {
    stage().replace(make<Scene>());
    rig.step();
    YNetManager::cleanAllSystem();
    YNetManager::hooks = {};
    playerHooks = {};
  }
  static int diamonds() { return KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(); }
  static int coins() { return int(KCoinSystem::shareKCoinSystem()->getCoin()); }

  int shopOffers = 0;
};

static const Fields oneHero{0, 0, 100, 1, 60, 30, 0, 4, 1031221, 1, 1, "card"};

TEST_F(Lottery, SettlesADrawOnceAndAsFarAsItIsTold) {
  open({1});
  // The second answer takes 500 coins (10000 - 500 + 2000 = 11500) and lists three prizes: the
  // first counts, the one of kind 9 is passed over and the third breaks off. The third answer
  // promises nine lucky heroes but brings one, which is kept. An answer that ends before the luck,
  // or a refusal with 2, takes nothing.
  const struct {
    Fields answer;
    int diamonds, coins, luck;
    std::vector<int> lucky, drawn;
  } cases[] = {
      {oneHero, 900, 12000, 60, {}, {1031221}},
      {{0, 1, 500, 0, 70, 10, 1, 1050136, 5, 130001, 1, 1, 0, 9, 1, 1, 1, 0, 4, 1},
       1000,
       11500,
       70,
       {1050136},
       {130001}},
      {{0, 2, 500, 0, 70, 10, 9, 1}, 1000, 12000, 70, {1}, {}},
      {{0, 0, 100, 0, 70, 10, 0, 5, 0, 1, 1, 0}, 900, 12000, 70, {}, {}},
      {{0, 0, 100}, 1000, 10000, 70, {}, {}},
      {{2}, 1000, 10000, 70, {}, {}},
  };
  // Only the purse is filled again for each case. The luck carries over, so the last two cases,
  // which change nothing, still expect 70.
  for (auto& c : cases) {
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(1000);
    KCoinSystem::shareKCoinSystem()->setCoin(10000);
    LotteryDraw told;
    lotteries()->sendLottery(1, [&](const LotteryDraw& draw) { told = draw; });
    answer(84, c.answer);
    std::vector<int> drawn;
    for (auto& prize : told.prizes) drawn.push_back(prize.serial);
    EXPECT_EQ(diamonds(), c.diamonds);
    EXPECT_EQ(coins(), c.coins);
    EXPECT_EQ(lotteries()->find(1)->luck, c.luck);
    EXPECT_EQ(told.luckyHeroes, c.lucky);
    EXPECT_EQ(drawn, c.drawn);
  }
}

TEST_F(Lottery, LeadsFromTheRowToTheHeroAndBack) {
  open({1, 4});
  tap("lottery_row_name_4");
  EXPECT_TRUE(rig.shown("This draw is not ready yet")) << "it is free again in an hour";
  tap("OK");
  tap("lottery_row_name_1");
  EXPECT_EQ(waiting(84), 0) << "it asks first";
  tap("OK");
  ASSERT_EQ(waiting(84), 1);
  answer(84, oneHero);
  EXPECT_EQ(diamonds(), 900);
  EXPECT_EQ(waiting(83), 1) << "the list is brought up to date";

  // Tapped through the rig itself, because the fixture's tap would first let .4 seconds pass.
  rig.tap(Vec{10, 240});
  EXPECT_TRUE(rig.shown("lottery_animation_background")) << "this tap came too early";
  rig.step(.1, 11);
  rig.tap(Vec{10, 240});
  rig.step();
  EXPECT_FALSE(rig.shown("lottery_animation_background"));
  EXPECT_TRUE(rig.shown("Snik Boltbiter"));

  tap("btn_goon_summon_normal");
  tap("OK");
  ASSERT_EQ(waiting(84), 1);
  answer(84, oneHero);
  EXPECT_FALSE(rig.shown("Snik Boltbiter")) << "the first one has gone";
  rig.step(.1, 200); // this one ends by itself
  EXPECT_TRUE(rig.shown("Snik Boltbiter"));
  // The list asked for after a draw is not answered in this test, so both draws must have been
  // counted without it.
  EXPECT_FALSE(rig.shown("btn_goon_summon_normal")) << "he could draw twice";
  tap("btn_back_normal");
  EXPECT_TRUE(rig.shown("title_lottery"));
  EXPECT_EQ(main->getShowLayer(0), nullptr);
}

TEST_F(Lottery, WithoutAnAnswerToTheNextDrawTheLastResultGoes) {
  open({1});
  tap("lottery_row_name_1");
  tap("OK");
  answer(84, oneHero);
  rig.step(.1, 200);
  tap("btn_goon_summon_normal");
  tap("OK");
  // True makes the request fail instead of bringing fields.
  answer(84, {}, true);
  rig.step(.1);
  EXPECT_FALSE(rig.shown("btn_goon_summon_normal")) << "it hides what he has paid and got";
}

TEST_F(Lottery, OfTenHeroesTheFrontOneHasButtons) {
  open({1, 4});
  std::vector<Prize> heroes;
  for (int hero : {1031221, 1036111, 1044133})
    for (auto& prize : Prize::read({int(Prize::Hero), hero, 1, 1, 0}, 0, 5)) heroes.push_back(prize);
  overlayScreen(make<JLotteryLayer>(DrawResult{.prizes = heroes}));
  rig.step(.1, 5);
  // Drags 200 to the left, so that the back button must work on the hero who is in front after the
  // turn.
  rig.down({250, 240});
  rig.move({50, 240});
  rig.up();
  rig.step(.1, 5);
  tap("btn_back_normal");
  EXPECT_EQ(main->getShowLayer(0), nullptr);
}

TEST_F(Lottery, GuideWaitsForTheFirstDraw) {
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  // From this state the opened list brings the guide to step 40, where it stays until the draw has
  // been shown; then it goes on to 41.
  guide->setGuideState(-39);
  open({1});
  EXPECT_EQ(guide->getGuideSerialNum(), 40);
  KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(99);
  tap("lottery_row_name_1");
  EXPECT_TRUE(rig.shown("You don't have enough diamonds."));
  EXPECT_EQ(shopOffers, 0) << "the guide does not lead through the shop";
  tap("OK");
  KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(100);
  tap("lottery_row_name_1");
  tap("OK");
  KUserInformationModel::shareKUserInformationModel()->setGuideFinishStateArr(
      std::vector<std::string>(KUserInformationModel::guideStates, "0"));
  answer(84, oneHero);
  answer(83, {0, 1, 0, 100, 200, 2, 0, 0, 0, 0, 100, 0, 30});
  EXPECT_FALSE(guide->covers()) << "nothing lies over the show";
  rig.step(.1, 100);
  EXPECT_TRUE(rig.shown("Snik Boltbiter"));
  EXPECT_EQ(guide->getGuideSerialNum(), 41);
}

TEST_F(Lottery, AsksForNothingThatThePlayerCannotPay) {
  open({1, 3});
  KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(99);
  tap("lottery_row_name_1");
  EXPECT_EQ(shopOffers, 1);
  KCoinSystem::shareKCoinSystem()->setCoin(1999);
  tap("lottery_row_name_3");
  EXPECT_TRUE(rig.shown("You don't have enough coins."));
  EXPECT_EQ(waiting(84) + waiting(80), 0);
}

TEST_F(Lottery, PaysForTheRowThatWasTapped) {
  open({3, 4, 1});
  tap("lottery_row_name_3");
  // The second field is how many seconds the board lasts; 0 means no end, so twenty seconds later
  // it is still there.
  answer(80, {0, 0, 2000, 5, 130001, 1, 1, 0});
  rig.step(1, 20);
  EXPECT_TRUE(rig.shown("icon_equip/item_130001.jpg")) << "their time has no end";
  tap("btn_begin_lottery_normal");
  answer(82, {2}); // it has closed
  rig.step(.1, 10);
  // Row 3 is gone, and row 1 moves from the third place to the second, which was row 4's. A draw
  // that went by the old places would pay for row 4.
  answer(83, {0, 4, 2, 0, 0, 1, 0, 0, 0, 3, 0, 0, 30, 1, 0, 0, 0, 50, 0, 0, 0, 0, 100, 0, 30});
  rig.step(.1, 10);
  EXPECT_FALSE(rig.shown("lottery_row_name_3"));
  tap("lottery_row_name_1");
  tap("OK");
  EXPECT_EQ(requests[84].num(0), 1);
}

TEST(Board, LightWandersOnlyOverCardsThatAreLeft) {
  std::mt19937 random(1);
  const std::array<bool, 9> boards[] = {{},
                                        {true, true, true, true, false, false, true, true, true},
                                        {false, true, false, true, true, true, false, true, false}};
  // The light may start from a card that is already taken, but the won card must still be there,
  // so a taken one is passed over.
  for (auto& taken : boards)
    for (int won = 0; won < 9; won++)
      for (int from = 0; from < 9 && !taken[size_t(won)]; from++) {
        const auto steps = BoardWalk::find(from, won, taken, random);
        ASSERT_GE(steps.size(), 10u);
        ASSERT_LE(steps.size(), 15u);
        EXPECT_EQ(steps.back(), won);
        for (int cell : steps) EXPECT_FALSE(taken[size_t(cell)]);
      }
  std::vector<float> waits;
  // For 14 steps the wait falls by .1 a step to .25 at step 4, stays there through step 9, and
  // then grows from .3 by .25 a step to 1.05: 6.2 seconds in all.
  for (int step = 0; step < 14; step++) waits.push_back(BoardWalk::secondsBefore(step, 14));
  EXPECT_THAT(waits, testing::Pointwise(testing::FloatNear(.001f), {.65f, .55f, .45f, .35f, .25f, .25f, .25f, .25f,
                                                                    .25f, .25f, .3f, .55f, .8f, 1.05f}));
}

TEST_F(Lottery, BoardGivesItsCardsOneByOne) {
  open({3});
  tap("lottery_row_name_3");
  Fields cards{0, 3600, 2000};
  // The last field of a card tells whether it is taken: the first seven are, so 130008 and 130009
  // are left.
  for (int i = 0; i < 9; i++)
    for (int field : {5, 130001 + i, 1, 1, int(i < 7)}) cards.add(field);
  answer(80, cards);
  rig.step(.1, 10);
  EXPECT_TRUE(rig.shown("lottery_getted"));

  tap("btn_begin_lottery_normal");
  // This card takes 2000 coins; 3000 is the price of the next one, which the next answer takes,
  // leaving 5000.
  answer(82, {0, 1, 2000, 3000, 5, 130009, 1, 1, 0});
  EXPECT_EQ(coins(), 8000);
  tap("btn_begin_lottery_normal"); // while the light wanders: it only cuts that short
  EXPECT_EQ(waiting(82), 0);
  rig.step(.1, 30);
  tap("btn_begin_lottery_normal");
  answer(82, {0, 1, 3000, 4000, 5, 130008, 1, 1, 0});
  rig.step(.1, 30);
  tap("btn_begin_lottery_normal");
  EXPECT_EQ(waiting(82), 0) << "none is left";

  tap("btn_clip_normal");
  Fields dealt{0, 0, 10, 2000};
  for (int i = 0; i < 9; i++)
    for (int field : {5, 130011 + i, 1, 1}) dealt.add(field);
  dealt.add(2);
  answer(81, dealt);
  EXPECT_EQ(diamonds(), 990);
  EXPECT_EQ(coins(), 5000 + 2000);
  EXPECT_FALSE(rig.shown("lottery_getted"));
  // nowMs() is read once, so this clock stands still two seconds ahead, just when the board's 2
  // seconds are over. The real clock must be put back at the end.
  setClock([then = nowMs() + 2000] { return then; });
  rig.step(1, 2);
  EXPECT_TRUE(rig.shown("equip_lottery_back")) << "their time is up";
  setClock(nullptr);
}
