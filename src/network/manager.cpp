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
  const bool renewal = renewing_, covers = waiting || renewal;
  if (waiting && !renewal) {
    failedRenewals_ = 0;
    if (awaited_ == 0) tapped_ = true;
    if (isOld_ && isInGame) { // he sees what his last request has done before he does more
      awaitsNews_ = true;
      eng::post(eng::Call<void()>{this, [=] { handler(true, fields); }});
      return renew();
    }
  }
  if (covers) addLoading();
  awaited_ += covers;
  renewals_ += renewal;
  const auto answered = [=, this](bool failed, int, const Fields& answer) {
    awaited_ -= covers;
    if (awaited_ == 0) tapped_ = false;
    const bool outer = std::exchange(renewing_, renewal);
    handler(failed, answer);
    renewing_ = outer;
    if (answer.isCut() && !failed)
      eng::log("network", eng::Warning, "the answer %d has %d fields, fewer than it must have", id, answer.count());
    if (waiting && !renewal) {
      if (failed) netErrorAlertShow();
      if (failed || answer.isCut()) renew();
    }
    if (renewal) endRenewal(failed);
    if (covers) removeLoading();
  };
  if (hooks.line)
    return hooks.line(id, fields, {this, [=](bool failed, const Fields& answer) { answered(failed, id, answer); }});
  if (!getSataSimulationMode()) return game_->send(id, fields, {this, answered}, timeoutMs);
  if (id == 3 && fields.count()) setSelectHeroId(fields.text(fields.count() - 1));
  answered(false, id, demoAnswer(id, fields));
}

void YNetManager::renew() {
  if (!isInGame || renewals_ > 0 || getSataSimulationMode()) return;
  if (!isConnected()) { // the player's next tap must not be the first to go out
    awaitLine(true);
    return game_->repair({this, [this] {
                            isOld_ = !isConnected(); // it may have been lost again at once
                            if (!isOld_) renew();
                            awaitLine(false);
                          }});
  }
  isOld_ = false;
  renewals_ = 1; // until all is asked
  const bool outer = std::exchange(renewing_, true);
  systems::Hook<systems::Load>::run();
  renewing_ = outer;
  endRenewal(false);
}

void YNetManager::renewOnNewLine() {
  constexpr int most = 3; // failures in a row: a server that drops each line is not asked for ever
  if (failedRenewals_ < most) renew();
}

// Of one question. Those that a lost line took along are asked again on the next one, which may be there already.
void YNetManager::endRenewal(bool failed) {
  isOld_ |= failed;
  if (--renewals_ > 0) return;
  failedRenewals_ = isOld_ ? failedRenewals_ + 1 : 0;
  if (isOld_ && isConnected()) renewOnNewLine();
  if (renewals_ == 0 && std::exchange(awaitsNews_, false) && isOld_) netErrorAlertShow();
}

void YNetManager::awaitLine(bool on) {
  if (std::exchange(lineAwaited_, on) != on) hooks.busy(on);
}

bool YNetManager::isConnected() const { return hooks.line || game_->isConnected(); }

void YNetManager::onPush(int id, const Fields& fields) {
  // An answer that comes too late looks like a push. Only what the server may send unasked is taken.
  static constexpr int pushes[] = {7, 8, 9, 10, 70, 71, 88, 111, 112, 174, 216, 401};
  if (std::ranges::find(pushes, id) != std::end(pushes)) return tell(false, id, fields);
  eng::log("network", eng::Info, "left out: a late answer %d, or no push that is taken", id);
}

void YNetManager::onGameEvent(ConnEvent event) {
  if (event != ConnEvent::connected && event != ConnEvent::connectFailed) return;
  const bool tapped = std::exchange(tapped_, false) || connecting_;
  if (std::exchange(connecting_, false)) removeLoading();
  if (event == ConnEvent::connected) {
    connectFailCount_ = 0;
    saidInStep_ = false;
    if (!std::exchange(loginWaits_, false)) return;
    if (!delegate_) return reconnectGameServer(); // the login flow has ended meanwhile
    initHandshakeMessage();
    delegate_->gameServerConnectSuccess(std::to_string(network::TimeUtils::getCurrentTimeZone()));
    return;
  }
  if (handshake_)
    if (auto refused = handshake_->takeRefusal()) onLoginRefused(*refused);
  if (!tapped) return; // nobody waits for it, or the player has been told: what one tap asks for fails one by one
  if (++connectFailCount_ < 3) return netErrorAlertShow();
  connectFailCount_ = 0;
  if (isInGame) jumpToGameStartAlertShow();
  else netErrorAlertShow();
}

void YNetManager::disconnectGameServer() {
  game_->disconnect();
  awaitLine(false);
  if (std::exchange(connecting_, false)) removeLoading();
}

void YNetManager::reconnectGameServer() {
  disconnectGameServer();
  initHandshakeMessage();
  tapped_ = true;
  failedRenewals_ = 0;
  game_->reconnect();
}

void YNetManager::netErrorAlertShow() {
  hooks.alert({.message = "A-025", .key = 1});
  tellAlertDelegates();
}
// Unless the line has come back before the player taps.
void YNetManager::jumpToGameStartAlertShow() {
  const eng::Call<void()> leave{this, [this] {
                                  if (isConnected()) renew();
                                  else needUpdate();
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
    net->isInGame = false; // nothing is asked any more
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
