#pragma once
// Where the players gather against the world boss: he himself, and below what the player can do now. As long as he is
// there, the room asks the server how it stands.
#include "boss/event.h"
#include "navigation/framed_screen.h"
#include "support/systems.h"
#include "tasks/tasks.h"
#include "ui/held_sheet.h"

class WWorldBossInfoLayer;
class WorldBossPanel;

class WWorldBossController : HeldSheet, public FramedScreen, public YTaskSystemNotification {
public:
  WWorldBossController(bool open, int seconds); // until he goes, or comes

private:
  void countRefreshTime(float);
  void ask(); // both; something may have changed
  void recieveWBActivityNotification(const BossActivity& activity);
  void recieveBossInfoNotification(const BossEvent& event);
  void showState();
  void worldBossReportNotification(ZWorldbossResultInfo* own, ZWorldbossResultInfo* ofRank) override;

  enum State { Unknown, Open, Resting, Closed } state_ = Unknown;
  BossEvent event_;
  int64_t changes_; // when he goes, or comes
  int64_t asked_ = 0;
  eng::Weak<WWorldBossInfoLayer> pages_;
  eng::Weak<WorldBossPanel> panel_;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { ask(); }};
};
