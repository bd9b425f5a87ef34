// The arena as the player meets it; the test answers what the screens ask.
#include "arena/fights.h"
#include "arena/screens.h"
#include "battle/replay/results.h"
#include "data/texts.h"
#include "engine/core/clock.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "network/stand_in.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/listed.h"
#include "player/lost_answers.h"
#include "player/prepaid.h"
#include "player/talents.h"
#include "player/teams.h"
#include "player/user.h"
#include "player/vigor.h"
#include "shell/server/tables.h"
#include "time_of.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

namespace {

// Joins the main scene with a table of answers by command. The amounts set here are the base of
// later checks: 100000 coins become 98000 or 96000, and 100 prepaid become 95.
struct ArenaScreens : MainScene, StandIn {
  ArenaScreens() {
    KUserInformationModel::shareKUserInformationModel()->setUserId("1");
    KExpLevelSystem::shareKExpLevelSystem()->setLevel(40);
    KCoinSystem::shareKCoinSystem()->setCoin(100000);
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(100);
  }
  // Builds an answer with one whole rival and the beginning of a second, which must not be shown.
  // What was paid for this answer comes first, then the currency and the price of the next one.
  static Fields rivals(int type, int paidWith, int paid, int currency, int price, const char* name) {
    return {0, type, paidWith, paid, 0, currency, price, "7", name, 30, 1031221, 0, 900, 120, 2, 4500, "8", "cut off"};
  }
};

// The second team has all that counts.
struct Power : Play {
  // Lets a row be written as one string with spaces. Where a row goes on in a second literal, the
  // first has to end with a space.
  static server::Fields row(const std::string& fields) { return server::split(fields, ' '); }
  // Card a stands in the second team alone, and the modes point to that team. Taking the first
  // team by mistake would give another power and another leader.
  Power()
      : Play({{"cards", row("a 1019134 0 3 30000 0 20 100041 100301 100381 0 sword 0 0 0 0 0 "
                            "b 1036111 0 0 600 0 20 100131 0 0 0 0 0 0 0 0 0")},
              {"equipment", row("sword 130050 a 20 5 2 78 0 26 0 0 0 208 0 0 0 0 0 2 305 105 1 307 6 0 250 0 0 0 0")},
              {"talents", row("101 3 201 2 301 1")},
              {"team-1", {"b"}},
              {"team-2", {"a", "b"}},
              {"team-of-mode", {"2", "2", "2"}},
              {"arena-score", {"100"}}}) {}
};

} // namespace

TEST_F(Power, IsTheSameToOthersAsToThePlayer) {
  WTalentSystem::shareSystem(); // they count, too
  ASSERT_TRUE(upToDate());
  // The name given here is how the player is found again in the ranking.
  net->askQuietly(2, {"Alba"}, [](bool, const Fields&) {});
  RCCPvpRankItem told;
  request207([&](const RCCPvpRankModel& ranking) {
    for (auto& player : ranking.players)
      if (player.name == "Alba") told = player;
  });
  ASSERT_TRUE(upToDate());
  // Keeps the next comparison from passing with two empty values.
  EXPECT_GT(told.power, 500);
  EXPECT_EQ(told.power, myPower());
  EXPECT_EQ(told.hero, 1019134) << "who leads the team that he has chosen";
}

TEST_P(LostAnswers, OfTheArena) {
  ASSERT_TRUE(upToDate());
  for (auto value : {"arena-score 100", "today-arena-refreshes 3"}) server->control(std::string("set ") + value);
  std::string rival, shown;
  // Writes the price and the rivals into shown each time, but keeps the first rival's id, so that
  // a repeated fight is asked for against the same one.
  const auto found = [&](const RCCPvpFindOpponent& rivals) {
    shown = fmt("%d %d", rivals.nextCurrency, rivals.nextPrice);
    for (auto& player : rivals.players) shown += " " + player.userId;
    if (rival.empty()) rival = rivals.players.at(0).userId;
  };
  // Asks for the rivals again whenever the screens are loaded, so that shown follows the server
  // after an answer was lost.
  const systems::Hook<systems::Load> screen(systems::Load::Screens, [&] { request208(EqualRivals, found); });
  // This has to come before the fight, which needs the rival's id.
  request208(EqualRivals, found);
  showsWhatIsTrue({{"a fight",
                    [&] {
                      net->ask(211, {1, rival, 1, "card-2009331", 0, 0, 0, 0, 0, 0, 0, 0}, {});
                    }},
                   {"other rivals", [&] { request210({.type = EqualRivals, .nextCurrency = 1}, found); }},
                   {"a bonus", [] { request205(CoinWheel, {}); }}},
                  [&] { return shown; });
}

TEST_F(ArenaScreens, TellHowThePlayerStands) {
  // Without points the home screen tells B-386; with points it depends on whether the player has
  // joined. The ranking has a text of its own, B-399, for one who has joined and has points, and
  // otherwise repeats that of the home screen.
  struct {
    int score;
    bool joined;
    const char* told;
  } cases[] = {{0, true, "B-386"}, {730, true, "B-382"}, {730, false, "B-384"}};
  for (auto& [score, joined, told] : cases) {
    open(arenaHome({.code = 0, .rank = 12, .score = score, .joinBattle = joined}));
    EXPECT_TRUE(rig.shown(words(told))) << told;
    open(seasonRanking({.code = 0, .rank = 12, .score = score, .joinBattle = joined}, {.code = 0}));
    EXPECT_TRUE(rig.shown(words(joined && score ? "B-399" : told))) << told;
  }
}

TEST_F(ArenaScreens, ShowARankingOfAThousandAtOnce) {
  RCCPvpRankModel ranking{.code = 0};
  for (int i = 1; i <= 1000; i++) {
    RCCPvpRankItem player;
    // Rank 700 gets the player's own id, the others 1001 to 2000. The list has to open at that
    // place, far below its beginning.
    player.userId = std::to_string(i == 700 ? 1 : 1000 + i);
    player.name = "Rival " + std::to_string(i);
    player.rank = i;
    player.hero = 1031221;
    player.kills = 3;
    ranking.players.push_back(player);
  }
  EXPECT_LT(timeOf([&] { main->setLayerNoVisible(seasonRanking({}, ranking)); }), 50) << "ms";
  rig.settle();
  EXPECT_TRUE(rig.shown("Rival 700"));
  EXPECT_LT(scrolling(), 4);
}

TEST_F(ArenaScreens, BeginAnewWhenASeasonEnds) {
  // The last field is 2, and the clock is later put 2.5 seconds ahead, just past it.
  answers[206] = {0, 3, 730, 0, 1, 2};
  open(screen("RPvpInter"));
  tap("pvp_jifensai");
  EXPECT_TRUE(rig.shown("pvp_inte_start_battle_text"));
  // The new state must be waiting before time moves on, since the screen asks for it by itself
  // during the step.
  answers[206] = {0, 3, 730, 1, 0, 600000};
  // The moment is computed once, so the clock stands still during the step.
  setClock([then = nowMs() + 2500] { return then; });
  rig.step(1.5);
  // The clock is set for the whole program and would otherwise reach into later tests.
  setClock(nullptr);
  EXPECT_TRUE(rig.shown("pvp_inte_start_qua_text"));
}

TEST_F(ArenaScreens, OfferOtherRivalsForTheirPrice) {
  // Command 208 brings the first rivals, 210 the other ones. The first change costs nothing and
  // announces 2000 coins, the second takes them and announces 5 prepaid, and the third takes
  // those.
  answers[208] = rivals(EqualRivals, 0, 0, 0, 0, "Orrin");
  answers[210] = rivals(EqualRivals, 0, 0, 1, 2000, "Hob");
  open(rivalTypes());
  tap("pvp_inte_findbattle2");
  EXPECT_TRUE(rig.shown("Orrin"));
  EXPECT_FALSE(rig.shown("cut off"));
  tap("btn_refresh_normal");
  EXPECT_TRUE(rig.shown("Hob"));
  EXPECT_TRUE(rig.shown("2000"));
  answers[210] = rivals(EqualRivals, 1, 2000, 2, 5, "Alba");
  tap("btn_refresh_normal");
  // The request names the kind of rivals and the currency that was offered before.
  EXPECT_THAT(requests[210].texts(), ElementsAre("1", "1"));
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 98000);
  answers[210] = rivals(EqualRivals, 2, 5, 2, 5, "Orrin");
  tap("btn_refresh_normal");
  EXPECT_EQ(KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), 95);

  // What it costs has changed with the day.
  answers[208] = rivals(Qualifier, 0, 0, 0, 0, "Hob");
  // Runs what is hooked to the loading of screens, so the open screen asks 208 again and must
  // follow an answer of another kind.
  systems::Hook<systems::Load>::run(systems::Load::Screens, systems::Load::Screens);
  EXPECT_TRUE(rig.shown("Hob"));
  EXPECT_TRUE(rig.shown(words("B-390"))) << "and the season, too";
  EXPECT_FALSE(rig.shown("btn_refresh_normal"));
}

TEST_F(ArenaScreens, DrawABonus) {
  open(bonusWheels({}));
  // The third field is the price, 100000 - 4000 = 96000, and the last one the skill that is won.
  answers[205] = {0, 0, 4000, 700107};
  const Vec coins = *rig.shown("baptize_slot_bg") - Vec{0, 80};
  rig.tap(coins);
  // A short step, so that the layer that holds off taps is still there. The coins are already
  // taken by then.
  rig.step(.1);
  EXPECT_TRUE(LNoClickLayer::getIsExist());
  EXPECT_LT(blocked(), 4);
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 96000) << "what the server says";
  EXPECT_TRUE(rig.shown("cell_next"));

  // Another one takes its place, if he wants.
  rig.tap(coins);
  // A bonus is held now, so the tap leads to a question first. T-010 declines it and nothing is
  // asked; after T-009 the draw is refused.
  rig.settle();
  EXPECT_TRUE(rig.shown(words("B-396")));
  tap(words("T-010"));
  answers[205] = {1};
  rig.tap(coins);
  rig.settle();
  tap(words("T-009"));
  EXPECT_TRUE(rig.shown(words("B-015")));
  EXPECT_FALSE(LNoClickLayer::getIsExist());
  tap(words("T-009"));
  // A refused draw leaves the earlier bonus in place.
  EXPECT_EQ(RCCPvpBattleManager::shareRCCPvpBattleManager()->getBuffSkill(), 700107);
  EXPECT_TRUE(rig.shown("cell_next"));
}

TEST_F(ArenaScreens, BeginAnewWhenARivalIsNoLongerOffered) {
  answers[206] = {0, 3, 730, 0, 1};
  // A fight needs a team and enough vigour, so one card is made and both team answers name it by
  // its id.
  KCardSystem::shareKCardSystem()->addCardInfoModelToList(make<KCardInfoModel>("a", 1006114));
  auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  teams->protocolCallback18(false, {0, 7, 7, 7, 7, 0, 0, 1, "a", 0, 0});
  teams->protocolCallback216(false, {0, 7, "a", 0, 0, 0, 0, 0});
  KUserInformationModel::shareKUserInformationModel()->setImperium(1000);
  KVigorSystem::shareKVigorSystem()->setEnergyMaxLimit(20);
  KVigorSystem::shareKVigorSystem()->setEnergy(20);
  open(rivalTypes());
  prepareFight(EqualRivals, "7");
  rig.settle();
  auto* manager = RCCPvpBattleManager::shareRCCPvpBattleManager();
  manager->setBuffSkill(700107);
  // Nothing is set for 211 yet, so this request is lost.
  tap("btn_1_battlefield_normal");
  EXPECT_EQ(manager->getBuffSkill(), 0) << "a fight whose answer is lost may have used it up";
  // With this refusal the player goes back to the choice of rivals, from which the back button
  // leads home.
  answers[211] = {2};
  tap("btn_1_battlefield_normal");
  EXPECT_TRUE(rig.shown(words("B-221")));
  tap(words("T-009"));
  EXPECT_TRUE(rig.shown("pvp_inte_start_battle_text"));
  tap("back_button");
  EXPECT_TRUE(rig.shown("pvp_huangdiban1"));
}

TEST_F(ArenaScreens, LeadFromAResultBackToTheArena) {
  answers[206] = {0, 3, 730, 0, 1};
  auto result = make<WPvpIntegralResultInfo>();
  result->setCurScore(20);
  result->setFearless(5);
  main = open(LTabBarController::goBackScene([=] { return screen("WPvpIntegralAccountUI", result); }));
  EXPECT_THAT(asked, testing::Contains(10)) << "which tells how much honour he has now";
  // The same spot is tapped twice: at once, when it must not close the result, and after a second,
  // when it does.
  rig.tap(Vec{160, 30});
  EXPECT_TRUE(rig.shown("+20")) << "it can be read first";
  rig.step(1);
  rig.tap(Vec{160, 30});
  rig.settle();
  EXPECT_TRUE(rig.shown("pvp_inte_start_battle_text"));
  tap("back_button");
  EXPECT_TRUE(rig.shown("pvp_huangdiban1"));

  answers.erase(206); // the line is lost
  // Without the answer to 206 the season cannot be shown, so the result leads to the arena's first
  // page instead.
  main = open(LTabBarController::goBackScene([=] { return screen("WPvpIntegralAccountUI", result); }));
  rig.step(1);
  rig.tap(Vec{160, 30});
  rig.settle();
  EXPECT_TRUE(rig.shown("pvp_huangdiban1"));
}
