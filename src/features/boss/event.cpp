/*
 * Asks the server about the boss and turns the numbered fields of the answer into a struct for the
 * caller. A failed request is told as well, through code, so callers look at that first.
 */
#include "boss/event.h"

#include "network/manager.h"

#include <algorithm>

static auto* net() { return YNetManager::shareYNetManager(); }

void WWorldBossConnectServer::requestWBActivityListProtocol(Answer<BossActivity> told) {
  net()->ask(161, {}, [=](bool failed, const Fields& answer) {
    told({answer.result(failed, 2), answer.num(1) == 1, answer.num(2)});
  });
}

void WWorldBossConnectServer::requestBossInfoProtocol(bool wait, Answer<BossEvent> told) {
  // The order is that of the fields in the answer. Position is not read, but it keeps the later
  // ones at their numbers.
  enum { Code, Open, Players, Stage, Position, Health, CoolDown, Interval, Revival, Super };
  const auto read = [=](bool failed, const Fields& answer) {
    told({.code = answer.result(failed, Super),
          .open = answer.num(Open) != 0,
          .players = std::max(0, answer.num(Players)),
          .stage = answer.num(Stage),
          .health = std::clamp(answer.real(Health), 0.f, 1.f),
          .coolDown = std::max(0, answer.num(CoolDown)),
          .interval = std::max(1, answer.num(Interval)),
          .revival = answer.num(Revival),
          .super = answer.num(Super)});
  };
  // Both ways share one reader; wait only chooses how the request is made.
  wait ? net()->ask(162, {}, read) : net()->askQuietly(162, {}, read);
}
