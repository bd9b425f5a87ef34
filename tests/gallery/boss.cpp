/*
 * Shows the screens around the boss: its hub, the room, rewards, rankings, and the outcome of a
 * fight. Screens are built anew by each page's function, either by name through screen() or
 * straight from a class. The outcome and the report draw on the same invented result.
 */
#include "boss/panels.h"
#include "boss/ranking.h"
#include "boss/report.h"
#include "boss/reward_tables.h"
#include "boss/room.h"
#include "navigation/screens.h"
#include "page.h"

using namespace eng;

static Page hub("boss hub", [] { return screen("TExperienceLayer"); });
// This and the next page differ only in the flag, so they show the two states of one controller
// with the same 3725.
static Page away("boss away", [] { return make<WWorldBossController>(false, 3725); });
static Page room("boss room", [] { return make<WWorldBossController>(true, 3725); });
static Page killers("boss rewards for killers", [] { return make<TKillerReward>(); });
static Page best("boss rewards for the best", [] { return make<TTopTenReward>(); });
static Page ranking("boss ranking", [] { return make<RWorldBossCompleteRank>(); });
static Page last("boss last ranking", [] { return make<RWorldBossCompleteRankCom>(); });
static Page friends("boss friends", [] { return screen("KWorldFriendAwardLayer"); });

// Only the killer flag varies; the name, rank and amounts stay equal, so differences between the
// slain and fought pages come from that flag.
static Ref<ZWorldbossResultInfo> result(bool killer) {
  auto result = make<ZWorldbossResultInfo>();
  result->setIsKiller(killer);
  result->setBossName("Gorgoth, Shaker of the Earth");
  result->setCurrentRank(12);
  result->setAttackTimes(3);
  result->setGlod(50000);
  result->setTotalDamage(1234567);
  result->setDropArray({make<YDropNode>(DropPrepaid, 0, 0, 50), make<YDropNode>(DropCardCore, 0, 0, 20),
                        make<YDropNode>(DropCard, 1061214, 1, 1)});
  return result;
}
static Page slain(
    "boss slain", [] { return screen("ZWorldBossBattleResultView", result(true)); }, 2);
static Page fought("boss fought", [] { return screen("ZWorldBossBattleResultView", result(false)); });
// The report takes a list of results, each paired with a kind; one entry is enough here.
static Page report("boss report", [] {
  return make<KWorldBossReportLayer>(
      std::vector<KWorldBossReportLayer::Report>{{result(false), KWorldBossReportLayer::TopTen}});
});
