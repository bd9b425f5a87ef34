/*
 * Holds what the server last told about the fairyland's gates, bags and adventures, and carries
 * out the player's requests there. A load takes two steps: 401 brings the counts and times, then
 * 412 the state of each gate, and only then are the listeners told. Later answers change the same
 * fields, book prices and rewards, and pass a result code to whoever asked. A ticker ends
 * adventures whose time is up.
 */
#include "fairyland/exploration.h"

#include "data/config.h"
#include "heroes/stage_progress.h"
#include "network/manager.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "support/systems.h"
#include "tasks/task_info.h"

static const systems::Hook clean(systems::Clean::HeroHub, PFairylandConnectionServer::cleanPFairylandConnectionServer);

static YNetManager* net() { return YNetManager::shareYNetManager(); }
static int64_t now() { return KUserInformationModel::deviceTime(); }

bool PFairylandConnectionServer::init() {
  net()->setCallBackTargetAndProtocolList(this, {{401, &PFairylandConnectionServer::protocolCallback401}});
  // Deadlines are kept as moments on the device's clock, so this check needs no request to the
  // server.
  clock_ = eng::Ticker(1, {this, &PFairylandConnectionServer::endWhatIsOver});
  return true;
}

void PFairylandConnectionServer::explore() {
  net()->ask(401, {}, {this, [this](bool failed, const Fields& answer) {
                         // 412 follows only a valid 401. read() itself tells nobody, so listeners
                         // do not see new counts beside old gates.
                         if (read(failed, answer))
                           net()->ask(412, {}, {this, &PFairylandConnectionServer::protocolCallback412});
                       }});
}

// What the server tells by itself; nobody waits for the rest.
void PFairylandConnectionServer::protocolCallback401(bool failed, const Fields& answer) {
  if (read(failed, answer)) net()->askQuietly(412, {}, {this, &PFairylandConnectionServer::protocolCallback412});
}

bool PFairylandConnectionServer::read(bool failed, const Fields& answer) {
  enum { Gate = 1, Bags, Adventures = 5, Resets = 12, EarlyEnds };
  // 15 is the highest field read below, the last of the three early ends.
  if (answer.result(failed, 15) != 0) return false;
  // Must compare before gate_ is overwritten. The first load opens nothing, since explored_ is
  // still false; later a step from 3 to 4 makes 4 the opened gate.
  if (explored_ && answer.num(Gate) > gate_ && answer.num(Gate) <= gates) opened_ = answer.num(Gate);
  gate_ = answer.num(Gate);
  resets_ = answer.num(Resets);
  for (int i = 0; i < 3; i++) {
    bags_[size_t(i)] = answer.num(Bags + i);
    // Presence and seconds alternate from field 5 on: the task, at i = 1, has them in 7 and 8 and
    // its early end in 14.
    const int seconds = std::max(0, answer.num(Adventures + 2 * i + 1)), early = answer.num(EarlyEnds + i);
    auto& adventure = adventures_[size_t(i)];
    adventure.present = answer.num(Adventures + 2 * i) != 0;
    adventure.end = now() + seconds;
    // 0 stands for no countdown. With 600 seconds left and an early end of 60, `over` lies 540
    // seconds ahead and `end` 600. An early end longer than the time left is ignored.
    adventure.over = seconds == 0 ? 0 : adventure.end - (early > 0 && early <= seconds ? early : 0);
  }
  constexpr int done = 2;
  // The task's presence field says more than yes or no: 2 means that its reward is ready.
  taskDone_ = answer.num(Adventures + 2) == done;
  return true;
}

void PFairylandConnectionServer::protocolCallback412(bool failed, const Fields& answer) {
  if (answer.result(failed, gates) != 0) return;
  // Gates count from 1, the array from 0.
  for (int i = 0; i < gates; i++) open_[size_t(i)] = answer.num(i + 1) != 0;
  explored_ = true;
  tell();
}

CUR_STAGE_STATE PFairylandConnectionServer::stateOf(int gate) const {
  // The order decides: a gate not yet reached is locked whatever open_ says, and a fought one
  // counts as fought even if it is the current one.
  if (gate > gate_) return GateLocked;
  if (!open_[size_t(gate - 1)]) return GateFought;
  return gate == gate_ ? GateCurrent : GateOpen;
}

// Resets

// The first price is that of the first reset. A server that allows more of them than there are prices begins with it.
int PFairylandConnectionServer::getResetPrice() const {
  const auto prices = config::list("SecretPlace_ExtraTime_Cost");
  if (resets_ <= 0 || prices.empty()) return 0;
  // With three prices, 3 resets left give the first price and 1 the last. With 5 left the index
  // would be -2 and is raised to 0.
  return eng::toInt(prices[size_t(std::max(0, int(prices.size()) - resets_))]);
}

void PFairylandConnectionServer::resetGates(Answer<Reset> told) {
  net()->ask(411, {}, this, &PFairylandConnectionServer::reset, told);
}

PFairylandConnectionServer::Reset PFairylandConnectionServer::reset(bool failed, const Fields& answer) {
  Reset result{.code = answer.result(failed, 1)};
  if (result.code != 0) return result;
  // Gathered before all gates are opened, as afterwards none would count as fought.
  for (int gate = 1; gate <= gates; gate++)
    if (stateOf(gate) == GateFought) result.gates.push_back(gate);
  open_.fill(true);
  resets_ = std::max(0, resets_ - 1);
  KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-answer.num(1));
  tell();
  return result;
}

// Bags

void PFairylandConnectionServer::openBag(FairylandBag bag) {
  if (getBags(bag) > 0) net()->ask(413, {int(bag)}, {this, &PFairylandConnectionServer::bagOpened});
}

void PFairylandConnectionServer::bagOpened(bool failed, const Fields& answer) {
  if (answer.result(failed, 3) != 0) return;
  const int bag = answer.num(3);
  // The bag comes from the answer, so it is checked before it serves as an index. The count does
  // not fall below 0.
  if (bag >= CopperBag && bag <= SilverBag) bags_[size_t(bag - 1)] = std::max(0, bags_[size_t(bag - 1)] - 1);
  tell();
  takeRewards(answer, 4, "");
}

// Adventures

int64_t PFairylandConnectionServer::Adventure::left() const { return std::max<int64_t>(0, end - now()); }

// A reward that is ready waits, and the stage beside it, unless that is called off.
void PFairylandConnectionServer::endWhatIsOver() {
  for (auto kind : adventures) {
    const auto [present, end, over] = getAdventure(kind);
    // A ready reward holds the task without limit, but the stage only from its own end on. If the
    // stage is to go at 540 and its end is 600, it goes at 540 even with a reward ready.
    const bool waits = taskDone_ && (kind == TaskAdventure || (kind == StageAdventure && now() >= end));
    if (present && over > 0 && now() >= over && !waits) endAdventure(kind);
  }
}

void PFairylandConnectionServer::setTaskDone() {
  // Only the first call tells the listeners, so showing a finished task again causes no further
  // notification.
  if (std::exchange(taskDone_, true)) return;
  tell();
}

void PFairylandConnectionServer::endAdventure(TOLLGATETYPE kind) {
  adventures_[size_t(kind - StageAdventure)].present = false;
  // Otherwise the next task would count as ready and not be ended when its time is up.
  if (kind == TaskAdventure) taskDone_ = false;
  setSeen(kind);
  // Last, because listeners look up the adventure at once and must find it gone.
  tell();
}

void PFairylandConnectionServer::finishTask(Answer<int> told) {
  net()->ask(403, {}, this, &PFairylandConnectionServer::taskFinished, told);
}

int PFairylandConnectionServer::taskFinished(bool failed, const Fields& answer) {
  const int code = answer.result(failed, 1);
  if (code != 0) return code;
  // Field 1 is the price in the answer and the rewards begin at field 2. The adventure itself is
  // not ended here; that is left to the caller who gets the code.
  KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-answer.num(1));
  takeRewards(answer, 2, "");
  return code;
}

void PFairylandConnectionServer::takeTaskReward(Answer<int> told) {
  net()->ask(405, {}, this, &PFairylandConnectionServer::rewardTaken, told);
}

int PFairylandConnectionServer::rewardTaken(bool failed, const Fields& answer) {
  const int code = answer.result(failed);
  if (code == 0) takeRewards(answer, 1, "");
  return code;
}

void PFairylandConnectionServer::buyGoods(int goods, Answer<int> told) {
  net()->ask(407, {goods}, this, &PFairylandConnectionServer::goodsBought, told);
}

int PFairylandConnectionServer::goodsBought(bool failed, const Fields& answer) {
  const int code = answer.result(failed, 2);
  if (code != 0) return code;
  constexpr int tears = 0;
  // The answer names the currency in field 1 and the amount in field 2. Tears are kept with the
  // user and taken off there, other currencies go through payWith().
  if (answer.num(1) == tears) {
    auto* user = KUserInformationModel::shareKUserInformationModel();
    user->setGoddessTear(user->getGoddessTear() - answer.num(2));
  } else {
    payWith(answer.num(1), answer.num64(2));
  }
  takeRewards(answer, 3, "");
  return code;
}

bool PFairylandConnectionServer::isNew(TOLLGATETYPE kind) {
  const auto* progress = StageProgress::shareStageProgress();
  return kind == StageAdventure  ? progress->getIsFirstAdventureStage()
         : kind == TaskAdventure ? progress->getIsFirstAdventureTask()
                                 : progress->getIsFirstMysteryTrader();
}

void PFairylandConnectionServer::setSeen(TOLLGATETYPE kind) {
  auto* progress = StageProgress::shareStageProgress();
  if (kind == StageAdventure) progress->setIsFirstAdventureStage(false);
  if (kind == TaskAdventure) progress->setIsFirstAdventureTask(false);
  if (kind == TraderAdventure) progress->setIsFirstMysteryTrader(false);
}
