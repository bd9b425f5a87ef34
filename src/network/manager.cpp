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
  if (waiting) addLoading();
  awaited_ += waiting;
  const auto answered = [=, this](bool failed, int, const Fields& answer) {
    awaited_ -= waiting;
    handler(failed, answer);
    if (failed && waiting) netErrorAlertShow();
    if (waiting) removeLoading();
  };
  if (hooks.line)
    return hooks.line(id, fields, {this, [=](bool failed, const Fields& answer) { answered(failed, id, answer); }});
  if (!getSataSimulationMode()) return game_->send(id, fields, {this, answered}, timeoutMs);
  if (id == 3 && fields.count()) setSelectHeroId(fields.text(fields.count() - 1));
  answered(false, id, demoAnswer(id, fields));
}

bool YNetManager::isConnected() const { return game_->isConnected(); }

void YNetManager::onPush(int id, const Fields& fields) {
  // An answer that comes too late looks like a push. Only what the server may send unasked is taken.
  static constexpr int pushes[] = {7, 8, 9, 10, 70, 71, 88, 111, 112, 174, 216, 401};
  if (std::ranges::find(pushes, id) != std::end(pushes)) tell(false, id, fields);
}

void YNetManager::onGameEvent(ConnEvent event) {
  if (event != ConnEvent::connected && event != ConnEvent::connectFailed) return;
  if (std::exchange(connecting_, false)) removeLoading();
  if (event == ConnEvent::connected) {
    connectFailCount_ = 0;
    resynced_ = false;
    if (!std::exchange(loginWaits_, false)) return;
    if (!delegate_) return reconnectGameServer(); // the login flow has ended meanwhile
    initHandshakeMessage();
    delegate_->gameServerConnectSuccess(std::to_string(network::TimeUtils::getCurrentTimeZone()));
    return;
  }
  if (handshake_)
    if (auto refused = handshake_->takeRefusal()) onLoginRefused(*refused);
  if (++connectFailCount_ < 3) return netErrorAlertShow();
  connectFailCount_ = 0;
  if (std::exchange(isInGame, false)) jumpToGameStartAlertShow();
  else netErrorAlertShow();
}

void YNetManager::disconnectGameServer() {
  game_->disconnect();
  if (std::exchange(connecting_, false)) removeLoading();
}

void YNetManager::reconnectGameServer() {
  disconnectGameServer();
  initHandshakeMessage();
  game_->reconnect();
}

void YNetManager::netErrorAlertShow() {
  hooks.alert({.message = "A-025", .key = 1});
  tellAlertDelegates();
}
void YNetManager::jumpToGameStartAlertShow() {
  hooks.alert({.message = "A-025", .lockable = true, .pressed = needUpdate});
}
void YNetManager::serverMaintainAlertShow() {
  hooks.alert({.message = "A-014", .pressed = {this, &YNetManager::tellAlertDelegates}});
}
void YNetManager::serverErrorAlertShow() { hooks.alert({.message = "A-014"}); }
void YNetManager::tellAlertDelegates() { alertDelegates_.tell(&WNetAlertDelegate::netError); }

void YNetManager::cleanAllSystem() { systems::Hook<systems::Clean>::run(); }

void YNetManager::closeNetConnect() {
  if (auto* net = peekYNetManager()) {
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
