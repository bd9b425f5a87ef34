/*
 * Keeps the moments at which two draws come free and publishes how many are free as news. Answers
 * to 365 and successful ones to 366 carry the seconds left; setClocks turns them into moments on
 * the device's clock, so the time can then be told without the server. A ticker repeats the count
 * each second.
 */
#include "activities/raffle.h"

#include "data/config.h"
#include "navigation/news.h"
#include "network/manager.h"
#include "player/levels.h"
#include "player/user.h"
#include "support/systems.h"

#include <algorithm>

using Raffle = JCarnivalSystem;
static const systems::Hook clean(systems::Clean::Carnival, Raffle::cleanJCarnivalSystem);
static const systems::Hook load(systems::Load::Carnival, [] { Raffle::shareJCarnivalSystem()->requestLeftTime(); });

bool Raffle::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this, {{365, &Raffle::protocolCallback365}});
  return true;
}

int Raffle::opensAt() { return config::num("Config_of_Time_Free_Bonus", "limit_grade", 1); }

void Raffle::requestLeftTime() {
  if (config::num("Config_of_Time_Free_Bonus", "limit_grade") >= 1)
    YNetManager::shareYNetManager()->sendDataToGameConnectServer(365);
}

int64_t Raffle::getLeftTime(FreeDraw draw) const {
  // A moment that has passed gives 0, which means free.
  return std::max<int64_t>(0, freeAt_[draw] - KUserInformationModel::deviceTime());
}
int Raffle::hintNumber() const { return !getLeftTime(LuckyDraw) + !getLeftTime(GrandDraw); }

void Raffle::countNews() {
  const bool open = opensAt() >= 0 && KExpLevelSystem::shareKExpLevelSystem()->getLevel() >= opensAt();
  const int news = open ? hintNumber() : 0;
  // The count runs every second, so it is written only when it has changed.
  if (newsOf("KWelfareLayer", "raffle") != news) setNews("KWelfareLayer", "raffle", news);
}

void Raffle::setClocks(const Fields& answer) {
  // Fields 1 and 2 hold the seconds for both draws in either answer. With 30 left at device time
  // 1000, a draw is free at 1030.
  for (int draw : {LuckyDraw, GrandDraw})
    freeAt_[size_t(draw)] = KUserInformationModel::deviceTime() + std::max(0, answer.num(1 + draw));
  countNews();
  // Replaces the earlier ticker, so repeated answers do not pile up counts.
  watch_ = eng::Ticker(1, {this, &Raffle::countNews});
}

void Raffle::protocolCallback365(bool failed, const Fields& answer) {
  if (answer.result(failed, 2) == 0) setClocks(answer);
}

void Raffle::requestLuckDraw(FreeDraw draw, Answer<Drawn> told) {
  // Draws are numbered from 1 in the request, so LuckyDraw goes out as 1.
  YNetManager::shareYNetManager()->ask(366, {draw + 1}, this, &Raffle::drawn, told);
}

Raffle::Drawn Raffle::drawn(bool failed, const Fields& answer) {
  enum { Code, LuckyLeft, GrandLeft, Count, Prizes };
  Drawn drawn{answer.result(failed, Count)};
  if (drawn.code > 0) requestLeftTime(); // the clocks may differ
  if (drawn.code != 0) return drawn;
  setClocks(answer);
  drawn.prizes = YDropNode::read(answer, Prizes);
  for (auto& prize : drawn.prizes) prize->getAwardLogic();
  return drawn;
}
