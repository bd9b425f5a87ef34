/*
 * Keeps the boss's room in step with the server through two answers: the activity tells when he
 * goes or comes, the event how the fight stands. Either way showState derives one state from the
 * event and swaps the lower panel only when that state changes. A poll each second asks for the
 * event again once its interval is over, and the panels get ask as the call to make.
 */
#include "boss/room.h"

#include "boss/pages.h"
#include "boss/panels.h"
#include "boss/report.h"
#include "navigation/screens.h"
#include "player/user.h"

using namespace eng;
namespace server = WWorldBossConnectServer;

static int64_t now() { return KUserInformationModel::deviceTime(); }

WWorldBossController::WWorldBossController(bool open, int seconds)
    : HeldSheet("worldboss.plist"), FramedScreen("worldboss_title_worldboss.png"), changes_(now() + seconds) {
  YTaskSystem::shareYTaskSystem()->registerNotificationList(this);
  if (open) {
    // Counts as the first question, so the poll doesn't ask again before the interval is over.
    // Until the answer comes there is neither page nor panel.
    asked_ = now();
    server::requestBossInfoProtocol(true, {this, &WWorldBossController::recieveBossInfoNotification});
  } else {
    showState();
    if (seconds <= 0) ask(); // he may have come already
  }
  every("poll", 1, {this, &WWorldBossController::countRefreshTime});
}

// What the server tells.

void WWorldBossController::countRefreshTime(float) {
  // The interval runs from the last question, not from its answer. While he is away, nothing is
  // polled.
  if (state_ == Closed || now() < asked_ + event_.interval) return;
  asked_ = now();
  server::requestBossInfoProtocol(false, {this, &WWorldBossController::recieveBossInfoNotification});
}

void WWorldBossController::ask() {
  server::requestWBActivityListProtocol({this, &WWorldBossController::recieveWBActivityNotification});
  server::requestBossInfoProtocol(true, {this, &WWorldBossController::recieveBossInfoNotification});
}

void WWorldBossController::recieveWBActivityNotification(const BossActivity& activity) {
  if (activity.code != 0) return;
  // Kept as a moment, so that a panel made later gets what is left: 90 seconds told at 1000 give
  // 1090, and a panel made at 1030 starts with 60.
  changes_ = now() + activity.seconds;
  // If the answer doesn't match the state shown, its time belongs to the other panel, which takes
  // it from changes_ when it is made.
  if (panel_ && activity.open == (state_ != Closed)) panel_->refresh(activity.seconds);
}

void WWorldBossController::recieveBossInfoNotification(const BossEvent& event) {
  if (event.code != 0) return;
  event_ = event;
  // He has just gone, so the time until he comes is needed. This must precede showState, which
  // sets state_ to Closed.
  if (!event.open && state_ != Closed)
    server::requestWBActivityListProtocol({this, &WWorldBossController::recieveWBActivityNotification});
  showState();
}

// What it shows.

void WWorldBossController::showState() {
  const State state = !event_.open ? Closed : event_.coolDown > 0 ? Resting : Open;
  if (!pages_) pages_ = put(body, make<WWorldBossInfoLayer>());
  pages_->reloadData(event_);
  if (state != std::exchange(state_, state)) {
    if (panel_) panel_->remove();
    const Call<void()> over{this, &WWorldBossController::ask};
    Ref<WorldBossPanel> panel;
    if (state == Closed) panel = make<WActivityEndInfoLayer>(over);
    if (state == Open) panel = make<WWorldBossNormalLayer>(over);
    if (state == Resting)
      panel = make<WWorldBossRevivalLayer>(over, Call<void()>{this, [this] {
                                                                // Ends the rest here without waiting for the server:
                                                                // with no cool-down left, an open event gives Open,
                                                                // and the panel is swapped.
                                                                event_.coolDown = 0;
                                                                showState();
                                                              }});
    panel_ = put(body, panel, {.at = {0, 0}, .anchor = {0, 0}, .z = 2});
    panel_->refresh(int(changes_ - now()));
  }
  // Also without a change of state, so that the panel follows each new event.
  panel_->show(event_);
}

void WWorldBossController::worldBossReportNotification(ZWorldbossResultInfo* own, ZWorldbossResultInfo* ofRank) {
  // Only one report is shown, and that of the rank goes first.
  if (ofRank) KWorldBossReportLayer::show({{Ref(ofRank), KWorldBossReportLayer::TopTen}});
  else KWorldBossReportLayer::show({{Ref(own), KWorldBossReportLayer::Own}});
}

static const screens::Row row("WWorldBossController", [](const Value& about) {
  // Without a list he counts as away with 0 seconds left, so the room asks at once.
  return make<WWorldBossController>(about.list() && about.list()->number(0) == 1,
                                    about.list() ? about.list()->number(1) : 0);
});
