/*
 * Shows the ladder's screens from made-up answers, so that no server has to deliver them. stage()
 * makes one stage around the present time, ladder() joins two of them into the state of the whole
 * ladder, and players() makes a ranking. The pages hand these to the functions that build the
 * screens.
 */
#include "ladder/screens.h"
#include "navigation/screens.h"
#include "page.h"
#include "player/user.h"

using namespace eng;

namespace {

constexpr int64_t day = 86400;

// The stage began a day ago and ends in three days, whatever the date. The time left is set apart
// from these: 26 * 3600 + 125 is 93725 seconds, or 1 day, 2 hours, 2 minutes and 5 seconds.
LadderStage stage(bool open, int rank) {
  const int64_t now = KUserInformationModel::deviceTime();
  return {.isOpen = open, .from = now - day, .to = now + 3 * day, .rank = rank, .left = 26 * 3600 + 125};
}

// The two stages are opposites: when qualifying is open the total is closed, and the other way
// round.
RHightLadderInterInfor ladder(bool qualifying) {
  return {.code = 0,
          .qualifying = stage(qualifying, 23),
          .total = stage(!qualifying, 1234),
          .resultsEvery = 8 * 3600,
          .honour = 12345,
          .group = 2,
          .isFirst = false};
}

// The player stands among them.
RHightLadderRankData players(int list, int count, int own) {
  constexpr int heroes[] = {1031221, 1031222, 1031223, 1028124, 1028125, 1041236, 1002114};
  // The best rival is four places ahead but not before the first: own rank 6 gives 2, and 0 gives
  // 1.
  RHightLadderRankData data{.code = 0, .battleId = list, .myRank = own, .bestRival = std::max(1, own - 4)};
  const std::string id = KUserInformationModel::shareKUserInformationModel()->getMyUserId();
  // Ranks begin at 1, so an own rank of 0 matches no row and leaves the player out. A long name
  // comes at each fifth rank. Honour and power fall by integer division: rank 60 has 50 honour and
  // 2000 power.
  for (int rank = 1; rank <= count; rank++)
    data.rows.push_back({.rank = rank,
                         .honour = 3000 / rank,
                         .userId = rank == own ? id : "x" + std::to_string(rank),
                         .name = rank % 5 ? "Alba" : "Alexandrina the Magnificent",
                         .level = 30,
                         .hero = heroes[rank % 7],
                         .breakthroughs = rank % 4,
                         .experience = 90000,
                         .power = 120000 / rank});
  return data;
}

Page home("ladder 1 qualifying", [] { return ladderHome(ladder(true)); });
Page total("ladder 2 all together", [] { return ladderHome(ladder(false)); });
Page groups("ladder 3 groups", [] {
  // Just the second list holds the player, at rank 6, which agrees with group 2 in ladder().
  return ladderGroups(ladder(true), {players(1, 20, 0), players(2, 60, 6), players(3, 5, 0), players(4, 20, 0)});
});
Page ranking(
    "ladder 4 ranking", [] { return totalRanking(stage(true, 20)); }, 2);
Page shop("ladder 5 honour shop", [] { return honourShop(); });
Page opponent(
    "ladder 6 opponent",
    [] {
      return screen("RCCpvpOppInfor", list({"900005", 3456}));
    },
    2);

} // namespace
