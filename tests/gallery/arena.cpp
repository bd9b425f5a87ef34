/*
 * Fills the arena and ladder screens with made-up answers of the server. Small helpers build
 * players, rivals, rewards and a season, and the pages vary a few values to reach different
 * states. Some screens take their data as arguments; others read it from shared managers, which
 * the page has to set before it makes the screen.
 */
#include "arena/fights.h"
#include "arena/screens.h"
#include "battle/replay/results.h"
#include "ladder/fights.h"
#include "navigation/screens.h"
#include "page.h"

using namespace eng;

namespace {

// Rank, name, hero, score and kills follow from the number: player 3 gets the long name, as 3
// divides by 3, hero 1028124 and a score of 1170.
RCCPvpRankItem player(int number) {
  constexpr int heroes[] = {1031221, 1031222, 1031223, 1028124, 1028125, 1041236, 1002114};
  RCCPvpRankItem player;
  player.userId = std::to_string(number);
  player.rank = number;
  player.name = number % 3 ? "Orrin" : "Alexandrina the Magnificent";
  player.hero = heroes[number % 7];
  player.experience = 20000;
  player.score = 1200 - 10 * number;
  player.kills = 20 - number;
  player.power = 12345;
  return player;
}

// Currency 0 goes with price 0, any other with 2000.
RCCPvpFindOpponent rivals(int type, int currency) {
  RCCPvpFindOpponent rivals{.code = 0, .type = type, .nextCurrency = currency, .nextPrice = currency ? 2000 : 0};
  for (int i = 1; i <= 5; i++) {
    rivals.players.push_back(player(i));
    rivals.players.back().rank = 0; // the server tells none
  }
  return rivals;
}

Ref<YDropNode> reward(int type, int count) { return make<YDropNode>(type, 0, 0, count); }

Ref<Node> season(int rank, int score, bool joined) {
  RCCPvpRankModel ranking{.code = 0};
  // Who has not joined gets no rewards, even with a rank and a score, as on the page of the last
  // season.
  if (joined) ranking.rewards = {reward(18, 300), reward(2, 100), reward(1, 50000), reward(8, 60), reward(3, 20)};
  // Eleven players in order, then number 143 in place of the twelfth, so the ranks have a gap.
  for (int i = 1; i <= 12; i++) ranking.players.push_back(player(i == 12 ? 143 : i));
  return seasonRanking({.code = 0, .rank = rank, .score = score, .joinBattle = joined}, ranking);
}

const Page entry("arena 1 entry", [] { return screen("RPvpInter"); });
const Page home("arena 2 home", [] { return arenaHome({.code = 0, .rank = 12, .score = 730, .joinBattle = true}); });
const Page homeThird("arena 2 home, third",
                     [] { return arenaHome({.code = 0, .rank = 3, .score = 1730, .joinBattle = true}); });
const Page homeLast("arena 2 home, last season",
                    [] { return arenaHome({.code = 0, .rank = 3, .score = 730, .haveQua = true}); });
const Page homeNew("arena 2 home, new", [] { return arenaHome({.code = 0, .haveQua = true}); });
const Page types("arena 2 types", [] { return rivalTypes(); });
const Page choice("arena 3 rivals", [] { return rivalChoice(rivals(EqualRivals, 0)); });
const Page paid("arena 4 rivals for coins", [] { return rivalChoice(rivals(EqualRivals, 1)); });
const Page qualifier("arena 5 qualifier", [] { return rivalChoice(rivals(Qualifier, 0)); });
const Page bonus("arena 6 bonus", [] { return bonusWheels({}); });
const Page drawn("arena 7 bonus drawn", [] {
  RCCPvpBattleManager::shareRCCPvpBattleManager()->setBuffSkill(700107);
  auto wheels = bonusWheels({});
  // The manager is shared: a skill left set would still be there for pages built later. So the
  // wheels have to read it while they are made.
  RCCPvpBattleManager::shareRCCPvpBattleManager()->setBuffSkill(0);
  return wheels;
});
const Page never("arena 8 season, new", [] { return season(0, 0, false); });
const Page running("arena 8 season", [] { return season(4, 730, true); });
const Page last("arena 8 season, last", [] { return season(4, 730, false); });
const Page arenaRewards("arena 9 rewards", [] { return screen("WPvpRankReward"); });
const Page ladderRewards("arena 9 rewards of the ladder", [] { return screen("RCCPvpHightLadderTotalReward"); });
const Page ladderLost(
    "arena result ladder",
    [] {
      // Name and power go into the shared controller first, as the screen gets no arguments; they
      // stay there afterwards.
      auto* ladder = RHightLadderController::shareHightLadderController();
      ladder->setNickName("Alexandrina the Magnificent");
      ladder->setTeamPower(123456);
      return screen("WPvpLadderAccountUI");
    },
    1.5);

// Honour 0 and an empty list of drops make the page with nothing won; the scores stay 20 and 3 in
// both.
Ref<Node> result(int honour, std::vector<Ref<YDropNode>> drops) {
  auto result = make<WPvpIntegralResultInfo>();
  result->setCurScore(20);
  result->setCurFriendScore(3);
  result->setFearless(honour);
  result->setdropArr(std::move(drops));
  return screen("WPvpIntegralAccountUI", result);
}
const Page won(
    "arena result",
    [] {
      return result(8, {reward(18, 5), reward(1, 1000)});
    },
    1.5);
const Page lost(
    "arena result, nothing", [] { return result(0, {}); }, 1.5);

} // namespace
