#pragma once
// Who has done most to the world boss, below those who have slain one: in the event that runs, and in the last one,
// with what it has brought the player.
#include "navigation/framed_screen.h"
#include "navigation/player_row.h"
#include "player/rewards.h"
#include "support/systems.h"
#include "ui/held_sheet.h"

class Ranking;

struct BossRanking {
  enum { Known, Counting, None }; // codes; the second one ends after some seconds
  int code = Fields::failed;
  int seconds = 0;
  std::vector<PlayerEntry> entries{};
};
void requestBossRanking(Answer<BossRanking> told);

class RWorldBossCompleteRank : HeldSheet, public FramedScreen {
public:
  RWorldBossCompleteRank();

private:
  void ask();
  void show(const BossRanking& ranking);
  Ranking* list_;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { ask(); }};
};

class RWorldBossCompleteRankCom : HeldSheet, public FramedScreen {
public:
  RWorldBossCompleteRankCom();

private:
  void ask();
  void told(const BossRanking& ranking);
  void visibleCd(int seconds);
  void showOwn(const PlayerEntry* own, const std::vector<eng::Ref<YDropNode>>& rewards);
  eng::Node *own_, *line_;
  Ranking* list_;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { ask(); }};
};
