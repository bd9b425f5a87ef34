#include "network/manager.h"

#include "data/accounts.h"
#include "network/connector.h"
#include "network/demo.h"
#include "network/handshake.h"
#include "network/sockets/time_utils.h"
#include "support/systems.h"

#include <algorithm>

using network::ConnEvent;

NetHooks YNetManager::hooks;

static const systems::Hook clean(systems::Clean::Network, YNetManager::cleanYNetManager);

YNetManager::YNetManager() = default;
YNetManager::~YNetManager() = default;

bool YNetManager::init() {
  initServerDataModel();
  game_ = eng::make<CCConnector>();
  game_->received = {this, &YNetManager::onPush};
  game_->event = {this, &YNetManager::onGameEvent};
  distribute_ = eng::make<CCConnector>();
  return true;
}

void YNetManager::addCallback(int id, const void* target, Handler handler) {
  handlers_.insert_or_assign(id, Registered{target, std::move(handler)});
}

void YNetManager::removeCallback(int id, const void* target) {
  auto found = handlers_.find(id);
  if (found != handlers_.end() && found->second.target == target) handlers_.erase(found);
}

void YNetManager::tell(bool failed, int id, const Fields& fields) {
  auto found = handlers_.find(id);
  if (found == handlers_.end()) return;
  auto handler = found->second.handler; // it may register another one
  handler(failed, fields);
}

void YNetManager::sendDataAndTestTimeout(int id, const Fields& fields, int timeoutMs) {
  send(id, fields, true, handlerOf(id), timeoutMs);
}
void YNetManager::sendDataToGameConnectServer(int id, const Fields& fields) { send(id, fields, false, handlerOf(id)); }

void YNetManager::send(int id, const Fields& fields, bool waiting, Handler handler, int timeoutMs) {
  const int renewal = renewal_.ask();
  const bool tapped = waiting && !renewal;
  if (tapped && comesTooEarly()) return eng::post(eng::Call<void()>{this, [=] { handler(true, fields); }});
  if (tapped) addLoading();
  awaited_ += tapped;
  const auto answered = [=, this](bool failed, const Fields& answer) {
    awaited_ -= tapped;
    const bool heard = bool(handler); // else nobody has booked what it tells
    renewal_.answered(renewal, [&] { handler(failed, answer); });
    if (answer.isCut() && !failed)
      eng::log("network", eng::Warning, "the answer %d has %d fields, fewer than it must have", id, answer.count());
    if (!tapped) return;
    if (failed) netErrorAlertShow();
    if (failed || answer.isCut() || !heard) renew();
    removeLoading();
  };
  if (hooks.line) return hooks.line(id, fields, {this, answered});
  if (getSataSimulationMode()) {
    if (id == 3 && fields.count()) setSelectHeroId(fields.text(fields.count() - 1));
    return answered(false, demoAnswer(id, fields));
  }
  // Those of a renewal wait as long as the line lasts: who leaves one of them unanswered may answer the others.
  constexpr int hour = 3600000;
  const int request =
      game_->send(id, fields, {this, [=](bool failed, int, const Fields& answer) { answered(failed, answer); }},
                  renewal ? hour : timeoutMs);
  if (renewal || (!waiting && id == stateOfThePlayer)) renewal_.asked(request);
}

void YNetManager::giveUp(int request) { game_->giveUp(request); }

// While he waits, the line is tried at once. In the game he then sees what has changed before he does more.
bool YNetManager::comesTooEarly() {
  if (!isInGame_ || getSataSimulationMode()) {
    if (!awaits()) game_->hurry();
    return false;
  }
  if (!isConnected()) renewal_.lose(); // it was idle for long, or the news of its end is still under way
  if (renewal_.state() != Renewal::Away) return false;
  if (!renewal_.covers()) {
    renewal_.await();
    if (!game_->hurry()) onNoLine({});
  }
  return true;
}

bool YNetManager::mayAskUntapped() {
  if (!isInGame_ || getSataSimulationMode() || isConnected()) return true;
  askQuietly(stateOfThePlayer, {}, {});
  return false;
}

void YNetManager::renew() {
  if (isInGame_ && renewal_.state() == Renewal::UpToDate && !getSataSimulationMode()) renewal_.begin();
}

void YNetManager::setIsInGame(bool on) {
  isInGame_ = on;
  if (on && renewal_.state() == Renewal::Away && isConnected()) renewal_.begin(); // the line was lost during the login
}

bool YNetManager::isConnected() const { return hooks.line || game_->isConnected(); }

void YNetManager::onPush(int id, const Fields& fields) {
  // An answer that comes too late looks like a push. Only what the server may send unasked is taken.
  static constexpr int pushes[] = {7, 8, 9, 10, 70, 71, 88, 111, 112, 174, 216, 401};
  if (std::ranges::find(pushes, id) != std::end(pushes)) return tell(false, id, fields);
  eng::log("network", eng::Info, "left out: a late answer %d, or no push that is taken", id);
}

void YNetManager::onGameEvent(ConnEvent event) {
  if (event == ConnEvent::connected) onLine();
  if (event == ConnEvent::connectFailed) onNoLine(handshake_ ? handshake_->takeRefusal() : std::nullopt);
  if (event == ConnEvent::lost) renewal_.lose();
}

void YNetManager::disconnectGameServer() {
  game_->disconnect();
  renewal_.fail();
}

void YNetManager::reconnectGameServer() {
  disconnectGameServer();
  initHandshakeMessage();
  if (game_->reconnect()) renewal_.await();
}

void YNetManager::netErrorAlertShow() {
  hooks.alert({.message = "A-025", .key = 1});
  tellAlertDelegates();
}
// Unless the line has come back before the player taps.
void YNetManager::jumpToGameStartAlertShow() {
  const eng::Call<void()> leave{this, [this] {
                                  if (!isConnected()) needUpdate();
                                }};
  hooks.alert({.message = "A-025", .lockable = true, .pressed = leave});
}
void YNetManager::serverMaintainAlertShow() {
  hooks.alert({.message = "A-014", .pressed = {this, &YNetManager::tellAlertDelegates}});
}
void YNetManager::serverErrorAlertShow() { hooks.alert({.message = "A-014"}); }
void YNetManager::tellAlertDelegates() { alertDelegates_.tell(&WNetAlertDelegate::netError); }

void YNetManager::cleanAllSystem() { systems::Hook<systems::Clean>::run(); }

void YNetManager::closeNetConnect() {
  if (auto* net = peekYNetManager()) {
    net->isInGame_ = false; // nothing is asked any more
    net->distribute_->disconnect();
    net->game_->disconnect();
  }
  cleanAllSystem();
}

void YNetManager::needUpdate() {
  closeNetConnect();
  hooks.startScreen();
}

void YNetManager::logout() {
  needUpdate();
  eng::make<WAccountData>()->logOut();
}
